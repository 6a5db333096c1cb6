import { inject, Service } from '@angular/core';
import {
  catchError,
  concat,
  defer,
  EMPTY,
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
import { PollPage, PollPageItem } from '../poll.model';
import { findItem, getAnswerMediaFormdata, PollPageService } from '../polls/poll-page.service';

/** Saves answers. Their screen may be gone by the reply, so it holds what the server hasn't got. */
@Service()
export class PollSavingService {
  private readonly _pollPageService = inject(PollPageService);

  /** All by the id of the page. */
  private readonly _running = new Map<number, Observable<unknown>>();
  private readonly _unsaved = new Map<number, PollPage>();

  constructor() {
    inject(AuthService).logout$.subscribe(() => this._unsaved.clear());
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
    const unsaved = this._unsaved.get(page.id);
    return unsaved ? withAnswers(page, unsaved) : page;
  }

  /** Keeps changed answers until they are saved. */
  hold(page: PollPage): void {
    this._unsaved.set(page.id, page);
  }

  /** The answers first, then their files. Says whether there were any. */
  save$(page: PollPage, uploadBegins?: () => void): Observable<boolean> {
    const media = getAnswerMediaFormdata(page);
    const save$ = this._pollPageService.pageAnswer$(page).pipe(
      tap(() => media && uploadBegins?.()),
      switchMap(() =>
        media ? this._pollPageService.pageAnswerAddMedia$(page.id, media) : of(null),
      ),
      tap(() => this._unsaved.delete(page.id)),
      map(() => !!media),
      finalize(() => this._running.delete(page.id)),
      // `page$` may subscribe just when the save ends, which must not send the answers again.
      share({ resetOnComplete: false, resetOnError: false }),
    );
    return defer(() => {
      this._running.set(page.id, save$);
      return save$;
    });
  }
}

/** The page as the server has it, with the answers that are shown of it, and what has arrived of their photos. */
export function withAnswers(stored: PollPage, shown: PollPage): PollPage {
  const items = stored.items.map((entry): PollPageItem => {
    const held = findItem(shown.items, entry);
    if (entry.type === 'question' && held?.type === 'question' && held.item.answer) {
      const images = entry.item.answer?.images ?? null;
      return { ...entry, item: { ...entry.item, answer: { ...held.item.answer, images } } };
    }
    return entry.type === 'multiple_choice' && held?.type === 'multiple_choice'
      ? { ...entry, item: { ...entry.item, answer: held.item.answer } }
      : entry;
  });
  return { ...stored, items };
}
