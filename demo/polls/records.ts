/*
 * Shapes polls and pages into the plain records that the routes send, fitted to the person who
 * asks. A poll's record names its pages by id alone, and the content of a page comes from pageFor.
 * That one builds on pageRecord, which takes the part that differs between answering and results
 * as a function. Nothing here changes a poll.
 */
import type { Installation } from '../frame/installation.ts';
import type { Person } from '../people.ts';
import { settingsOf } from '../system/settings.ts';
import {
  isAnswered,
  isAvailable,
  isClosed,
  isPublic,
  type Item,
  type Page,
  type Poll,
} from './poll.ts';
import { pollsOf } from './state.ts';

/**
 * A request has both fields, so routes pass it as it is.
 */
interface Viewer {
  readonly installation: Installation;
  readonly person: Person;
}

export function canCreate({ installation, person }: Viewer): boolean {
  // Everybody may create polls unless the setting is exactly '1'; then the role 'member' is shut
  // out.
  const hasRoles = settingsOf(installation).list.some(
    ({ key, content }) => key === 'POLL_PERMISSION_ROLES_ENABLED' && content === '1',
  );
  return !hasRoles || person.role !== 'member';
}

/** The poll as the person sees it. */
export function pollFor(poll: Poll, viewer: Viewer) {
  const { installation, person } = viewer;
  const state = pollsOf(installation);
  const participation = poll.participations.get(person.id);
  // The tests may return any value, as filter looks at its truth alone. A page is filled when it
  // has been saved and its required items are answered, so a saved page stops being filled once a
  // new required question is added to it.
  const idsOf = (test: (page: Page) => unknown) => poll.pages.filter(test).map(({ id }) => id);
  return {
    id: poll.id,
    owner: poll.owner.id,
    ...poll.settings,
    ...poll.publication,
    is_hidden: poll.hiddenFor.has(person.id),
    is_published: isPublic(poll),
    is_closed: isClosed(poll),
    uncompleted_date: participation?.uncompleted_date ?? null,
    is_completable: state.isRecipient(poll, person),
    is_completed: !!participation?.is_completed,
    pages: idsOf(() => true),
    empty_pages: idsOf(({ items }) => !items.length),
    pages_total: poll.pages.length,
    pages_filled: idsOf(
      (page) => participation?.savedPages.has(page.id) && isAnswered(page, participation),
    ),
    is_editable: state.canEdit(poll, person),
    is_edit_perm: state.canManage(poll, person),
    is_duplicatable: state.canManage(poll, person) && canCreate(viewer),
    is_analyzable: state.canAnalyze(poll, person),
  };
}

/** The page, with what `add` knows of each item. */
export function pageRecord({ id, items }: Page, add: (item: Item) => object) {
  // The type stands beside the item, and as undefined within it, it is left out of the JSON. What
  // `add` returns is spread last so that it can replace fields of the item, as pageFor does with
  // the options.
  return {
    id,
    is_empty: !items.length,
    items: items.map((item) => ({
      type: item.type,
      id: item.id,
      item: { ...item, type: undefined, ...add(item) },
    })),
  };
}

/** The page with the person's answers; a multiple choice without one leaves the field out. */
export function pageFor(poll: Poll, page: Page, person: Person) {
  const participation = poll.participations.get(person.id);
  return pageRecord(page, (item) => {
    if (item.type !== 'multiple_choice') {
      return item.type === 'question'
        ? { answer: participation?.answers.get(item.id) ?? null }
        : {};
    }
    // Availability depends on who asks, so it is worked out here and not stored with the option.
    const options = item.options.map((option) => ({
      ...option,
      is_available: isAvailable(poll, item, option, person),
    }));
    return { options, answer: participation?.choices.get(item.id) };
  });
}
