/*
 * Puts a small profile picture beside a name and, where there is a date, a line with day and time.
 * Without an owner nothing is drawn, not even the date.
 */
import { Component, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '../person-name.pipe';
import { PersonRecord, ProfileImageComponent } from '../profile-image/profile-image.component';

/** Who wrote something, and when. */
@Component({
  selector: 'zen-base-owner-short-info',
  imports: [DatePipe, PersonNamePipe, ProfileImageComponent, TranslatePipe],
  template: `
    @if (owner(); as owner) {
      <zen-base-profile-image size="small" [disableAutoUser]="true" [ownerInfo]="owner" />
      <span class="lines">
        <span class="name" [class.deleted]="owner.is_deleted">{{ owner | personName }}</span>
        @if (date(); as date) {
          <span
            >{{ date | date: dayFormat() }} {{ 'at' | translate }} {{ date | date: 'HH:mm' }}</span
          >
        }
      </span>
    }
  `,
  styleUrl: './owner-short-info.component.scss',
})
export class OwnerShortInfoComponent {
  /**
   * `is_deleted` only adds a class to the name; the text itself comes from `personName`.
   */
  readonly owner = input<(PersonRecord & { readonly is_deleted?: boolean }) | null>();
  readonly date = input<string | Date | null>();
  /**
   * Shapes the day alone, as in "31.12.2024 at 14:05"; the time keeps its fixed `HH:mm`.
   */
  readonly dayFormat = input('dd.MM.yyyy');
}
