import { Component, computed, input, linkedSignal, untracked } from '@angular/core';

/** A framed note that its heading folds and unfolds. */
@Component({
  selector: 'zen-base-info-box',
  templateUrl: './info-box.component.html',
  styleUrl: './info-box.component.scss',
  host: { '[attr.error]': 'isError() || null' },
})
export class InfoBoxComponent {
  /** Without a heading the box can't be folded. */
  readonly header = input<string | null>('Information');
  readonly showContent = input(true);
  /** Counts as it is when the box appears. */
  readonly errorStyle = input(false);

  protected readonly isOpen = linkedSignal(() => this.showContent());
  protected readonly isError = computed(() => untracked(this.errorStyle));

  protected toggle(): void {
    this.isOpen.update((isOpen) => !isOpen);
  }
}
