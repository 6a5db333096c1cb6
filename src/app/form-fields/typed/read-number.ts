import { FormFieldValues } from '../form-field.model';

const LIMITS = ['max_length', 'max_value', 'answer_max_value'] as const;
/** Thousands that blanks or apostrophes part: "1'250.50". */
const PARTED = /^-?\d{1,3}(?:['’\s]\d{3})+(?:\.\d*)?$/;
const PLAIN = /^-?\d*\.?\d+$/;

/**
 * The typed number with a point and without ornament, or null for what is none. A comma is the
 * decimal point. What could mean two numbers, such as "1,250.50", is none.
 */
export function readNumber(typed: string): string | null {
  const text = typed
    .trim()
    .replace(/^[-−–]\s*/, '-')
    .replace(/^\+/, '')
    .replace(',', '.');
  const plain = (PARTED.test(text) ? text.replace(/['’\s]/g, '') : text).replace(/\.$/, '');
  return PLAIN.test(plain) ? plain : null;
}

/** The settings with their typed limits as plain numbers. What is none goes to the server as it is. */
export function withPlainLimits<T extends FormFieldValues | null>(values: T): T {
  const limits = LIMITS.flatMap((name): [string, string][] => {
    const typed = values?.[name];
    return typeof typed === 'string' ? [[name, readNumber(typed) ?? typed]] : [];
  });
  return limits.length ? { ...values, ...Object.fromEntries(limits) } : values;
}
