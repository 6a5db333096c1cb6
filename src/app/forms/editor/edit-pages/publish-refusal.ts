/*
 * Turns a refused publish request into markup: the error codes of the reply become translated
 * bullet lines, and a code without an entry in the table is dropped.
 */
import { HttpErrorResponse } from '@angular/common/http';

import { TranslatePipe } from '@core/i18n/translate.pipe';

const PUBLISH_ERRORS: ReadonlyMap<unknown, string> = new Map([
  ['default', 'template_publish_error_default'],
  ['no_receiver_group', 'template_publish_error_no_receiver_group'],
  ['no_content_item', 'template_publish_error_no_content_item'],
]);

/** Markup that lists the reasons that are known under the heading. */
export function publishRefusal(
  heading: string,
  { error }: HttpErrorResponse,
  translatePipe: TranslatePipe,
): string {
  // `flat` accepts one code as well as a list. Without a body the lookup is for `undefined`, which
  // matches nothing, so the bare heading comes back.
  const reasons = [(error as { errors?: unknown } | null)?.errors]
    .flat()
    .flatMap((code) => PUBLISH_ERRORS.get(code) ?? [])
    .map((key) => `• ${translatePipe.transform(key, 'forms')}`);
  return reasons.length ? [`${heading}:<br>`, ...reasons].join('<br>') : heading;
}
