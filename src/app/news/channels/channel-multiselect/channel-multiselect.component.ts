import { Component, computed, input, linkedSignal, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeColor } from '@core/safety/safe-color';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { NewsChannel } from '../../news.model';

/** The panel in which channels are ticked; nothing counts until it is applied. */
@Component({
  selector: 'zen-base-channel-multiselect',
  imports: [PagesPanelComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel [heading]="heading()" [label]="label()" (dismissed)="requestAbort.emit()">
      <div>
        @for (channel of channels(); track channel.id) {
          <button
            type="button"
            class="channel"
            role="checkbox"
            [attr.aria-checked]="selection().includes(channel.id)"
            (click)="toggle(channel)"
          >
            <span class="color" [style.background-color]="safeColor(channel.color)"></span>
            <span class="name">{{ channel.name }}</span>
            <span class="mark"></span>
          </button>
        }
      </div>
      <ng-container panelFooter>
        <zen-base-progress-button [text]="'cancel' | translate" (click)="requestAbort.emit()" />
        @if (changes()) {
          <zen-base-progress-button
            [primary]="true"
            [text]="'apply' | translate"
            (click)="selectionChange.emit(selection())"
          />
        }
      </ng-container>
    </zen-base-pages-panel>
  `,
  styleUrl: './channel-multiselect.component.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class ChannelMultiselectComponent {
  readonly heading = input<string>();
  /** Names it to a screen reader, where the header has the heading. */
  readonly label = input<string>();
  readonly channels = input<readonly NewsChannel[]>([]);
  readonly initialSelection = input<readonly number[]>([]);
  readonly requestAbort = output();
  readonly selectionChange = output<readonly number[]>();

  protected readonly safeColor = safeColor;
  protected readonly selection = linkedSignal(() => this.initialSelection());
  protected readonly changes = computed(
    () => this.selection().toSorted().join() !== this.initialSelection().toSorted().join(),
  );

  protected toggle({ id }: NewsChannel): void {
    this.selection.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }
}
