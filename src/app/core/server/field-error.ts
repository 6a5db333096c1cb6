import { ApiErrorBody } from '../account/account.model';

/**
 * The message for a field that the server refused: the text under the prefix and the first problem's
 * code. A problem without a text has no message.
 */
export function fieldError(
  texts: Readonly<Record<string, string>> | undefined,
  prefix: string,
  problems: ApiErrorBody[string],
): string | null {
  return texts?.[`${prefix}.${problems?.[0]?.code}`] ?? null;
}
