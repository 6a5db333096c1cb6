/*
 * Keeps a working copy of the chosen channel ids, which `toggle` changes and `finish` either emits
 * or abandons. The buttons follow from comparing this copy with `initialSelection`, so applying is
 * offered only while the two differ.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsChannel } from '@news/news.model';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';

/** The panel in which channels are ticked; nothing counts until it is applied. */
@Component({
  selector: 'zen-forms-channel-multiselect',
  imports: [ButtonsComponent, PagesPanelComponent, TranslatePipe],
  templateUrl: './forms-channel-multiselect.component.html',
  styleUrl: './forms-channel-multiselect.component.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class FormsChannelMultiselectComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly channels = input.required<readonly NewsChannel[]>();
  readonly initialSelection = input<readonly number[]>([]);
  readonly requestAbort = output();
  readonly selectionChange = output<readonly number[]>();

  protected readonly selection = linkedSignal(this.initialSelection);
  protected readonly buttons = computed(() => {
    const [initial, selection] = [this.initialSelection(), this.selection()];
    // Order is ignored, because ticking a channel off and on again moves its id to the end: `[1,
    // 2]` and `[2, 1]` are the same. Equal lengths and a one-way check are enough as long as no id
    // is repeated.
    const isSame =
      initial.length === selection.length && initial.every((id) => selection.includes(id));
    return [
      { id: 'cancel', text: this._translatePipe.transform('cancel'), is_dark: true },
      ...(isSame ? [] : [{ id: 'apply', text: this._translatePipe.transform('apply') }]),
    ];
  });

  protected toggle(id: number): void {
    this.selection.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }

  protected finish(buttonId: string): void {
    // Each id other than `apply` counts as giving up; the working copy isn't reset here.
    if (buttonId === 'apply') {
      this.selectionChange.emit(this.selection());
    } else {
      this.requestAbort.emit();
    }
  }
}
