import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { catchError, EMPTY, filter, Observable, switchMap } from 'rxjs';

import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { HeaderAdditionalContentDirective } from '@shell/page/slots/header-content.directives';
import { hideNavigation } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { CreateButtonComponent } from '@shell/widgets/buttons/create/create-button.component';
import { TimeslotDetailComponent } from '../detail/timeslot-detail/timeslot-detail.component';
import { EventCreateComponent, SAVED_TEXTS } from '../event-editor/event-create.component';
import { TimelinePanelsComponent } from '../menu/panels/timeline-panels.component';
import {
  EventCreatedUpdatedMode,
  PSEUDO_TIMELINE_ID,
  TimelineCategory,
  TimelineOverviewState,
  TimelineRoutePaths,
  TimeslotType,
} from '../timeline.constants';
import { EventRecord, TimeslotRecord } from '../timeline.model';
import { readableColorOf } from '../timelines/readable-color';
import { TimelineService } from '../timelines/timeline.service';
import { TimelineStateService } from '../timelines/timeline-state.service';
import { TimelineTabsComponent } from './timeline-tabs.component';
import { OverviewTimelineComponent } from './timeslot-list/overview-timeline.component';

/** The timelines of a category side by side, with the timeslot or the panel that lies over them. */
@Component({
  selector: 'zen-timeline-overview',
  imports: [
    CreateButtonComponent,
    EventCreateComponent,
    FocusLayerDirective,
    HeaderAdditionalContentDirective,
    LoadStateComponent,
    OverviewTimelineComponent,
    TimelinePanelsComponent,
    TimelineTabsComponent,
    TimeslotDetailComponent,
  ],
  templateUrl: './timeline-overview.component.html',
  styleUrl: './timeline-overview.component.scss',
})
export class TimelineOverviewComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _timelineService = inject(TimelineService);

  protected readonly stateService = inject(TimelineStateService);
  protected readonly store = this.stateService.store;
  protected readonly timelines = new Loading(this._timelineService.loadTimelines$());
  protected readonly isDefault = computed(
    () => this.stateService.state === TimelineOverviewState.default,
  );
  /** Without the timelines, only a pseudo timeline can be shown, and only while they may still come. */
  protected readonly hasLists = computed(
    () => this.store.isInit || (!!this.store.currentState && this.timelines.status() === 'loading'),
  );
  protected readonly timelineColor = computed(() => readableColorOf(this.store.currentTimeline));
  /** The timeslot that an address has opened; the way back from it leads to the page before. */
  protected readonly linkedId = signal<number | null>(null);
  protected readonly State = TimelineOverviewState;
  protected readonly Mode = EventCreatedUpdatedMode;
  protected readonly animations = SharedAnimations;

  constructor() {
    this.stateService.state = TimelineOverviewState.default;
    this.store.rewind();
    hideNavigation(() => !this.isDefault());
    this._timelineService.requestTimslotDetail$.pipe(takeUntilDestroyed()).subscribe((timeslot) => {
      this.linkedId.set(null);
      this.stateService.timeslotDetailActive = timeslot;
    });
    this._timelineService.requestTimslotEdit$
      .pipe(takeUntilDestroyed())
      .subscribe((timeslot) => (this.stateService.timeslotEditActive = timeslot));
    // At each arrival, not at a change of the parameters: the detail rewrites the address behind
    // the router's back, so a link may lead to the parameters that the router holds already.
    this._router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        switchMap(() => this._followAddress$()),
        takeUntilDestroyed(),
      )
      .subscribe((timeslot) => this._openLinked(timeslot));
    this._destroyRef.onDestroy(() => (this.stateService.timeslotDetailActive = null));
  }

  protected create(): void {
    this.stateService.state =
      this.store.currentCategory === TimelineCategory.events
        ? TimelineOverviewState.createEdit
        : TimelineOverviewState.createBooking;
  }

  protected close(): void {
    this.stateService.state = TimelineOverviewState.default;
  }

  protected eventCreatedUpdatedInfo(event: EventRecord, mode: EventCreatedUpdatedMode): void {
    this._messageService.tell(SAVED_TEXTS[mode], 'timeline', [event.title]);
    if (mode !== EventCreatedUpdatedMode.updated) {
      this._timelineService.requestTimelineScrollTop$.next(true);
    }
    const [first] = event.occurences;
    if (mode === EventCreatedUpdatedMode.created && first) {
      this._timelineService
        .timeslotGet$(first.id)
        .pipe(
          // The event is saved and in the list, also when it can't be shown now.
          catchError(() => EMPTY),
          filter(() => this.isDefault()),
          takeUntilDestroyed(this._destroyRef),
        )
        .subscribe((timeslot) => (this.stateService.timeslotDetailActive = timeslot));
    }
  }

  /** Delivers the timeslot that the address names, if any. */
  private _followAddress$(): Observable<TimeslotRecord> {
    const { paramMap, queryParamMap } = this._route.snapshot;
    if (queryParamMap.get('query') === 'book') {
      this._tellBooked();
    }
    const id = parseInt(paramMap.get('id') ?? '', 10);
    if (!id) {
      return EMPTY;
    }
    this.close();
    return this._timelineService.timeslotGet$(id).pipe(
      this.stateService.linkErrorHandler(),
      catchError(() => EMPTY),
      // What the user has opened or begun since then stays.
      filter(() => this.isDefault()),
    );
  }

  /** Once: the address that asks for it goes, or each way back to the page would tell it again. */
  private _tellBooked(): void {
    void this._router.navigateByUrl(`/${TimelineRoutePaths.timeline}`, { replaceUrl: true });
    this._messageService.tellText('Buchung wurde hinzugefügt');
  }

  private _openLinked(timeslot: TimeslotRecord): void {
    const isBooking = timeslot.type_info.content_type === TimeslotType.ressource;
    this.stateService.currentTarget = isBooking
      ? TimelineCategory.resources
      : TimelineCategory.events;
    if (!timeslot.timelines.includes(this.store.currentTimelineId)) {
      this.stateService.selectTimeline(PSEUDO_TIMELINE_ID);
    }
    this._timelineService.requestTimslotDetail$.next(timeslot);
    this.linkedId.set(timeslot.id);
  }
}
