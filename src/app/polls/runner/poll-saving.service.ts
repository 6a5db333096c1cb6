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
import { whenUnanswered } from '@core/server/or-find';
import { stillToSend } from '@core/server/still-to-send';
import { isUnanswered } from '@core/server/unanswered';
import { PollPage, PollPageItem } from '../poll.model';
import { findItem, getAnswerMediaFormdata, PollPageService } from '../polls/poll-page.service';

/** Saves answers. Their screen may be gone by the reply, so it holds what the server hasn't got. */
@Service()
export class PollSavingService {
  private readonly _pollPageService = inject(PollPageService);

  /** All by the id of the page. */
  private readonly _running = new Map<number, Observable<unknown>>();
  private readonly _unsaved = new Map<number, PollPage>();
  /** As they went out with files of which nobody knows whether they have arrived. */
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
    const unsaved = this._unsaved.get(page.id);
    return unsaved ? withAnswers(page, unsaved, this._doubtful.get(page.id)) : page;
  }

  /** The answers whose saving has failed, less the photos that have arrived all the same. */
  unsaved(id: number): PollPage | undefined {
    return this._unsaved.get(id);
  }

  /** Keeps changed answers until they are saved. */
  hold(page: PollPage): void {
    this._unsaved.set(page.id, page);
  }

  /** The answers first, then their files. Says whether there were any. */
  save$(page: PollPage, uploadBegins?: () => void): Observable<boolean> {
    const rest$ = defer(() => (this._doubtful.has(page.id) ? this._rest$(page) : of(page)));
    const save$ = rest$.pipe(
      switchMap((rest) =>
        this._pollPageService
          .pageAnswer$(rest)
          .pipe(switchMap(() => this._upload$(rest, uploadBegins))),
      ),
      tap(() => {
        this._unsaved.delete(page.id);
        this._doubtful.delete(page.id);
      }),
      map(() => !!getAnswerMediaFormdata(page)),
      finalize(() => this._running.delete(page.id)),
      // `page$` may subscribe just when the save ends, which must not send the answers again.
      share({ resetOnComplete: false, resetOnError: false }),
    );
    return defer(() => {
      this._running.set(page.id, save$);
      return save$;
    });
  }

  private _upload$(page: PollPage, uploadBegins?: () => void): Observable<unknown> {
    const media = getAnswerMediaFormdata(page);
    if (!media) {
      return of(null);
    }
    uploadBegins?.();
    return this._pollPageService
      .pageAnswerAddMedia$(page.id, media)
      .pipe(
        tap({ error: (error) => isUnanswered(error) && this._doubtful.set(page.id, page) }),
        whenUnanswered(this._rest$(page)),
      );
  }

  /** Looks which photos have arrived without an answer, and gives the page without them as new ones. */
  private _rest$(page: PollPage): Observable<PollPage> {
    return this._pollPageService.page$(page.id).pipe(
      map((stored) => withAnswers(stored, page, this._doubtful.get(page.id))),
      tap((rest) => {
        this.hold(rest);
        this._doubtful.delete(page.id);
      }),
    );
  }
}

/** The page as the server has it, with the answers that are shown of it; `sent` is what is in doubt. */
function withAnswers(stored: PollPage, shown: PollPage, sent?: PollPage): PollPage {
  const items = stored.items.map((entry): PollPageItem => {
    const held = findItem(shown.items, entry);
    if (entry.type === 'question' && held?.type === 'question' && held.item.answer) {
      const images = entry.item.answer?.images ?? null;
      const former = sent && findItem(sent.items, entry);
      const was = former?.type === 'question' ? former.item.answer : null;
      const new_images = stillToSend(
        held.item.answer.new_images,
        was?.new_images,
        was?.images,
        images,
      );
      const answer = { ...held.item.answer, images, new_images };
      return { ...entry, item: { ...entry.item, answer } };
    }
    return entry.type === 'multiple_choice' && held?.type === 'multiple_choice'
      ? { ...entry, item: { ...entry.item, answer: held.item.answer } }
      : entry;
  });
  return { ...stored, items };
}
