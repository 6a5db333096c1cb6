/*
 * Shows the rows of one channel and turns a tap into either an opened row or a changed selection.
 * The parent supplies the data object, which does the loading itself; an effect here starts the
 * first load once the list is active. `asksForMore` then tells whether further rows may be
 * requested. The selection is shared with the parent through a model, and hiding a row is handed
 * to the dialog service.
 */
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  model,
  output,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { fromEvent, take } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ListEndComponent } from '@shell/page/loading/list-end.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { SharedAnimations } from '@shell/shared-animations';
import { ContentContext, FormChannel, FormsRoutes } from '../../forms.model';
import { FormsDialogService } from '../../forms-dialog.service';
import { FormsChannelData } from '../../records/forms-channel-data';
import { FormsRow, isFill } from '../../records/forms-channel-data.service';
import { FormsOverviewListItemComponent } from './forms-overview-list-item.component';

/** The rows of one tab. It scrolls by itself, and loads only while it is in view. */
@Component({
  selector: 'zen-forms-overview-list',
  imports: [
    FormsOverviewListItemComponent,
    ListEndComponent,
    LoadStateComponent,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './forms-overview-list.component.html',
  styleUrl: './forms-overview-list.component.scss',
})
export class FormsOverviewListComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _formsDialogService = inject(FormsDialogService);

  readonly data = input.required<FormsChannelData<FormsRow>>();
  readonly channel = input<FormChannel>('forms');
  readonly contentContext = input<ContentContext>('default');
  readonly active = input(false);
  /** Rows are selected, not opened. */
  readonly attachmentMode = input(false);
  /** In the order in which they were tapped. */
  readonly formsSelected = model<readonly FormsRow[]>([]);
  readonly rowOpened = output<FormsRow>();

  /**
   * `undefined` until the user first scrolls the host element, then set for good, as `take(1)`
   * ends the listening. It belongs to the component, so it stays set even if `data` is replaced.
   */
  private readonly _firstScroll = toSignal(fromEvent(this._element, 'scroll').pipe(take(1)));
  /** A short list most likely has no more rows: the server is asked only if the user scrolls it. */
  protected readonly asksForMore = computed(
    () => this.active() && (this.data().isLong() || !!this._firstScroll()),
  );
  /**
   * Compared by id rather than by object, so a row that was loaded anew still counts as selected.
   */
  protected readonly selectedIds = computed(
    () => new Set(this.formsSelected().map(({ id }) => id)),
  );
  protected readonly hiddenLink = `/${FormsRoutes.formsOverviewHidden}`;
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    effect(() => {
      const data = this.data();
      if (this.active()) {
        // Only `data` and `active` should restart the effect. Signals that are read during the
        // check or the load would otherwise become dependencies, too. Data that is already
        // initialized isn't loaded again when its tab becomes active once more.
        untracked(() => data.isInitialized() || data.load());
      }
    });
  }

  /**
   * In attachment mode a second tap takes the row out again, and a third puts it at the end:
   * tapping 5, 8, 5 leaves 8, and another tap on 5 gives 8, 5. A new array is made each time,
   * because the signal notices a change only by a new reference.
   */
  protected open(row: FormsRow): void {
    if (!this.attachmentMode()) {
      this.rowOpened.emit(row);
    } else if (this.selectedIds().has(row.id)) {
      this.formsSelected.update((rows) => rows.filter(({ id }) => id !== row.id));
    } else {
      this.formsSelected.update((rows) => [...rows, row]);
    }
  }

  protected toggleHidden(row: FormsRow): void {
    // Fills and templates go through separate calls, and the check also narrows the type of the
    // row for each. The list itself isn't changed here.
    if (isFill(row)) {
      this._formsDialogService.formFillHiddenToggle(row);
    } else {
      this._formsDialogService.formHiddenToggle(row);
    }
  }
}
