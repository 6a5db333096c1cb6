import { inject, signal } from '@angular/core';
import { concatMap, finalize, map, Observable, of, tap } from 'rxjs';

import { whenUnanswered } from '@core/server/or-find';
import { FormContentDraft, FormContentItem } from '@form-fields/form-field.model';
import { SendingQueue } from '@shell/page/sending-queue';
import { FormPage } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { completePage } from '../../records/complete-records';

const ORDER_STEP = 10;

/** The pages of the template under edit that were loaded so far, and the changes to their items. */
export class EditedPages {
  private readonly _formsService = inject(FormsService);

  /** As the server has them. */
  private readonly _stored = signal<ReadonlyMap<number, FormPage>>(new Map());
  private readonly _removedIds = new Set<number>();
  /** Pages as the author has just sorted them, shown until the server answers; the newest last. */
  private readonly _dropped = signal<readonly FormPage[]>([]);
  /** In their order, because each reply holds the whole page as it was then. */
  private readonly _changes = new SendingQueue();

  constructor(private readonly _formId: () => number) {}

  get(id: number): FormPage | undefined {
    return this._dropped().findLast((page) => page.id === id) ?? this._stored().get(id);
  }

  store(page: FormPage): void {
    this._stored.update((pages) => new Map(pages).set(page.id, completePage(page)));
  }

  dropItem(pageId: number, itemId: number): void {
    this._removedIds.add(itemId);
    const page = this._stored().get(pageId);
    if (page) {
      this.store({ ...page, items: page.items.filter(({ id }) => id !== itemId) });
    }
  }

  load$(id: number): Observable<unknown> {
    return this._formsService.formPage$(this._formId(), id).pipe(tap((page) => this.store(page)));
  }

  /** Shows the new order at once, and the server's again when that doesn't take it. */
  reorder(page: FormPage): void {
    const order = page.items.flatMap(({ id }, index) =>
      id ? { item: id, order_value: ORDER_STEP * index } : [],
    );
    this._dropped.update((pages) => [...pages, page]);
    this._changes.add(
      this._formsService.formPageOrderUpdate$(this._formId(), page.id, order).pipe(
        tap(({ items }) => this.store({ ...page, items })),
        whenUnanswered(this._loadOrder$(page.id)),
        finalize(() => this._dropped.update((pages) => pages.filter((other) => other !== page))),
      ),
    );
  }

  /** What the user has removed meanwhile doesn't come back. */
  private _loadOrder$(id: number): Observable<unknown> {
    return this._formsService.formPage$(this._formId(), id).pipe(
      tap((page) => {
        const items = page.items.filter((item) => !this._removedIds.has(item.id));
        this.store({ ...page, items });
      }),
    );
  }

  /**
   * Creates the item or changes it; the files of an info block follow in a second request. `stored`
   * hears the id in between, so that another try after a failure of the files makes no second block.
   */
  save$(
    pageId: number,
    draft: FormContentDraft,
    stored: (id: number) => void,
  ): Observable<unknown> {
    const saved$ = this._write$(pageId, draft).pipe(
      concatMap(({ id, page }) => {
        this.store(page);
        stored(id);
        return draft.content_type === 'forminfo'
          ? this._sendFiles$(pageId, { ...draft, id })
          : of(page);
      }),
    );
    // The page behind the panel shows whether it has arrived.
    return this._changes.inTurn$(saved$.pipe(whenUnanswered(this.load$(pageId))));
  }

  private _sendFiles$(pageId: number, item: FormContentItem): Observable<unknown> {
    return this._formsService
      .formPageContentItemManageFileValues$(this._formId(), pageId, item)
      .pipe(tap(({ page }) => this.store(page)));
  }

  private _write$(
    pageId: number,
    { id, ...draft }: FormContentDraft,
  ): Observable<{ readonly id: number; readonly page: FormPage }> {
    return id
      ? this._formsService
          .formPageContentEdit$(this._formId(), pageId, { ...draft, id })
          .pipe(map((page) => ({ id, page })))
      : this._formsService
          .formPageContentCreate$(this._formId(), pageId, draft)
          .pipe(map(({ item, page }) => ({ id: item.id, page })));
  }
}
