import { inject } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';

export const DATE_FORMAT = 'dd.MM.yyyy, HH:mm';
/** How much of a name a narrow screen shows beside the mark of a picker. */
export const PICKER_NAME_LENGTH = 20;

/** Gives the function that writes the second line of a row. */
export function injectDateLine(): (date: string | null | undefined) => string {
  const datePipe = inject(DatePipe);
  const translatePipe = inject(TranslatePipe);
  return (date) => {
    const updated = translatePipe.transform('list_file.updated', 'docs');
    return date
      ? `${updated}: ${datePipe.transform(date, DATE_FORMAT)} ${translatePipe.transform('clock')}`
      : '';
  };
}
