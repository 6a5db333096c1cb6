/*
 * Sums up who has taken part in a poll and what they answered, as figures, as answers by page and
 * as a CSV table. The figures start from the present recipients, while answers and table start
 * from completedOf and so include people who are no longer recipients. In an anonymous poll, all
 * three leave out ids and names.
 */
import { createCsv } from '../frame/csv.ts';
import type { Installation, StoredFile } from '../frame/installation.ts';
import { fullName } from '../people.ts';
import {
  hasContent,
  type Item,
  itemsOf,
  type Page,
  type Participation,
  type Poll,
} from './poll.ts';
import { pageRecord } from './records.ts';
import { pollsOf } from './state.ts';

/** The ids of the recipients, by how far they have got. */
export function groupsOf(poll: Poll, installation: Installation) {
  // Each recipient falls into exactly one of the three groups below. The comparison with false
  // matters: without a participation the value is undefined, and the person belongs to
  // not_started. Somebody who has uncompleted counts as started again.
  const received = pollsOf(installation)
    .recipientsOf(poll)
    .map(({ id }) => id);
  return {
    received,
    completed: received.filter((id) => poll.participations.get(id)?.is_completed),
    started: received.filter((id) => poll.participations.get(id)?.is_completed === false),
    not_started: received.filter((id) => !poll.participations.has(id)),
  };
}

/** Of an anonymous poll, nobody learns who has taken part. */
export function overviewOf(poll: Poll, installation: Installation) {
  const groups = groupsOf(poll, installation);
  // Inactive are those with a participation who aren't recipients now: with recipients 1 and 2 and
  // participations of 2 and 3, it holds 3. For an anonymous poll, none of this is spread into the
  // result.
  const names = {
    ...groups,
    hidden: [],
    inactive: [...poll.participations.keys()].filter((id) => !groups.received.includes(id)),
    completed_info: completedOf(poll).map(([participant_id, { completed_count }]) => ({
      participant_id,
      completed_count,
    })),
  };
  return {
    participants_info: {
      count_received: groups.received.length,
      count_completed: groups.completed.length,
      count_started: groups.started.length,
      count_not_started: groups.not_started.length,
      ...(!poll.settings.is_anonymous && names),
    },
  };
}

/** The page with the answers of those who have completed. */
export function resultsOf(poll: Poll, page: Page) {
  return pageRecord(page, (item) => ({
    answers: completedOf(poll).flatMap<object>(([id, { answers, choices, updated_at }]) => {
      const person = poll.settings.is_anonymous ? null : id;
      // The type is checked before the lookup, because a question and a multiple choice can have
      // the same id.
      const answer = item.type === 'question' ? answers.get(item.id) : undefined;
      const chosen = item.type === 'multiple_choice' ? choices.get(item.id) : undefined;
      if (hasContent(answer)) {
        return [{ owner: person, updated_at, ...answer }];
      }
      // People who left the item empty add no entry, as flatMap drops the empty list.
      return chosen?.length ? [{ user: person, date: updated_at, answers: chosen }] : [];
    }),
  }));
}

/** A table with a row for each completed participation. */
export function exportOf(poll: Poll, { people }: Installation): StoredFile {
  // Heads and rows are both built from this list, which keeps the columns in line.
  const items = itemsOf(poll).filter(({ type }) => type !== 'information');
  const rows = completedOf(poll).map(([id, participation]) => {
    // Somebody no longer among the people keeps their row, with an empty name.
    const person = poll.settings.is_anonymous ? null : people.find((other) => other.id === id);
    const name = person ? fullName(person) : '';
    return [name, participation.updated_at, ...items.map((item) => textOf(item, participation))];
  });
  const heads = ['Name', 'Datum', ...items.map(({ content }) => content)];
  // The byte order mark at the start lets spreadsheet programs recognise UTF-8, so that umlauts
  // come out right.
  const content = Buffer.from(`\uFEFF${createCsv([heads, ...rows])}`);
  return { name: `umfrage-${poll.id}.csv`, type: 'text/csv; charset=utf-8', content };
}

function completedOf(poll: Poll): [number, Participation][] {
  return [...poll.participations].filter(([, { is_completed }]) => is_completed);
}

function textOf(item: Item, { answers, choices }: Participation): string {
  if (item.type === 'multiple_choice') {
    // Filtering the options gives the texts in the order of the poll, not in the order of
    // choosing.
    const chosen = item.options.filter(({ id }) => choices.get(item.id)?.includes(id));
    return chosen.map(({ content }) => content).join(', ');
  }
  // A question without an answer ends up as an empty cell, since the missing parts are filtered
  // out.
  const { content, images = [], video } = answers.get(item.id) ?? {};
  return [content, ...images.map(({ url }) => url), video?.video].filter(Boolean).join(' ');
}
