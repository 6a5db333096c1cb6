/*
 * Loads the timelines of the category, splits them into a shown and a hidden list, and saves the
 * order in which the user leaves them. The drag lists alter the two arrays in place, and `drop`
 * then makes that visible to the signals. `submit` numbers both lists and sends them as one
 * request; after its success the timelines are refreshed, the parent is told and the page is left.
 */
import { CdkDropListGroup } from '@angular/cdk/drag-drop';
import { Component, inject, output, signal } from '@angular/core';
import { forkJoin, of, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DragAndDropListComponent } from '@shell/inputs/drag-and-drop-list/drag-and-drop-list.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { InfoBoxComponent } from '@shell/widgets/status/info-box/info-box.component';
import { pageExit } from '../../page-exit';
import { TimelineRoutePaths } from '../../timeline.constants';
import { OrderSetting, TimelineRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** Lets the user order the timelines of the current category, and hide some. */
@Component({
  selector: 'zen-timeline-timeline-settings',
  imports: [
    CdkDropListGroup,
    DragAndDropListComponent,
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    InfoBoxComponent,
    LoadStateComponent,
    ProgressButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './timeline-settings.component.html',
  styleUrl: './timeline-settings.component.scss',
})
export class TimelineSettingsComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _timelineService = inject(TimelineService);
  protected readonly store = inject(TimelineStateService).store;

  readonly requestClose = output();
  /** The order was saved. */
  readonly requestUpdate = output();

  /**
   * May be missing, hence the `?.` at both calls; then only the outputs tell the parent.
   */
  private readonly _leavePage = pageExit(TimelineRoutePaths.timelineSettings);
  // The drag lists change these arrays, which therefore are nobody else's.
  protected readonly active = signal<TimelineRecord[]>([]);
  protected readonly disabled = signal<TimelineRecord[]>([]);
  protected readonly changed = signal(false);
  /**
   * The store must be filled before `_fillLists` reads it, so both requests are awaited. When it
   * is ready, `of(null)` takes the place of the second one: `forkJoin` needs a value from each
   * source and would end without a result on an empty one.
   */
  protected readonly loading = new Loading(
    forkJoin([
      this._timelineService.timelineOrderGet$(),
      this.store.isInit ? of(null) : this._timelineService.loadTimelines$(),
    ]).pipe(tap(([settings]) => this._fillLists(settings))),
  );
  protected readonly saving = new Sending();
  protected readonly labelFactory = ({ name }: TimelineRecord) => name;

  constructor() {
    const text = inject(TranslatePipe).transform('settings', 'timeline');
    showTitle(() => ({ text, backText: null }));
    holdPage(this.saving.isBusy);
    askBeforeLeaving(this.changed);
  }

  protected drop(): void {
    // A signal compares by identity and can't notice a change inside its array. The copies make it
    // tell its readers.
    this.active.update((timelines) => [...timelines]);
    this.disabled.update((timelines) => [...timelines]);
    this.changed.set(true);
  }

  protected submit(): void {
    // Counting starts at 0 in both lists: active 7, 3 and disabled 5 give the orders 0, 1 and 0,
    // the last with `is_hidden` true.
    const settings = [...numbered(this.active(), false), ...numbered(this.disabled(), true)];
    const request$ = this._timelineService
      .timelineOrderUpdate$(settings)
      .pipe(tap(() => this._timelineService.updateTimelines()));
    this.saving.send(request$, { done: () => this._finish() });
  }

  protected close(): void {
    this.requestClose.emit();
    void this._leavePage?.();
  }

  private _finish(): void {
    // Has to come before leaving, or the guard set up by `askBeforeLeaving` would still see
    // unsaved changes in an order that has just been saved.
    this.changed.set(false);
    this.requestUpdate.emit();
    void this._leavePage?.();
    this._messageService.tell('order_updated', 'timeline');
  }

  /**
   * The sequence comes from the store; of the settings, only `is_hidden` is used here. Pseudo
   * entries are left out, so they can't be moved or saved.
   */
  private _fillLists(settings: readonly OrderSetting[]): void {
    const timelines = this.store.filteredStates.flatMap(({ isPseudo, timeline }) =>
      isPseudo ? [] : timeline,
    );
    // A stored setting wins over the timeline's own flag, which counts only when no setting names
    // that timeline.
    const isHidden = (timeline: TimelineRecord) =>
      (settings.find(({ item_object_id }) => item_object_id === timeline.id) ?? timeline).is_hidden;
    this.active.set(timelines.filter((timeline) => !isHidden(timeline)));
    this.disabled.set(timelines.filter(isHidden));
  }
}

function numbered(timelines: readonly TimelineRecord[], is_hidden: boolean): OrderSetting[] {
  return timelines.map(({ id }, order) => ({ item_object_id: id, order, is_hidden }));
}
