/*
 * Registers the locale data once, when the module loads, and then formats each value in the locale
 * that the translate service names at that moment.
 */
import { formatDate, registerLocaleData } from '@angular/common';
import localeDeCH from '@angular/common/locales/de-CH';
import localeEnGB from '@angular/common/locales/en-GB';
import localeFrCH from '@angular/common/locales/fr-CH';
import localeItCH from '@angular/common/locales/it-CH';
import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';

import { TranslateService } from './translate.service';

// These are the four locales that getLocale can return; a further language needs its data here
// too.
for (const locale of [localeDeCH, localeEnGB, localeFrCH, localeItCH]) {
  registerLocaleData(locale);
}

/** Formats a date as the app's language writes it; without a date the text is empty. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'date' })
export class DatePipe implements PipeTransform {
  private readonly _translateService = inject(TranslateService);

  transform(value: Date | string | number | null | undefined, format = 'mediumDate'): string {
    // As a pure pipe it runs again in a template only when the value or format changes, not when
    // the language does.
    return value ? formatDate(value, format, this._translateService.getLocale()) : '';
  }
}
