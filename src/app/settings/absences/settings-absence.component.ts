/*
 * Shows one absence as one or two time lines with its message, and passes taps on "delete" and
 * "edit" up together with the absence. It changes nothing itself, so confirming, sending and
 * opening an editor are left to the parent.
 */
import { Component, computed, input, output } from '@angular/core';

import { Absence } from '@core/account/account.model';
import { DatePipe } from '@core/i18n/date.pipe';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';

/** One absence in the list. */
@Component({
  selector: 'zen-base-settings-absence',
  imports: [DatePipe, StateIconComponent, TranslatePipe],
  template: `
    <div class="lines">
      @for (line of lines(); track line.key) {
        <p>
          <b>{{ 'user_account.absence_' + line.key | translate: 'settings' }}</b>
          {{ line.time | date: 'dd.MM.y, HH:mm' }}
          {{ 'user_account.absence_clock' | translate: 'settings' }}
        </p>
      }
      @if (absence().message; as message) {
        <p class="message">{{ message }}</p>
      }
    </div>
    <button
      type="button"
      class="action"
      [attr.aria-label]="'delete' | translate"
      (click)="requestDelete.emit(absence())"
    >
      <zen-base-state-icon state="remove" size="big" />
    </button>
    <button
      type="button"
      class="action"
      [attr.aria-label]="'edit' | translate"
      (click)="requestEdit.emit(absence())"
    >
      <zen-base-state-icon state="edit" size="big" />
    </button>
  `,
  styleUrl: './settings-absence.component.scss',
})
export class SettingsAbsenceComponent {
  readonly absence = input.required<Absence>();
  readonly requestDelete = output<Absence>();
  readonly requestEdit = output<Absence>();

  /**
   * An absence without an end gives only the "from" line; with one, "to" follows. The `key` does
   * two jobs in the template: it tracks the line in the loop and completes the text key, so "from"
   * becomes `user_account.absence_from`. Renaming a key here means renaming the text as well.
   */
  protected readonly lines = computed(() => {
    const { start, end } = this.absence();
    return [{ key: 'from', time: start }, ...(end ? [{ key: 'to', time: end }] : [])];
  });
}
