/*
 * Draws two levels of choice: a switch between events and resources, and below it a bar with the
 * timelines that the store lists. Both read what is active from the same store, and the component
 * keeps no selection of its own. A click on a timeline goes straight to the store, while a change
 * of category takes several steps through the state service and then asks for the timelines.
 */
import { Component, inject } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ChannelBarItemComponent } from '@shell/widgets/tabs/channel-bar-item/channel-bar-item.component';
import { ChannelBarScrollerComponent } from '@shell/widgets/tabs/channel-bar-scroller/channel-bar-scroller.component';
import { PSEUDO_TIMELINE_ID, TimelineCategory } from '../timeline.constants';
import { colorOf } from '../timelines/readable-color';
import { TimelineService } from '../timelines/timeline.service';
import { TimelineNamesPipe } from '../timelines/timeline-names.pipe';
import { TimelineStateService } from '../timelines/timeline-state.service';

/** Chooses between events and resources, and among their timelines. */
@Component({
  selector: 'zen-timeline-tabs',
  imports: [ChannelBarItemComponent, ChannelBarScrollerComponent, TimelineNamesPipe, TranslatePipe],
  template: `
    <div class="switch">
      @for (choice of choices; track choice.category) {
        <button
          type="button"
          class="choice"
          [attr.aria-pressed]="choice.category === store.currentCategory"
          (click)="showCategory(choice.category)"
        >
          <span class="face">{{ choice.key | translate: 'timeline' }}</span>
        </button>
      }
    </div>
    <zen-base-channel-bar-scroller [active]="store.currentTimeline">
      @for (entry of store.filteredStates; track entry.id + entry.category) {
        <zen-base-channel-bar-item
          [active]="$index === store.activeIndex"
          [color]="colorOf(entry.timeline)"
          (click)="store.selectTimeline(entry.id)"
        >
          {{ [entry.id] | timelineNames }}
        </zen-base-channel-bar-item>
      }
    </zen-base-channel-bar-scroller>
  `,
  styleUrl: './timeline-tabs.component.scss',
})
export class TimelineTabsComponent {
  private readonly _stateService = inject(TimelineStateService);
  private readonly _timelineService = inject(TimelineService);

  protected readonly store = this._stateService.store;
  /**
   * A template reaches only members of its class, so the imported function is passed on through
   * this one.
   */
  protected readonly colorOf = colorOf;
  /**
   * The buttons appear in this order. Each key is looked up among the timeline texts.
   */
  protected readonly choices = [
    { category: TimelineCategory.events, key: 'switch_event' },
    { category: TimelineCategory.resources, key: 'switch_resource' },
  ];

  /**
   * The chosen timeline is not kept across a switch: the pseudo timeline is selected first, then
   * the category is set, and the timelines are asked for last, when both are in place. A click on
   * the category that is already shown runs the same steps.
   */
  protected showCategory(category: TimelineCategory): void {
    this._stateService.selectTimeline(PSEUDO_TIMELINE_ID);
    this._stateService.currentTarget = category;
    this._timelineService.updateTimelines();
  }
}
