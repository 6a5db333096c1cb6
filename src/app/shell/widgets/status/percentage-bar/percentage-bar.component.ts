import { Component, computed, input } from '@angular/core';

/** A bar that is filled from the left. */
@Component({
  selector: 'zen-base-percentage-bar',
  template: '<div class="filled" [style.width.%]="width()"></div>',
  styleUrl: './percentage-bar.component.scss',
  host: { role: 'img', '[attr.aria-label]': 'label()' },
})
export class PercentageBarComponent {
  /** 0 to 100; more draws beyond the end of the bar. */
  readonly percentage = input(0);

  // The share of nobody is NaN. A browser ignores a negative width, and keeps the last one.
  protected readonly width = computed(() => (this.percentage() > 0 ? this.percentage() : 0));
  protected readonly label = computed(() => `${Math.round(this.width())} %`);
}
