/*
 * Lets the user tick channels in a panel and hands the chosen ids to the parent. Ticks change only
 * a local copy of `initialSelection`; the parent hears of them when apply is clicked, while
 * cancelling or dismissing emits `requestAbort` without a selection.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsChannel } from '@news/news.model';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';

/** Chooses the further channels in which a poll comes out. */
@Component({
  selector: 'zen-poll-channel-multiselect',
  imports: [PagesPanelComponent, ProgressButtonComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel
      [heading]="'poll_create_edit.additional_channels' | translate: 'poll'"
      (dismissed)="requestAbort.emit()"
    >
      <div>
        @for (channel of channels(); track channel.id) {
          <button
            type="button"
            class="channel"
            role="checkbox"
            [attr.aria-checked]="selection().includes(channel.id)"
            (click)="toggle(channel)"
          >
            <span class="dot" [style.background-color]="channel.color"></span>
            {{ channel.name }}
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
  styleUrl: './poll-channel-multiselect.component.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class PollChannelMultiselectComponent {
  readonly channels = input<readonly NewsChannel[]>([]);
  readonly initialSelection = input<readonly number[]>([]);
  readonly requestAbort = output();
  readonly selectionChange = output<readonly number[]>();

  /**
   * Starts again from the input whenever the parent passes a new array, which discards ticks that
   * weren't applied.
   */
  protected readonly selection = linkedSignal(() => this.initialSelection());
  /**
   * Compares sorted copies, so order doesn't matter. Sorting goes by text, which puts 10 before 9,
   * but it does so on both sides and the result stays right.
   */
  protected readonly changes = computed(
    () => this.selection().toSorted().join() !== this.initialSelection().toSorted().join(),
  );

  protected toggle({ id }: NewsChannel): void {
    // Builds a new array, since a signal wouldn't notice a change inside the old one. Unticking
    // and ticking 1 in [1, 2] gives [2, 1], which `changes` takes as unchanged.
    this.selection.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }
}
