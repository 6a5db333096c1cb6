import { inject, Pipe, PipeTransform } from '@angular/core';

import { TranslateService } from './translate.service';

const WEEKDAY_LOCALES: Readonly<Record<string, string>> = {
  de: 'de-DE',
  fr: 'fr-FR',
  it: 'it-IT',
};

/**
 * Gives the text of a key in the app's language. Texts may hold markup; a typed text goes through
 * `escapeMarkup` before it becomes an argument of one that is shown as markup.
 */
@Pipe({ name: 'translate' })
export class TranslatePipe implements PipeTransform {
  private readonly _translateService = inject(TranslateService);

  transform(key: string, scope = 'default', args: readonly (string | number)[] = []): string {
    const { data, language } = this._translateService;
    const texts = data[scope];
    if (!texts) {
      return `<ts-${language}; namespace not found: ${scope}>`;
    }
    const text = texts[key];
    if (text === undefined) {
      return `<ts-${language}; key not found: ${key}>`;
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
