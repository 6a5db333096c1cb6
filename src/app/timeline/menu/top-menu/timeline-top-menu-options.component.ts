/*
 * Works out which links and actions the menu offers for the timeline it is given. The category
 * held in the shared state service decides whether the links lead to resources or to timelines.
 * Permissions then open or close the way to create, while the record's own role does so for
 * editing. A finished search reports the default state through the output and leaves the change to
 * the parent. The way to a resource's details goes through the state service itself.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { defer } from 'rxjs';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SettingsService } from '@core/settings/settings.service';
import { NotificationService } from '@notifications/notification.service';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { Sending } from '@shell/page/sending';
import { showTitle } from '@shell/page/slots/page-frame';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import {
  TimelineCategory,
  TimelineOverviewState,
  TimelineRole,
  TimelineRoutePaths,
} from '../../timeline.constants';
import { TimelineRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** The menu of the overview: the search, and what the user may do with the current timeline. */
@Component({
  selector: 'zen-timeline-timeline-top-menu-options',
  imports: [RouterLink, SearchInputComponent, StateIconComponent, TranslatePipe],
  templateUrl: './timeline-top-menu-options.component.html',
  styleUrl: './timeline-top-menu-options.component.scss',
})
export class TimelineTopMenuOptionsComponent {
  private readonly _notificationService = inject(NotificationService);
  private readonly _timelineService = inject(TimelineService);
  protected readonly stateService = inject(TimelineStateService);

  readonly timeline = input<TimelineRecord>();
  /** The state that the overview is to take. */
  readonly finished = output<TimelineOverviewState>();

  protected readonly isResources = computed(
    () => this.stateService.currentCategory === TimelineCategory.resources,
  );
  /**
   * The path to create an entry of the current category, or null without the permission for it.
   * While no permissions are there, the empty object leaves both flags undefined, so the result is
   * null as well.
   */
  protected readonly createLink = computed(() => {
    const { resource_can_create, timeline_can_create } = this.stateService.permissions ?? {};
    if (this.isResources()) {
      return resource_can_create ? `/${TimelineRoutePaths.resourceCreate}` : null;
    }
    return timeline_can_create ? `/${TimelineRoutePaths.timelineCreate}` : null;
  });
  /**
   * Null unless the user is admin of the timeline, and also while no timeline is given. A resource
   * is edited by the number in its resource field, not by the id of the timeline: with id 7 and
   * resource 3, the address ends in 3 for resources and in 7 for events.
   */
  protected readonly editLink = computed(() => {
    const timeline = this.timeline();
    if (timeline?.role !== TimelineRole.admin) {
      return null;
    }
    return this.isResources()
      ? `/${TimelineRoutePaths.resourceCreate}/${timeline.resource}`
      : `/${TimelineRoutePaths.timelineEdit}/${timeline.id}`;
  });
  /**
   * Undefined until the stream first delivers, which the template has to bear.
   */
  protected readonly notifications = toSignal(this._notificationService.notifications$);
  protected readonly notificationBadgeCount = this._notificationService.badgeCount;
  /**
   * Read once when the menu is created, so a later change of the setting shows only in a new menu.
   * Only the exact text '1' turns it on.
   */
  protected readonly icalEnabled =
    inject(SettingsService).getContentByKey('TIMELINE_ICAL_SUBSCRIPTION_ENABLED', '1') === '1';
  protected readonly searching = new Sending();
  protected readonly State = TimelineOverviewState;

  constructor() {
    showTitle(() => ({ text: 'Optionen', backText: null }));
  }

  protected search(text: string): void {
    // The search starts when the deferred observable is subscribed to, not when it is built. The
    // default state is emitted from the done callback, so the overview isn't told to change while
    // the answer is still pending.
    this.searching.send(
      defer(() => this._timelineService.search(text)),
      { done: () => this.finished.emit(TimelineOverviewState.default) },
    );
  }

  protected goToResourceDetails(resourceId: number): void {
    this.stateService.previousState(TimelineOverviewState.default);
    this.stateService.navigateResourceDetail(resourceId);
  }
}
