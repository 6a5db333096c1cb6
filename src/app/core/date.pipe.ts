import { formatDate } from '@angular/common';
import { inject, Pipe, PipeTransform } from '@angular/core';

import { TranslateService } from './translate.service';

/** Formats a date as the app's language writes it; without a date the text is empty. */
@Pipe({ name: 'date' })
export class DatePipe implements PipeTransform {
  private readonly _translateService = inject(TranslateService);

  transform(value: Date | string | number | null | undefined, format = 'mediumDate'): string {
    return value ? formatDate(value, format, this._translateService.getLocale()) : '';
  }
}
