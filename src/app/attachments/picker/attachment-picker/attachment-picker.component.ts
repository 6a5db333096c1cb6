import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { pauseButtons } from '@shell/page/slots/page-frame';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';

/**
 * The frame of every picker: title, close, a list that scrolls, and apply. With `picker` as the
 * `AttachmentPickerService`, the whole template of a feature's picker is:
 *
 * ```html
 * <zen-base-attachment-picker [heading]="…" [canApply]="chosen().length > 0" [summary]="…"
 *   (closed)="picker.close()" (applied)="picker.select(chosen())">
 *   <div pickerTop>a search box or a path, if any; it doesn't scroll</div>
 *   the rows
 * </zen-base-attachment-picker>
 * ```
 */
@Component({
  selector: 'zen-base-attachment-picker',
  imports: [FocusLayerDirective, HeaderCloseButtonComponent, TranslatePipe],
  templateUrl: './attachment-picker.component.html',
  styleUrl: './attachment-picker.component.scss',
})
export class AttachmentPickerComponent {
  readonly heading = input.required<string>();
  /** Shows the apply button. */
  readonly canApply = input(false);
  /** In the place of "Apply". */
  readonly applyText = input<string | null>();
  /** The small line of the apply button, such as "3 Forms". */
  readonly summary = input<string | null>();
  readonly closed = output();
  readonly applied = output();

  constructor() {
    // What is chosen and not applied would be missing in what the page sends.
    pauseButtons(this.canApply);
  }
}
