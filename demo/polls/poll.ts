/*
 * Models a poll as pages of items together with what each person has done in it, and answers the
 * questions that depend on this data and the clock alone. Whether a poll is public or closed is
 * worked out at each call, so it opens and closes without any step that switches it. Settings,
 * publication and lists of pages or items are replaced whole, while a participation is changed in
 * place.
 */
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';

export interface Upload {
  readonly id: number;
  readonly url: string;
  readonly name: string;
}

export interface Video {
  readonly video: string;
  readonly thumbnail: string;
  readonly is_transcoded: boolean;
}

export interface Information {
  readonly type: 'information';
  readonly id: number;
  readonly title: string;
  readonly content: string;
  readonly video: Video | null;
  readonly images: readonly Upload[];
  readonly attachments: readonly Upload[];
}

export interface Question {
  readonly type: 'question';
  readonly id: number;
  readonly content: string;
  readonly is_text_allowed: boolean;
  readonly is_photo_allowed: boolean;
  readonly is_video_allowed: boolean;
  readonly is_optional: boolean;
  /**
   * Null and 0 both leave the text unlimited, as readText tests for a truthy value.
   */
  readonly text_answer_max_length: number | null;
}

export interface Option {
  readonly id: number;
  readonly content: string;
  /**
   * Null and 0 both mean that there is no limit, see isAvailable.
   */
  readonly limit: number | null;
}

export interface MultipleChoice {
  readonly type: 'multiple_choice';
  readonly id: number;
  readonly content: string;
  readonly is_multi_selectable: boolean;
  readonly is_optional: boolean;
  readonly options: readonly Option[];
}

/** Each kind counts its ids by itself, so only type and id together name an item. */
export type Item = Information | Question | MultipleChoice;

export interface Page {
  readonly id: number;
  items: readonly Item[];
}

export interface Answer {
  readonly content: string;
  readonly images: readonly Upload[];
  readonly video: Video | null;
}

export interface Participation {
  /** By the id of the question. */
  readonly answers: Map<number, Answer>;
  /** The chosen options, by the id of the multiple choice. */
  readonly choices: Map<number, readonly number[]>;
  /**
   * A page with nothing but optional items would otherwise pass as filled before the person has
   * saved it.
   */
  readonly savedPages: Set<number>;
  updated_at: string;
  is_completed: boolean;
  /**
   * Uncompleting doesn't lower it: completing, uncompleting and completing again gives 2.
   */
  completed_count: number;
  /**
   * Set when the person uncompletes, and null again after the next completion.
   */
  uncompleted_date: string | null;
}

export interface Settings {
  title: string;
  permission_channel: number | null;
  additional_channels: readonly number[];
  is_custom_permission_users: boolean;
  custom_permission_users: readonly number[];
  is_ownly_owner_permission: boolean;
  is_public_result: boolean;
  is_anonymous: boolean;
  is_hideable: boolean;
}

export interface Publication {
  publishing_date: string | null;
  publishing_date_until: string | null;
  closing_date: string | null;
  is_uncompletable: boolean;
}

export interface Poll {
  readonly id: number;
  readonly owner: Person;
  settings: Settings;
  publication: Publication;
  pages: readonly Page[];
  /** By the id of the person. */
  readonly participations: Map<number, Participation>;
  readonly hiddenFor: Set<number>;
  /**
   * In milliseconds, since it is subtracted from Date.now() to keep the pause between reminders.
   */
  remindedAt: number;
}

/**
 * The keys also decide which fields of a request are accepted as settings, so a setting missing
 * here is dropped by readSettings.
 */
export const FIRST_SETTINGS: Settings = {
  title: '',
  permission_channel: null,
  additional_channels: [],
  is_custom_permission_users: false,
  custom_permission_users: [],
  is_ownly_owner_permission: true,
  is_public_result: false,
  is_anonymous: false,
  is_hideable: false,
};

/**
 * Polls share this one object, so a publication has to be replaced and not changed in place.
 */
export const UNPUBLISHED: Publication = {
  publishing_date: null,
  publishing_date_until: null,
  closing_date: null,
  is_uncompletable: false,
};

/**
 * Shared as well, so a changed answer is built as a new object.
 */
export const NO_ANSWER: Answer = { content: '', images: [], video: null };

function isPast(date: string | null): boolean {
  // Null is not past, and neither is an unreadable date, because a comparison with NaN is false.
  return !!date && Date.parse(date) <= Date.now();
}

export function isPublic({ publication }: Poll): boolean {
  // The start is included and the end is not: from 10:00 until 12:00, the poll is public at 10:00
  // sharp and no longer at 12:00 sharp. Without an end it stays public.
  return isPast(publication.publishing_date) && !isPast(publication.publishing_date_until);
}

export function isClosed({ publication }: Poll): boolean {
  return isPast(publication.closing_date);
}

export function itemsOf(poll: Poll): Item[] {
  return poll.pages.flatMap(({ items }) => items);
}

/** The person's participation, which begins here if it hasn't yet. */
export function participate(poll: Poll, personId: number): Participation {
  // Later calls return the same stored object, so callers can write to it directly. Once it
  // exists, a recipient counts as started and no longer as not started.
  const participation = poll.participations.get(personId) ?? {
    answers: new Map(),
    choices: new Map(),
    savedPages: new Set(),
    updated_at: now(),
    is_completed: false,
    completed_count: 0,
    uncompleted_date: null,
  };
  poll.participations.set(personId, participation);
  return participation;
}

export function hasContent(answer: Answer | undefined): answer is Answer {
  // White space alone is no content, but a single image or a video is enough without text.
  return !!answer && (!!answer.content.trim() || answer.images.length > 0 || !!answer.video);
}

/** Whether everything on the page that needs an answer has one. */
export function isAnswered({ items }: Page, participation: Participation | undefined): boolean {
  // A page without items counts as answered. Without a participation, it is the required items
  // that fail.
  return items.every(
    (item) =>
      item.type === 'information' ||
      item.is_optional ||
      (item.type === 'question'
        ? hasContent(participation?.answers.get(item.id))
        : !!participation?.choices.get(item.id)?.length),
  );
}

/** A place is taken by completing, so it may be gone between choosing and completing. */
export function isAvailable(poll: Poll, item: MultipleChoice, option: Option, person: Person) {
  // The person's own completion is left out, so it can't block their own choice. With a limit of
  // 2, one other taker leaves the option available (1 < 2), and two don't (2 < 2).
  const takers = [...poll.participations].filter(
    ([id, { is_completed, choices }]) =>
      id !== person.id && is_completed && choices.get(item.id)?.includes(option.id),
  );
  return !option.limit || takers.length < option.limit;
}
