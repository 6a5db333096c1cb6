import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';

import { TranslateService } from './translate.service';

const WEEKDAY_LOCALES: Readonly<Record<string, string>> = {
  de: 'de-DE',
  fr: 'fr-FR',
  it: 'it-IT',
};

export type TextArguments = readonly (string | number)[];

/**
 * Gives the text of a key in the app's language. Texts may hold markup; a typed text goes through
 * `escapeMarkup` before it becomes an argument of one that is shown as markup.
 */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'translate' })
export class TranslatePipe implements PipeTransform {
  private readonly _translateService = inject(TranslateService);

  transform(key: string, scope = 'default', args: TextArguments = []): string {
    const { data, language } = this._translateService;
    const missing = data[scope] ? `key not found: ${key}` : `namespace not found: ${scope}`;
    return this.find(key, scope, args) ?? `<ts-${language}; ${missing}>`;
  }

  /** Null for a key without a text, as a code of the server may be. */
  find(key: string, scope = 'default', args: TextArguments = []): string | null {
    const text = this._translateService.data[scope]?.[key];
    if (typeof text !== 'string') {
      return null;
    }
    // Split once, so that an argument that itself holds a place is left as it is.
    const [start = '', ...rest] = text.split('<$$>');
    return rest.reduce((result, part, index) => `${result}${args[index] ?? '<$$>'}${part}`, start);
  }

  getCurrentLanguage(): string | null {
    const { language } = this._translateService;
    console.log('Translate', language);
    return language;
  }

  /** The name of the date's weekday. */
  formatDate(date: Date): string {
    const locale = WEEKDAY_LOCALES[this._translateService.language ?? ''] ?? 'en-US';
    return date.toLocaleDateString(locale, { weekday: 'long' });
  }
}
