/*
 * Checks the settings that are sent for an item and turns them into the values that are stored.
 * settingFaults has to come first: readValues converts with Number and doesn't look again, so
 * unchecked text could be stored as NaN. Both go by the kind of the item and ignore settings that
 * don't belong to it.
 */
import type { Installation } from '../../frame/installation.ts';
import type { ContentType, ItemValues } from '../template.ts';

/** Numbers arrive as they were typed. */
export type GivenValues = Readonly<Partial<Record<keyof ItemValues, unknown>>>;

/**
 * An option that is new has no id yet.
 */
interface GivenOption {
  readonly id?: number;
  readonly content: string;
}

const MOST_HEARTS = 10;

/** What is wrong with the settings of an item, in words, by setting. */
export function settingFaults(type: ContentType, given: GivenValues): Record<string, string[]> {
  // Typed text counts as its number, so "12" is whole, while "2.5", "abc" and a missing value are
  // not.
  const isWhole = (value: unknown, least: number, most = Infinity) =>
    Number.isInteger(Number(value)) && Number(value) >= least && Number(value) <= most;
  // 0 is allowed, and the check of the answers takes it as no limit.
  if (type === 'formtext' && !isWhole(given.max_length, 0)) {
    return { max_length: ['Eine gültige Ganzzahl ist erforderlich.'] };
  }
  // Fractions and negative numbers pass, but a missing value or Infinity doesn't.
  if (type === 'formnumber' && !Number.isFinite(Number(given.max_value))) {
    return { max_value: ['Eine gültige Zahl ist erforderlich.'] };
  }
  if (type === 'formrating' && !isWhole(given.answer_max_value, 1, MOST_HEARTS)) {
    return { answer_max_value: [`Der Wert muss zwischen 1 und ${MOST_HEARTS} liegen.`] };
  }
  const options = optionsOf(given);
  // One blank option is enough for the fault. The result is used for a multiple choice only.
  const isEmpty = !options.length || options.some(({ content }) => !content?.trim());
  if (type === 'formmultiplechoice' && isEmpty) {
    return { options: ['Dieses Feld darf nicht leer sein.'] };
  }
  return {};
}

/** Only what belongs to the kind is kept. The files of an info block change by their own request. */
export function readValues(
  installation: Installation,
  type: ContentType,
  given: GivenValues,
  former: ItemValues = {},
): ItemValues {
  const text = (value: unknown) => (typeof value === 'string' ? value : '');
  switch (type) {
    case 'formtext':
      return { max_length: Number(given.max_length) };
    case 'formnumber':
      return { max_value: Number(given.max_value), is_float: !!given.is_float };
    case 'formrating':
      return { label: text(given.label), answer_max_value: Number(given.answer_max_value) };
    case 'formdate':
    case 'formtime':
    case 'formdatetime':
      return { is_until_enabled: !!given.is_until_enabled };
    case 'formmultiplechoice':
      // An option keeps its id if the item already had it, because answers refer to options by id.
      // With 5 and 6 stored, sending 5, 99 and one without an id keeps 5 and draws two new ids; 6
      // is dropped.
      return {
        is_multi_selectable: !!given.is_multi_selectable,
        options: optionsOf(given).map(({ id, content }) => ({
          id: former.options?.find((option) => option.id === id)?.id ?? installation.nextId(),
          content,
        })),
      };
    case 'formupload':
      return { is_images: !!given.is_images, is_files: !!given.is_files };
    case 'forminfo':
      // The order of the parts matters: empty lists for a new block, then what was stored, then
      // the new text. Files named in the request have no effect here.
      return { images: [], attachments: [], ...former, content: text(given.content) };
    default:
      return {};
  }
}

/**
 * Anything but a list counts as no options, which settingFaults then reports for a multiple
 * choice.
 */
function optionsOf({ options }: GivenValues): readonly GivenOption[] {
  return Array.isArray(options) ? (options as GivenOption[]) : [];
}
