import { inject, Injectable, Pipe, PipeTransform } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import type { PersonRecord } from './profile-image/profile-image.component';

/** First and last name; who has left the company has none any more, and is a "Former user". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'personName' })
export class PersonNamePipe implements PipeTransform {
  private readonly _translatePipe = inject(TranslatePipe);

  transform(person: PersonRecord | null | undefined): string {
    const name = [person?.first_name, person?.last_name].filter(Boolean).join(' ');
    return name || this._translatePipe.transform('user_ex');
  }
}
