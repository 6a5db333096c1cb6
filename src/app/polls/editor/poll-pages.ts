import { computed, inject, signal, WritableSignal } from '@angular/core';
import { defer, finalize, Observable, tap } from 'rxjs';

import { whenUnanswered } from '@core/server/or-find';
import { Loading } from '@shell/page/loading/loading';
import { Sending } from '@shell/page/sending';
import { SendingQueue } from '@shell/page/sending-queue';
import { NO_PAGE } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { Poll, PollPage, PollPageItem } from '../poll.model';
import { PollService } from '../polls/poll.service';
import { findItem, PollPageService } from '../polls/poll-page.service';

/** The pages of the poll that is edited. It keeps the poll's `pages` and `empty_pages` in step. */
export class PollPages {
  private readonly _pollPageService = inject(PollPageService);
  private readonly _pollService = inject(PollService);

  private readonly _activePage = signal(NO_PAGE);
  readonly activePage = this._activePage.asReadonly();
  readonly loading = new Loading();
  private readonly _pages = signal<ReadonlyMap<number, PollPage>>(new Map());
  /** The active one, once it is loaded. */
  readonly page = computed(() => this._pages().get(this._activePage()));

  private readonly _removed = signal<readonly number[]>([]);
  /** The server is still deleting the active one. */
  readonly isGoing = computed(() => this._removed().includes(this._activePage()));

  /** Those as the user has sorted them, until the server answers. */
  private readonly _sorted = new Set<PollPage>();
  /** The ids of those of which an order couldn't be saved. */
  private readonly _unsorted = new Set<number>();

  private readonly _adding = new Sending();

  constructor(private readonly _poll: WritableSignal<Poll | null>) {}

  private get _changes(): SendingQueue {
    return this._pollService.pageChanges(this._poll()?.id ?? 0);
  }

  show(id = NO_PAGE): void {
    this._activePage.set(id);
    if (id !== NO_PAGE && !this.page()) {
      this.loading.load(this._load$(id));
    }
  }

  /** Sends what an editor has made of an item. Without an answer, the page behind it shows what has arrived. */
  save$(id: number, request$: Observable<PollPage>): Observable<PollPage> {
    const saved$ = request$.pipe(tap((page) => this._keep(page)));
    return this._changes.inTurn$(saved$.pipe(whenUnanswered(this._load$(id))));
  }

  addPage({ id: poll }: Poll): void {
    const list$ = this._pollService
      .poll$(poll)
      .pipe(tap(({ pages, empty_pages }) => this._changePoll(() => ({ pages, empty_pages }))));
    const added$ = this._pollPageService.pageCreate$({ poll }).pipe(whenUnanswered(list$));
    this._adding.send(added$, {
      done: ({ id }) => {
        this._changePoll(({ pages, empty_pages }) => ({
          pages: [...pages, id],
          empty_pages: [...empty_pages, id],
        }));
        this.show(id);
      },
    });
  }

  removePage(id: number): void {
    const drop = () => {
      this._changePoll(({ pages, empty_pages }) => ({
        pages: pages.filter((other) => other !== id),
        empty_pages: empty_pages.filter((other) => other !== id),
      }));
      if (this._activePage() === id) {
        this.show(this._poll()?.pages.at(-1));
      }
    };
    this._removed.update((ids) => [...ids, id]);
    this._changes.add(
      this._pollPageService.pageDelete$(id).pipe(
        tap(drop),
        finalize(() => this._removed.update((ids) => ids.filter((other) => other !== id))),
      ),
    );
  }

  removeItem(pageId: number, item: PollPageItem): void {
    const drop = () => {
      const page = this._pages().get(pageId);
      if (page) {
        // The reply doesn't know of what was done since.
        const items = page.items.filter((other) => !findItem([item], other));
        this._keep({ ...page, items, is_empty: !items.length });
      }
    };
    this._changes.add(this._pollPageService.pageRemoveItem$(pageId, item).pipe(tap(drop)));
  }

  /** Shown at once. After a failure, the page is loaded anew, once the last order is through. */
  reorder(page: PollPage): void {
    this._keep(page);
    this._sorted.add(page);
    // The page is read when the order is sent: until then, the user may have removed an item.
    const order$ = defer(() =>
      this._pollPageService.pageUpdateOrderValues$(this._pages().get(page.id) ?? page),
    );
    const end = () => {
      this._sorted.delete(page);
      const isLast = ![...this._sorted].some(({ id }) => id === page.id);
      if (isLast && this._unsorted.delete(page.id)) {
        this._forget(page.id);
      }
    };
    this._changes.add(
      order$.pipe(tap({ error: () => this._unsorted.add(page.id) }), finalize(end)),
    );
  }

  private _load$(id: number): Observable<PollPage> {
    return this._pollPageService.page$(id).pipe(tap((page) => this._keep(page)));
  }

  /** Takes a page as the server has sent it, whichever is active by now. */
  private _keep(page: PollPage): void {
    this._pages.update((pages) => new Map(pages).set(page.id, page));
    this._changePoll(({ pages, empty_pages }) => {
      const others = empty_pages.filter((id) => id !== page.id);
      const isEmpty = page.is_empty && pages.includes(page.id);
      return { empty_pages: isEmpty ? [...others, page.id] : others };
    });
  }

  /** Drops a page whose new order couldn't be saved. If it is shown, it is loaded anew. */
  private _forget(id: number): void {
    this._pages.update((pages) => new Map([...pages].filter(([other]) => other !== id)));
    this.show(this._activePage());
  }

  private _changePoll(change: (poll: Poll) => Partial<Poll>): void {
    this._poll.update((poll) => poll && { ...poll, ...change(poll) });
  }
}
