/*
 * Builds the sample templates out of small helpers for pages, items, choices, files and groups.
 * Each public method puts together one template and hands it to _publish, which adds it to the
 * forms state and returns it, so that the caller can change it or add fills. Nested parts draw
 * their ids from the installation's one counter while the arguments are evaluated, so inserting a
 * part shifts the ids of what is made after it. Templates that others refer to by id therefore get
 * a fixed one.
 */
import type { Installation } from '../../frame/installation.ts';
import { createPdf } from '../../frame/pdf.ts';
import { HOUR } from '../../frame/time.ts';
import type { Person } from '../../people.ts';
import type { FormsState } from '../state.ts';
import type { ContentType, Group, Item, ItemValues, Page, Template } from '../template.ts';

export function daysAgo(days: number): string {
  // A day counts 24.3 hours here, so the time of day varies from record to record: daysAgo(10) is
  // 243 hours back, which is 10 days and 3 hours. Fractions work too. Don't use it where whole
  // calendar days matter.
  return new Date(Date.now() - days * 24.3 * HOUR).toISOString();
}

/** Writes the templates of the first day. Posts know the first two by their ids. */
export class TemplateWriter {
  readonly anna: Person;
  readonly bruno: Person;
  readonly carla: Person;

  private readonly _forms: FormsState;
  private readonly _installation: Installation;

  constructor(forms: FormsState, installation: Installation) {
    this._forms = forms;
    this._installation = installation;
    // The first three people take these roles by position alone. The cast checks nothing, so the
    // order in the list of people must hold.
    [this.anna, this.bruno, this.carla] = installation.people as [Person, Person, Person];
  }

  /** Bruno reviews, then Anna, and Anna receives. */
  holidays(): Template {
    // The fixed id lies below the installation's, which start at 1001, so the two can't clash. A
    // second call would add another template with the same id. The null among the receivers stands
    // for a member who has left, and a missing ninth person becomes null in the same way.
    return this._publish(this.anna, 'Ferienantrag', 40, {
      id: 1,
      pages: [
        this._page(
          this._item('forminfo', '', {
            content: 'Bitte reiche Ferien mindestens eine Woche vorher ein. Danke!',
            images: [],
            attachments: [this._pdf('Ferienreglement.pdf', 'Fünf Wochen für alle.')],
          }),
          this._item('formdate', 'Zeitraum', { is_until_enabled: true }),
          this._item('formnumber', 'Arbeitstage', { max_value: 25, is_float: false }),
        ),
        this._page(
          this._item('formtext', 'Stellvertretung', { max_length: 80 }),
          this._item('formtext', 'Bemerkung für das Team', { max_length: 0 }, false),
        ),
      ],
      reviewGroups: [
        this._group('review', 'Teamleitung', [this.bruno, this._installation.people[8] ?? null]),
        this._group('review', 'Personalbüro', [this.anna]),
      ],
      receiveGroup: this._group('receive', 'Lohnbuchhaltung', [this.anna, null]),
    });
  }

  /** The filler chooses who reviews, and may name further receivers besides Bruno. */
  expenses(): Template {
    // The review group has no members of its own: option 1 leaves the choice of one colleague to
    // the filler. Option 2 on the receiving group allows several, in addition to Bruno.
    return this._publish(this.bruno, 'Spesen abrechnen', 30, {
      id: 2,
      pages: [
        this._page(
          this._choice('Art', false, 'Reise', 'Verpflegung', 'Material & Werkzeug'),
          this._item('formnumber', 'Betrag in Franken', { max_value: 0, is_float: true }),
          this._item('formupload', 'Belege', { is_images: true, is_files: true }, false),
        ),
      ],
      reviewGroups: [this._group('review', 'Vorgesetzte', [], 1)],
      receiveGroup: this._group('receive', '', [this.bruno], 2),
    });
  }

