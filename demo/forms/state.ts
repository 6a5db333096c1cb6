/*
 * Keeps the form templates and their fills in memory, one state for each installation. The
 * constructor fills it with the story's records; later changes go through the same add methods,
 * which take their ids from the installation. A fill points at its template object, and the
 * queries here compare that reference, not the id.
 */
import { featureState, type Installation } from '../frame/installation.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';
import type { Fill } from './fill.ts';
import { writeStory } from './story/story.ts';
import { DEFAULT_SETTINGS, type Template, type TemplateSettings } from './template.ts';

/** The forms of one company. */
export class FormsState {
  templates: Template[] = [];
  fills: Fill[] = [];

  private readonly _installation: Installation;

  constructor(installation: Installation) {
    this._installation = installation;
    // Must come after the installation is stored, since the story calls addTemplate and addFill,
    // which draw ids from it. The story gets this object passed in: formsOf remembers a state only
    // once it is built, so calling it from here would start building another one.
    writeStory(this, installation);
  }

  /** A new template is unpublished, and has one empty page and no groups. */
  addTemplate(
    owner: Person | null,
    settings: Partial<TemplateSettings>,
    given: Partial<Template> = {},
  ): Template {
    // The given values come last and win over the defaults, even over the id. The ids for the
    // template and its empty page are drawn all the same, which leaves gaps in the numbering.
    const template: Template = {
      id: this._installation.nextId(),
      owner,
      created_at: now(),
      hiddenFor: new Set(),
      settings: { ...DEFAULT_SETTINGS, ...settings },
      is_published: false,
      pages: [{ id: this._installation.nextId(), items: [] }],
      reviewGroups: [],
      receiveGroup: null,
      ...given,
    };
    this.templates.push(template);
    return template;
  }

  addFill(template: Template, owner: Person, created_at = now()): Fill {
    const fill: Fill = {
      id: this._installation.nextId(),
      template,
      owner,
      created_at,
      answers: new Map(),
      reviews: [],
      comments: [],
      hiddenFor: new Set(),
      state: 'draft',
      submitted_at: null,
      activeGroup: null,
      choices: new Map(),
      processed: null,
      isOutcomeUnseen: false,
      pdf: null,
    };
    this.fills.push(fill);
    return fill;
  }

  fillsOf(template: Template): Fill[] {
    return this.fills.filter((fill) => fill.template === template);
  }

  /** Answers belong to the items as they were, so a template that has some can't change. */
  isEditable(template: Template): boolean {
    // A draft without any answers blocks editing too, because fillsOf doesn't look at the state.
    return !template.is_published && !this.fillsOf(template).length;
  }

  deleteFillsOf(template: Template): void {
    // Puts a new array in place, so a reference to the old one taken earlier still shows the
    // deleted fills.
    this.fills = this.fills.filter((fill) => fill.template !== template);
  }
}

export const formsOf = featureState((installation) => new FormsState(installation));
