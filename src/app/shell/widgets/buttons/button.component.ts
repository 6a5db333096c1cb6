/*
 * Wraps projected content in a native button and reports short and long presses, unless it is
 * disabled or loading. The native click goes on bubbling to the host, so a page may listen to
 * `click` or to `shortClick`. Both states meet in `isBlocked`, which the template announces and
 * both handlers ask first.
 */
import { Component, computed, inject, input, output } from '@angular/core';

import { SettingsService } from '@core/settings/settings.service';
import { LongClickDirective } from '../../touch/long-click.directive';

/**
 * A button around whatever stands in it. An icon alone needs a text for screen readers beside it, in
 * the class `visually-hidden`.
 */
@Component({
  selector: 'zen-base-button',
  imports: [LongClickDirective],
  template: `
    <button
      type="button"
      [class]="look()"
      [class.loading]="loading()"
      [class.disabled]="disabled()"
      [style.background-color]="backgroundColor()"
      [attr.aria-busy]="loading()"
      [attr.aria-disabled]="isBlocked()"
      (click)="tap($event)"
      (longClick)="press()"
    >
      <span class="content" [class.inner-border]="innerBorder()"><ng-content /></span>
      @if (loading()) {
        <span class="arc"></span>
      }
    </button>
  `,
  styleUrl: './button.component.scss',
  host: { '[class.full-width]': "size() === 'full-width'" },
})
export class ButtonComponent {
  readonly type = input<'normal' | 'round' | 'square'>('normal');
  readonly size = input<'small' | 'normal' | 'large' | 'x-large' | 'full-width'>('normal');
  readonly innerBorder = input(false);
  readonly disabled = input(false);
  readonly elevation = input<'none' | 'light' | 'medium' | 'high'>('none');
  readonly loading = input(false);
  /**
   * The default is read once, when the component is created; a bound value replaces it.
   */
  readonly backgroundColor = input(inject(SettingsService).colors.button_background);
  readonly shortClick = output();
  readonly longClick = output();

  /**
   * A small round button gets `button round small elevation-none`; the stylesheet depends on these
   * names.
   */
  protected readonly look = computed(
    () => `button ${this.type()} ${this.size()} elevation-${this.elevation()}`,
  );
  // Only said to be disabled: a button that is really so would lose the focus.
  protected readonly isBlocked = computed(() => this.disabled() || this.loading());

  /**
   * Since `aria-disabled` doesn't stop the browser from clicking, a blocked tap must be halted
   * here, or a `click` listener on the host would still hear it.
   */
  protected tap(event: Event): void {
    if (this.isBlocked()) {
      event.stopPropagation();
    } else {
      this.shortClick.emit();
    }
  }

  /**
   * There is no event to halt here: a blocked press just isn't passed on.
   */
  protected press(): void {
    if (!this.isBlocked()) {
      this.longClick.emit();
    }
  }
}