  /** Holds every kind of field. */
  damage(): Template {
    // Refers to a news picture by its address, so unlike the PDF of the holiday template it puts
    // nothing into the installation's files.
    const picture = {
      id: this._installation.nextId(),
      name: 'Lager.webp',
      url: '/media/news/parcels-1.webp',
    };
    // A new entry in CONTENT_TYPES needs an item here as well if this template is to go on holding
    // every kind. Its own id comes from the counter.
    return this._publish(this.bruno, 'Schadenmeldung', 20, {
      pages: [
        this._page(
          this._item('forminfo', 'Zuerst sichern, dann melden', {
            content: 'Bei Verletzten: 144 anrufen.\nSchäden < 100 Franken meldest du mündlich.',
            images: [picture],
            attachments: [],
          }),
          this._item('formtext', 'Was ist passiert?', { max_length: 500 }),
          this._item('formdatetime', 'Zeitpunkt', { is_until_enabled: false }),
          this._choice('Betroffen', true, 'Fahrzeug', 'Gebäude', 'Ware'),
          this._item('formrating', 'Wie schwer?', { label: '1 = Kratzer', answer_max_value: 5 }),
        ),
        this._page(
          this._item('formnumber', 'Kosten in Franken', { max_value: 0, is_float: true }),
          this._item('formnumber', 'Verletzte', { max_value: 99, is_float: false }),
          this._item('formdate', 'Repariert bis', { is_until_enabled: false }, false),
          this._item('formtime', 'Erreichbar', { is_until_enabled: true }, false),
          this._item('formemail', 'E-Mail für Rückfragen', {}, false),
        ),
        this._page(
          this._item('formupload', 'Fotos', { is_images: true, is_files: false }),
          this._item('formupload', 'Offerten', { is_images: false, is_files: true }, false),
          this._item('formsignature', 'Unterschrift', {}),
        ),
      ],
      reviewGroups: [this._group('review', 'Werkstatt', [this.bruno])],
      receiveGroup: this._group('receive', 'Versicherung', [this.anna]),
    });
  }

  /** Goes straight to Bruno, without review or comments. */
  order(title: string, days: number, owner: Person | null = this.anna): Template {
    // Only an omitted owner becomes Anna; an explicit null stays and gives a template whose owner
    // has left. No review groups are given, so the empty list from addTemplate remains.
    const template = this._publish(owner, title, days, {
      pages: [this._page(this._item('formtext', 'Was brauchst du?', { max_length: 0 }))],
      receiveGroup: this._group('receive', 'Einkauf', [this.bruno]),
    });
    // The single settings are readonly and _publish passes on just the title, so the whole object
    // is replaced by a changed copy.
    template.settings = { ...template.settings, is_ability_comment: false };
    return template;
  }

  inventory(): Template {
    // Two fields for each of 50 shelves: index 0 asks for the goods on shelf 1 and index 1 for
    // their number, up to 98 and 99 for shelf 50.
    const shelves = Array.from({ length: 100 }, (_, index) =>
      index % 2
        ? this._item('formnumber', `Stück in Regal ${(index + 1) / 2}`, { max_value: 0 }, false)
        : this._item('formtext', `Ware in Regal ${index / 2 + 1}`, { max_length: 200 }, false),
    );
    // The same fixed id as the large draft's fill, which makes its address predictable. Call this
    // once for each state, or two templates share the id.
    return this._publish(this.anna, 'Inventur', 1, {
      id: 100,
      pages: [this._page(...shelves)],
      receiveGroup: this._group('receive', 'Lager', [this.bruno]),
    });
  }

  private _publish(owner: Person | null, title: string, days: number, given: Partial<Template>) {
    const created_at = daysAgo(days);
    // The given parts are spread last, so they could override the publishing and the date as well.
    return this._forms.addTemplate(owner, { title }, { is_published: true, created_at, ...given });
  }

  private _page(...items: Item[]): Page {
    return { id: this._installation.nextId(), items };
  }

  /**
   * Items are required unless the last argument says otherwise.
   */
  private _item(content_type: ContentType, label: string, values: ItemValues, is_required = true) {
    const id = this._installation.nextId();
    return { id, label, is_required, content_type, content_values: values };
  }

  private _choice(label: string, is_multi_selectable: boolean, ...texts: string[]): Item {
    // The options draw their ids before the item does, so theirs are lower. Texts keep the order
    // in which they are passed.
    const options = texts.map((content) => ({ id: this._installation.nextId(), content }));
    return this._item('formmultiplechoice', label, { is_multi_selectable, options });
  }

  private _pdf(name: string, text: string) {
    const content = createPdf([text]);
    // The file is kept in the installation under a random key, so the address differs at each
    // start; take it from the record.
    const url = this._installation.keepFile({ name, type: 'application/pdf', content });
    return { id: this._installation.nextId(), name, url };
  }

  /**
   * Makes members who get push messages but no mail. The two switches for chosen people follow the
   * option: both are off at 0 and on at 1 or 2.
   */
  private _group(
    group_type: Group['group_type'],
    title: string,
    people: readonly (Person | null)[],
    custom_user_choose_option = 0,
  ): Group {
    return {
      id: this._installation.nextId(),
      title,
      group_type,
      custom_user_choose_option,
      is_custom_user_choose_push_enabled: custom_user_choose_option > 0,
      is_custom_user_choose_mail_enabled: custom_user_choose_option > 0,
      members: people.map((person) => ({ person, is_push_enabled: true, is_mail_enabled: false })),
    };
  }
}
