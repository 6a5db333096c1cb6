import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ListEndComponent } from '@shell/page/loading/list-end.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { MessageService } from '@shell/page/message.service';
import { disableBodyScroll } from '@shell/touch/body-scroll-lock';
import { smoothScrollTo } from '@shell/touch/smooth-scroll';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PAGE_SIZE } from '../../timeline.constants';
import { NormalizedTimeslot, TimeslotMonth } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';
import { TimelineStateEntry } from '../../timelines/timeline-state-entry';
import { timeslotsToMonths } from '../../timelines/timeslots';
import { MonthBarComponent } from '../month/month-bar.component';
import { OverviewTimelineMonthComponent } from '../month/overview-timeline-month.component';
import { SearchResultMessageComponent } from './search-result-message.component';
import { TimeslotPaging } from './timeslot-paging';

/** How far (px) and how long (ms) the list glides into an older page. */
const REVEAL_DISTANCE = 500;
const REVEAL_TIME = 800;

/** The timeslots of one timeline: older ones come at a tap, newer ones near the end. */
@Component({
  selector: 'zen-timeline-overview-timeline',
  imports: [
    DatePipe,
    ListEndComponent,
    LoadStateComponent,
    MonthBarComponent,
    OverviewTimelineMonthComponent,
    SearchResultMessageComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './overview-timeline.component.html',
  styleUrl: './overview-timeline.component.scss',
})
export class OverviewTimelineComponent {
  private readonly _datePipe = inject(DatePipe);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _injector = inject(Injector);
  private readonly _messageService = inject(MessageService);
  private readonly _stateService = inject(TimelineStateService);

  readonly entry = input.required<TimelineStateEntry>();
  /** It is the current one, and nothing lies over it. */
  readonly isActive = input(false);

  private readonly _scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly _olderBar = viewChild.required<ElementRef<HTMLElement>>('olderBar');
  private readonly _filling = computed(() => this.entry().filling);
  protected readonly timeslots = computed(() => this.entry().timeslots);
  protected readonly isEmpty = computed(() => !this.timeslots().length);
  protected readonly months = linkedSignal<readonly NormalizedTimeslot[], readonly TimeslotMonth[]>(
    {
      source: this.timeslots,
      computation: (timeslots, former) =>
        timeslotsToMonths(timeslots, this._datePipe, former?.value),
    },
  );
  /** Up to this month all is laid out, so that an older page has its true height at once. */
  protected readonly lastMeasuredMonth = computed(() => {
    const last = this.timeslots().slice(0, PAGE_SIZE).at(-1);
    return this.months().findIndex(
      ({ year, month }) => year === last?.year && month === last.month,
    );
  });
  protected readonly paging = new TimeslotPaging(this.entry);
  /** A short list is whole already, and is refreshed without a circle below it. */
  protected readonly hasLoadState = computed(() => {
    const status = this.paging.status();
    if (status === 'loading') {
      // A circle that turns out of sight would still cost time at every frame.
      return this.isActive() && (this.isEmpty() || this.timeslots().length >= PAGE_SIZE);
    }
    return this.isEmpty() || status === 'failed';
  });

  constructor() {
    effect(() => {
      this._filling();
      if (this.isActive()) {
        untracked(() => this.paging.loadFirst());
      }
    });
    afterNextRender(() => disableBodyScroll(this._scroller().nativeElement));
    afterRenderEffect(() => {
      if (!this.isEmpty()) {
        this._scrollToStart();
      }
    });
    inject(TimelineService)
      .requestTimelineScrollTop$.pipe(takeUntilDestroyed())
      .subscribe(() => this._scrollToStart());
  }

  protected loadNewer(): void {
    if (this.isActive()) {
      this.paging.loadNewer();
    }
  }

  protected async loadOlder(): Promise<void> {
    if (this.paging.isLoadingOlder() || this.entry().isTimeslotsOlderEndReached) {
      return;
    }
    const firstRow = this._scroller().nativeElement.querySelector('zen-timeline-overview-timeslot');
    try {
      await this.paging.loadOlder();
    } catch {
      this._messageService.tellProblem();
      return;
    }
    if (firstRow && !this._destroyRef.destroyed) {
      // The page is in the store by now, but not yet drawn.
      const { top } = firstRow.getBoundingClientRect();
      afterNextRender(() => this._revealOlder(firstRow, top), { injector: this._injector });
    }
  }

  protected resetSearch(): void {
    this._stateService.search = null;
  }

  /** The bar for older content lies just out of sight then. */
  private _scrollToStart(): void {
    this._scroller().nativeElement.scrollTop = this._olderBar().nativeElement.offsetHeight;
  }

  /** Puts the row back where it was seen, and glides up from there. */
  private _revealOlder(row: Element, formerTop: number): void {
    const scroller = this._scroller().nativeElement;
    scroller.scrollTop += row.getBoundingClientRect().top - formerTop;
    const target = Math.max(0, scroller.scrollTop - REVEAL_DISTANCE);
    void smoothScrollTo(scroller, target, REVEAL_TIME, 'top');
  }
}
