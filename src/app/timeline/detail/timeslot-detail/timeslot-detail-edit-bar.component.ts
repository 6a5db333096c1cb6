/*
 * Shows a button for deleting and, if allowed, one for editing, and only reports the clicks. The
 * parent decides what follows, and passes back in which choice is open.
 */
import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';

/** What the administrator of a timeslot can do with it. In a series each entry opens a choice. */
@Component({
  selector: 'zen-timeline-timeslot-detail-edit-bar',
  imports: [StateIconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="entry"
      [attr.aria-expanded]="isSeries() ? openOptions() === 'delete' : null"
      (click)="requestDelete.emit()"
    >
      <zen-base-state-icon state="remove" />
      {{ 'delete' | translate }}
    </button>
    @if (canEdit()) {
      <button
        type="button"
        class="entry"
        [attr.aria-expanded]="isSeries() ? openOptions() === 'edit' : null"
        (click)="requestEdit.emit()"
      >
        <zen-base-state-icon state="edit" />
        {{ 'edit' | translate }}
      </button>
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: flex;
      height: max(60px, #{u(120)});
      justify-content: flex-end;
      gap: u(16);
    }

    .entry {
      display: grid;
      min-width: max(60px, #{u(120)});
      font-size: var(--text-tiny);
      gap: u(6);
      outline-offset: -3px;
      place-content: center;
      place-items: center;
    }
  `,
})
export class TimeslotDetailEditBarComponent {
  /**
   * Editing has to be allowed by the parent; deleting is offered regardless.
   */
  readonly canEdit = input(false);
  /**
   * Outside a series aria-expanded becomes null, which removes the attribute, as the click then
   * opens no choice.
   */
  readonly isSeries = input(false);
  /**
   * A click doesn't change this. The parent has to, or aria-expanded would go on telling the old
   * state.
   */
  readonly openOptions = input<'edit' | 'delete' | null>(null);
  readonly requestDelete = output();
  readonly requestEdit = output();
}
