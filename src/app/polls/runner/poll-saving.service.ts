import { inject, Service } from '@angular/core';
import {
  catchError,
  concat,
  defer,
  EMPTY,
  filter,
  finalize,
  ignoreElements,
  map,
  Observable,
  of,
  share,
  switchMap,
  tap,
} from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { orFind } from '@core/server/or-find';
import { PollPage, PollPageItem } from '../poll.model';
import { getAnswerMediaFormdata, PollPageService } from '../polls/poll-page.service';
import { withoutArrived } from './arrived-files';

/** Saves answers. Their screen may be gone by the reply, so it holds what the server hasn't got. */
@Service()
export class PollSavingService {
  private readonly _pollPageService = inject(PollPageService);

  /** All by the id of the page. */
  private readonly _running = new Map<number, Observable<unknown>>();
  private readonly _unsaved = new Map<number, PollPage>();
  /** As they were when their files were sent and no reply came. */
  private readonly _doubtful = new Map<number, PollPage>();

  constructor() {
    inject(AuthService).logout$.subscribe(() => {
      this._unsaved.clear();
      this._doubtful.clear();
    });
  }

  /** Waits for a save of the page that is under way; else it would bring the former answers. */
  page$(id: number): Observable<PollPage> {
    const saved$ = defer(() => this._running.get(id) ?? EMPTY).pipe(
      ignoreElements(),
      // Whoever saves tells the failure.
      catchError(() => EMPTY),
    );
    return concat(saved$, this._pollPageService.page$(id));
  }

  /** The page with the answers whose saving has failed; itself when there are none. */
  withUnsaved(page: PollPage): PollPage {
    const unsaved = this._unsaved.get(page.id)?.items;
    const restore = (entry: PollPageItem) => {
      const held = unsaved?.find(({ type, id }) => type === entry.type && id === entry.id);
      return held && held.type !== 'information'
        ? ({ ...entry, item: { ...entry.item, answer: held.item.answer } } as PollPageItem)
        : entry;
    };
    return unsaved ? { ...page, items: page.items.map(restore) } : page;
  }

  /** Keeps changed answers until they are saved. */
  hold(page: PollPage): void {
    this._unsaved.set(page.id, page);
  }

  /** The answers first, then their files. Says whether there were any. */
  save$(page: PollPage, uploadBegins?: () => void): Observable<boolean> {
    const save$ = this._settle$(page).pipe(
      switchMap((settled) =>
        this._pollPageService
          .pageAnswer$(settled)
          .pipe(switchMap(() => this._upload$(settled, uploadBegins))),
      ),
      tap(() => this._unsaved.delete(page.id)),
      map(() => !!getAnswerMediaFormdata(page)),
      finalize(() => this._running.delete(page.id)),
      // Who joins at its very end must not send it again.
      share({ resetOnComplete: false, resetOnError: false }),
    );
    return defer(() => {
      this._running.set(page.id, save$);
      return save$;
    });
  }

  private _upload$(page: PollPage, begins?: () => void): Observable<unknown> {
    const media = getAnswerMediaFormdata(page);
    if (!media) {
      return of(null);
    }
    begins?.();
    this._doubtful.set(page.id, page);
    const settled$ = defer(() => this._settle$(page));
    return this._pollPageService.pageAnswerAddMedia$(page.id, media).pipe(
      orFind<unknown>(settled$.pipe(filter((settled) => !getAnswerMediaFormdata(settled)))),
      tap(() => this._doubtful.delete(page.id)),
    );
  }

  /** Leaves out the files that have arrived without a reply, or all would see them twice. */
  private _settle$(page: PollPage): Observable<PollPage> {
    const sent = this._doubtful.get(page.id);
    return sent
      ? this._pollPageService.page$(page.id).pipe(
          map((stored) => withoutArrived(page, sent, stored)),
          tap(() => this._doubtful.delete(page.id)),
        )
      : of(page);
  }
}
