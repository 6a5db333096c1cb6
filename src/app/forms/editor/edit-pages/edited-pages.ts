import { inject, signal } from '@angular/core';
import { concatMap, finalize, map, Observable, of, tap } from 'rxjs';

import { orFind } from '@core/server/or-find';
import { FormContentDraft, FormContentItem } from '@form-fields/form-field.model';
import { SendingQueue } from '@shell/page/sending-queue';
import { FormPage } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { ChangeOnce } from '../../templates/change-once';
import { completePage } from '../../templates/complete-records';
import { findNew } from '../../templates/find-new';
import {
  doubtWithout,
  hasOtherFiles,
  INFO_LISTS,
  withoutArrived,
} from '../../templates/pending-files';

const ORDER_STEP = 10;

/** The pages of the template under edit that were loaded so far, and the changes to their items. */
export class EditedPages {
  private readonly _formsService = inject(FormsService);

  /** As the server has them. */
  private readonly _stored = signal<ReadonlyMap<number, FormPage>>(new Map());
  /** Shown in their place while an order is on its way, the newest last. */
  private readonly _dropped = signal<readonly FormPage[]>([]);
  private readonly _orders = new SendingQueue();
  private readonly _creation = new ChangeOnce();

  constructor(private readonly _formId: () => number) {}

  get(id: number): FormPage | undefined {
    return this._dropped().findLast((page) => page.id === id) ?? this._stored().get(id);
  }

  store(page: FormPage): void {
    this._stored.update((pages) => new Map(pages).set(page.id, completePage(page)));
  }

  load$(id: number): Observable<unknown> {
    return this._formsService.formPage$(this._formId(), id).pipe(tap((page) => this.store(page)));
  }

  /** Shows the new order at once, and the former one again when the server doesn't take it. */
  reorder(page: FormPage): void {
    const order = page.items.flatMap(({ id }, index) =>
      id ? { item: id, order_value: ORDER_STEP * index } : [],
    );
    this._dropped.update((pages) => [...pages, page]);
    this._orders.add(
      this._formsService.formPageOrderUpdate$(this._formId(), page.id, order).pipe(
        tap(({ items }) => this.store({ ...page, items })),
        finalize(() => this._dropped.update((pages) => pages.filter((other) => other !== page))),
      ),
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
    return this._write$(pageId, draft).pipe(
      concatMap(({ id, page }) => {
        this.store(page);
        stored(id);
        return draft.content_type === 'forminfo'
          ? this._sendFiles$(page, { ...draft, id })
          : of(page);
      }),
    );
  }

  /** Without a reply, the page is looked up, and says whether they arrived. */
  private _sendFiles$(page: FormPage, item: FormContentItem): Observable<unknown> {
    const storedIn = ({ items }: FormPage) =>
      items.find(({ id }) => id === item.id)?.content_values ?? null;
    const content_values = withoutArrived(item.content_values, storedIn(page), INFO_LISTS);
    const arrived$ = this._formsService
      .formPage$(this._formId(), page.id)
      .pipe(map((now) => (hasOtherFiles(content_values, storedIn(now)) ? { page: now } : null)));
    return this._formsService
      .formPageContentItemManageFileValues$(this._formId(), page.id, { ...item, content_values })
      .pipe(
        orFind(doubtWithout(arrived$, content_values, INFO_LISTS)),
        tap((reply) => this.store(reply.page)),
      );
  }

  private _write$(
    pageId: number,
    draft: FormContentDraft,
  ): Observable<{ id: number; page: FormPage }> {
    const known = this._stored().get(pageId)?.items;
    const added$ = this._formsService.formPage$(this._formId(), pageId).pipe(
      map((page) => {
        const isSameKind = (item: FormContentItem) => item.content_type === draft.content_type;
        const item = findNew(page.items.filter(isSameKind), known);
        return item && { id: item.id, page };
      }),
    );
    const update$ = ({ id }: { readonly id: number }) =>
      this._formsService
        .formPageContentEdit$(this._formId(), pageId, { ...draft, id })
        .pipe(map((page) => ({ id, page })));
    return draft.id
      ? update$({ id: draft.id })
      : this._creation.send$(pageId, {
          request$: this._formsService
            .formPageContentCreate$(this._formId(), pageId, draft)
            .pipe(map(({ item, page }) => ({ id: item.id, page }))),
          found$: added$,
          update$,
        });
  }
}
