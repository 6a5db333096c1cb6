/*
 * Two frames for editing a list, used by both the weekly and the dated editor. They project the
 * content given to them and hold no rows themselves: a click is only reported, and the parent
 * changes its list, from which the rows are drawn anew.
 */
import { Component, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';

/** One availability: the fields that stand inside, and the button that removes it. */
@Component({
  selector: 'zen-timeline-availability-row',
  imports: [StateIconComponent, TranslatePipe],
  template: `
    <div class="fields"><ng-content /></div>
    <button
      type="button"
      class="remove"
      [attr.aria-label]="'remove' | translate"
      (click)="removed.emit()"
    >
      <zen-base-state-icon state="remove" />
    </button>
  `,
  styles: `
    @use 'parts';
    @use 'unit' as *;

    :host {
      display: flex;
      align-items: start;
      padding: u(20) u(4) u(20) u(24);
      border: 1px solid var(--color-border);
      border-radius: var(--radius);
      gap: u(8);
    }

    .fields {
      display: grid;
      min-width: 0;
      flex: 1;
      gap: u(20) u(40);
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 260px), 1fr));
    }

    .remove {
      @include parts.icon-button;
    }
  `,
})
export class AvailabilityRowComponent {
  /**
   * Carries no index, because the row doesn't know its place; the parent binds it inside its loop
   * and adds the index there.
   */
  readonly removed = output();
}

/** The rows that stand inside, and the button for one more. */
@Component({
  selector: 'zen-timeline-availability-rows',
  imports: [StateIconComponent, TranslatePipe],
  template: `
    <ng-content />
    <button type="button" class="add" (click)="added.emit()">
      <zen-base-state-icon state="create" />
      {{ 'add' | translate }}
    </button>
  `,
  styles: `
    @use 'unit' as *;
    @use '../action' as *;

    :host {
      display: grid;
      gap: u(20);
      grid-template-columns: minmax(0, 1fr);
      padding-top: u(12);
    }

    .add {
      @include action;
    }
  `,
})
export class AvailabilityRowsComponent {
  /**
   * Carries no value: the parent decides what a new row begins with, such as the present time or
   * the present weekday.
   */
  readonly added = output();
}
