import { Component, computed, inject, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonRecord, ProfileImageComponent } from '../profile-image/profile-image.component';

/** Who wrote something, and when. */
@Component({
  selector: 'zen-base-owner-short-info',
  imports: [DatePipe, ProfileImageComponent, TranslatePipe],
  template: `
    @if (owner(); as owner) {
      <zen-base-profile-image size="small" [disableAutoUser]="true" [ownerInfo]="owner" />
      <span class="lines">
        <span class="name" [class.deleted]="owner.is_deleted">{{ name() }}</span>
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
  private readonly _translatePipe = inject(TranslatePipe);

  readonly owner = input<(PersonRecord & { readonly is_deleted?: boolean }) | null>();
  readonly date = input<string | Date | null>();
  readonly dayFormat = input('dd.MM.yyyy');

  protected readonly name = computed(() => {
    const { first_name, last_name, is_deleted } = this.owner() ?? {};
    const name = [first_name, last_name].filter(Boolean).join(' ');
    return name || (is_deleted ? this._translatePipe.transform('user_ex') : '');
  });
}
