/*
 * Checks the answers to the items of a form and turns them into text. faultsOf picks the check for
 * the kind of item from CHECKS, whose entries are built by content and period; an empty result
 * means that nothing is wrong. A multiple choice is answered with an array and the other kinds
 * with an object, so the code tells them apart by Array.isArray. isAnswered relies on textOf: an
 * answer counts once it gives some text.
 */
import type { ContentType, Item, ItemValues, KeptFile } from './template.ts';

export interface AnswerValues {
  readonly content?: string | number | null;
  readonly content_from?: string | null;
  readonly content_until?: string | null;
  readonly images?: readonly KeptFile[];
  readonly files?: readonly KeptFile[];
}

/** A multiple choice is answered with the ids of its options. */
export type Answer = AnswerValues | number[];

/** What is wrong with an answer: a code for each member. */
type Faults = Readonly<Record<string, string>>;
type Check = (answer: AnswerValues, values: ItemValues) => Faults;

/**
 * Kinds without an entry, such as formupload, pass unchecked. Whole numbers must arrive as
 * numbers, so the text "3" is invalid, while a float may be text: "-.5" and "3.25" pass, "3." and
 * "1e5" don't.
 */
const CHECKS: Partial<Record<ContentType, Check>> = {
  formtext: content(
    (text, { max_length }) => typeof text === 'string' && isWithin(text.length, max_length),
  ),
  formnumber: content(
    (value, { is_float, max_value }) =>
      (is_float ? /^-?\d*\.?\d+$/.test(String(value)) : Number.isInteger(value)) &&
      isWithin(Number(value), max_value),
  ),
  formrating: content(
    (value, { answer_max_value }) =>
      Number.isInteger(value) && Number(value) > 0 && isWithin(Number(value), answer_max_value),
  ),
  formemail: content((text) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(String(text))),
  formsignature: content((text) => String(text).startsWith('data:image/')),
  formdate: period(/^\d{4}-\d\d?-\d\d?$/),
  formtime: period(/^([01]\d|2[0-3]):[0-5]\d$/),
  formdatetime: period(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/),
};

/** A missing answer is no fault: a draft may be saved half done. */
export function faultsOf({ content_type, content_values }: Item, answer: Answer | null): Faults {
  if (!answer) {
    return {};
  }
  if (content_type === 'formmultiplechoice') {
    return isChoice(answer, content_values) ? {} : { options: 'invalid' };
  }
  // A list of ids is wrong for the other kinds, even for those that have no check.
  return Array.isArray(answer)
    ? { content: 'invalid' }
    : (CHECKS[content_type]?.(answer, content_values) ?? {});
}

/**
 * Spaces alone don't count as an answer, but the number 0 does, as its text is "0".
 */
export function isAnswered(item: Item, answer: Answer | undefined): boolean {
  return textOf(item, answer) !== '';
}

/** The answer in words, as the exports hold it. */
export function textOf({ content_type, content_values }: Item, answer: Answer = {}): string {
  if (Array.isArray(answer)) {
    // The order is that of the options, not of the clicks: with 1 "Rot" and 2 "Blau", the answer
    // [2, 1] gives "Rot, Blau". An id without an option is dropped.
    const chosen = content_values.options?.filter(({ id }) => answer.includes(id)) ?? [];
    return chosen.map((option) => option.content).join(', ');
  }
  // The content of a signature is image data, which would be no use as text.
  if (content_type === 'formsignature') {
    return answer.content ? 'unterschrieben' : '';
  }
  const names = [...(answer.images ?? []), ...(answer.files ?? [])].map(({ name }) => name);
  const span = [answer.content_from, answer.content_until].filter(Boolean);
  // The content comes first, then file names, then the period. A start without an end stands
  // alone, without "bis".
  return String(answer.content ?? (names.join(', ') || span.join(' bis '))).trim();
}

/** A day such as "2024-3-5", as the moment at which it begins. */
export function startOfDay(text: string): number {
  // Months count from 0 in a Date, so "2024-3-5" becomes (2024, 2, 5) in local time. A missing
  // part gives NaN as the result.
  const [year = NaN, month = NaN, day = NaN] = text.split('-').map(Number);
  return new Date(year, month - 1, day).getTime();
}

/**
 * Null, undefined and an empty text are left to isAnswered. The number 0 is checked like any
 * other.
 */
function content(isValid: (value: string | number, values: ItemValues) => boolean): Check {
  return ({ content: value }, values): Faults =>
    (value ?? '') === '' || isValid(value as string | number, values) ? {} : { content: 'invalid' };
}

/**
 * Nothing at all is no fault, but an end without a start is. An end that is sent is checked even
 * where the item doesn't ask for one.
 */
function period(form: RegExp): Check {
  return ({ content_from: from, content_until: until }, { is_until_enabled }): Faults => {
    if (!from) {
      return until ? { content_from: 'content_from_required' } : {};
    }
    if (!form.test(from) || (until && !form.test(until))) {
      return { content_from: 'invalid' };
    }
    if (!until) {
      return is_until_enabled ? { content_until: 'content_until_required' } : {};
    }
    // The numeric comparison is needed because months and days may have one digit: 2024-3-5 comes
    // before 2024-10-1, while plain text order would turn them round. An end equal to the start is
    // allowed.
    const isBackwards = from.localeCompare(until, 'en', { numeric: true }) > 0;
    return isBackwards ? { content_until: 'content_from_before_until' } : {};
  };
}

/**
 * An empty list passes here. Two or more ids need is_multi_selectable, and each must belong to an
 * option of the item.
 */
function isChoice(answer: Answer, { options = [], is_multi_selectable }: ItemValues): boolean {
  return (
    Array.isArray(answer) &&
    (is_multi_selectable || answer.length < 2) &&
    answer.every((id) => options.some((option) => option.id === id))
  );
}

/**
 * A limit of 0 means no limit, just like a missing one. There is no lower bound, so negative
 * values pass.
 */
function isWithin(value: number, limit: number | undefined): boolean {
  return !limit || value <= limit;
}
