/*
 * Turns timeline ids into one text of names, looked up in the store at each run.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TimelineStateService } from './timeline-state.service';

/** The names of the timelines that the store holds; it follows the store. */
@Pipe({ name: 'timelineNames', pure: false })
export class TimelineNamesPipe implements PipeTransform {
  private readonly _store = inject(TimelineStateService).store;
  private readonly _translatePipe = inject(TranslatePipe);

  transform(ids: readonly number[] | null | undefined, separator = ' | '): string {
    // Ids that the store lacks are dropped: `[3, 99]` with only 3 known gives one name without a
    // separator. Null gives an empty text.
    return (ids ?? [])
      .flatMap((id) => this._store.timelineById(id) ?? [])
      .map(({ id, name }) => (id < 0 ? this._translatePipe.transform(name, 'timeline') : name))
      .join(separator);
  }
}
