/*
 * Offers resources for booking and keeps the picked ids in `selection`, which the parent can bind
 * both ways. The resources come from one service and their timelines from the store of another, so
 * both are loaded together. The strip then joins the two, leaves out what the user may only read,
 * sorts the rest and applies the search.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';
import { defer, forkJoin } from 'rxjs';

import { ThumbnailComponent } from '@attachments/display/thumbnail.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { TimelineRole } from '../../timeline.constants';
import { colorOf } from '../../timelines/readable-color';
import { ResourceService } from '../../timelines/resource.service';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** The strip of resources that the user may book, in the order of their timelines. */
@Component({
  selector: 'zen-timeline-resource-selector',
  imports: [
    LoadStateComponent,
    SearchInputComponent,
    StateIconComponent,
    ThumbnailComponent,
    TranslatePipe,
  ],
  templateUrl: './resource-selector.component.html',
  styleUrl: './resource-selector.component.scss',
})
export class ResourceSelectorComponent {
  private readonly _resourceService = inject(ResourceService);
  private readonly _stateService = inject(TimelineStateService);

  readonly max = input(5);
  /** Ids, in the order in which they were picked. */
  readonly selection = model<readonly number[]>([]);
  readonly searchValue = model('');
  /** The id of the resource whose page the user wants to see. */
  readonly detailRequested = output<number>();

  /**
   * `forkJoin` answers once both parts have completed. `defer` calls `refreshList` anew for each
   * subscription, so a repeated load asks again, while `inject` has to run right here, during
   * construction.
   */
  protected readonly loading = new Loading(
    forkJoin([
      defer(() => this._resourceService.refreshList()),
      inject(TimelineService).loadTimelines$(),
    ]),
  );
  /**
   * Counts the whole list, including resources that the role or the search keeps out of the strip.
   */
  protected readonly total = computed(() => this._resourceService.list.length);
  /**
   * The timeline travels with its resource only for the sorting. Visible timelines come first
   * whatever their order: a hidden one of order 1 stands after a visible one of order 2.
   */
  protected readonly resources = computed(() =>
    this._resourceService.list
      .flatMap((resource) => {
        // Without its timeline, nobody knows yet whether the user may book it.
        const timeline = this._stateService.store.timelineById(resource.timeline);
        return timeline && timeline.role !== TimelineRole.reader ? { resource, timeline } : [];
      })
      .sort(
        ({ timeline: one }, { timeline: other }) =>
          Number(one.is_hidden) - Number(other.is_hidden) || one.order - other.order,
      )
      .map(({ resource }) => resource)
      .filter(({ name }) => name.includes(this.searchValue())),
  );
  protected readonly isFull = computed(() => this.selection().length >= this.max());

  protected readonly colorOf = colorOf;

  /**
   * A picked resource can be removed even when the selection is full; another pick is ignored
   * then.
   */
  protected toggle(id: number): void {
    if (this.selection().includes(id)) {
      this.selection.update((ids) => ids.filter((other) => other !== id));
    } else if (!this.isFull()) {
      // Makes a new array, since a signal compares by reference and would not notice a push.
      this.selection.update((ids) => [...ids, id]);
    }
  }
}
