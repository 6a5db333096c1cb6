import { HttpErrorResponse } from '@angular/common/http';
import { computed, inject, signal, WritableSignal } from '@angular/core';
import { concatMap, defer, Observable, tap } from 'rxjs';

import { whenUnanswered } from '@core/server/or-find';
import { isUnanswered } from '@core/server/unanswered';
import { answerOf, withAnswer, withStoredFiles } from '@form-fields/answers';
import { FormContentItem, FormFieldAnswer, FormItemError } from '@form-fields/form-field.model';
import { Loading } from '@shell/page/loading/loading';
import { ScrollService } from '@shell/touch/scroll.service';
import { NO_PAGE } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { FormAnswer, FormFill, FormPage } from '../../forms.model';
import { FormsService } from '../../forms.service';

/** The page of a fill that is shown, with the answers that the user has given on it. */
export class FillPages {
  private readonly _formsService = inject(FormsService);
  private readonly _scrollService = inject(ScrollService);

  private readonly _activePageId = signal(NO_PAGE);
  /** `NO_PAGE` stands for the process. */
  readonly activePageId = this._activePageId.asReadonly();
  readonly loading = new Loading();
  /** The fields replace it at every input. Null for the process, and while a page is loaded. */
  readonly page = signal<FormPage | null>(null);
  private readonly _errors = signal<readonly FormItemError[]>([]);
  /** Why the last save was refused. */
  readonly errors = this._errors.asReadonly();

  private readonly _storedPage = signal<FormPage | null>(null);
  readonly hasChanges = computed(() => this.page() !== this._storedPage());

  /** The pages as the template has them, without answers. */
  private readonly _blanks = new Map<number, FormPage>();
  /** Uploads as they went out, of which nobody knows whether their files have arrived. */
  private readonly _doubtful = new Map<number, FormContentItem>();

  constructor(private readonly _fill: WritableSignal<FormFill>) {}

  show(pageId: number): void {
    if (pageId === this._activePageId()) {
      return;
    }
    this._activePageId.set(pageId);
    this._scrollService.scrollTop();
    const blank = this._blanks.get(pageId);
    this._open(blank ?? null);
    if (pageId !== NO_PAGE && !blank) {
      this.loading.load(this._load$(pageId));
    }
  }

  /** Sends the answers, then the files of each upload field in turn; the first failure ends it. */
  save$(page: FormPage): Observable<unknown> {
    const { form, id } = this._fill();
    const fields = page.items.filter(({ content_type }) => content_type !== 'forminfo');
    const answers$ = defer(() => {
      this._errors.set([]);
      return this._formsService.formFillAnswerBulk$(form, id, fields.map(entryOf));
    }).pipe(
      tap({
        next: (fill) => this._fill.set(fill),
        error: ({ status, error }: HttpErrorResponse) =>
          this._errors.set(
            status === 400 && Array.isArray(error) ? (error as FormItemError[]) : [],
          ),
      }),
    );
    const uploads = fields.filter(({ content_type }) => content_type === 'formupload');
    return uploads
      .reduce<Observable<unknown>>(
        (before$, item) => before$.pipe(concatMap(() => this._saveFiles$(item))),
        answers$,
      )
      .pipe(tap(() => this._storedPage.set(this.page())));
  }

  /** The page with the answers of these items as the server has them. */
  withStored(page: FormPage, itemIds: readonly number[]): FormPage {
    const restore = (item: FormContentItem) =>
      itemIds.includes(item.id) ? this._withStored(item) : item;
    return { ...page, items: page.items.map(restore) };
  }

  private _load$(pageId: number): Observable<unknown> {
    return this._formsService.formPage$(this._fill().form, pageId).pipe(
      tap((blank) => {
        this._blanks.set(pageId, blank);
        if (pageId === this._activePageId()) {
          this._open(blank);
        }
      }),
    );
  }

  private _open(blank: FormPage | null): void {
    const page = blank && { ...blank, items: blank.items.map((item) => this._withStored(item)) };
    this.page.set(page);
    this._storedPage.set(page);
  }

  /** The field then shows what the server has, so that another try doesn't send its files again. */
  private _saveFiles$(picked: FormContentItem): Observable<unknown> {
    return defer(() => {
      const sent = this._doubtful.get(picked.id);
      // The reply to the answers has brought what is stored by now.
      const item = withStoredFiles(picked, this._storedAnswer(picked), sent);
      if (sent) {
        this._renew(item);
      }
      this._doubtful.delete(item.id);
      return this._formsService
        .formFillAnswerFileValues$(this._fill(), entryOf(item))
        .pipe(
          tap({ error: (error) => isUnanswered(error) && this._doubtful.set(item.id, item) }),
          whenUnanswered(this._arrived$(item)),
        );
    }).pipe(
      tap((fill) => {
        this._fill.set(fill);
        this._renew(this._withStored(picked));
      }),
    );
  }

  /** The field then shows as stored which of its files have arrived without an answer. */
  private _arrived$(item: FormContentItem): Observable<unknown> {
    const { form, id } = this._fill();
    return this._formsService.formFill$(form, id).pipe(
      tap(({ fill: { answers } }) => {
        this._fill.update((fill) => ({ ...fill, answers }));
        this._renew(withStoredFiles(item, this._storedAnswer(item), item));
        this._doubtful.delete(item.id);
      }),
    );
  }

  private _renew(item: FormContentItem): void {
    const items = (page: FormPage) =>
      page.items.map((other) => (other.id === item.id ? item : other));
    this.page.update((page) => page && { ...page, items: items(page) });
  }

  private _withStored(item: FormContentItem): FormContentItem {
    return withAnswer(item, this._storedAnswer(item));
  }

  private _storedAnswer({ id }: FormContentItem): FormFieldAnswer | null {
    return this._fill().answers.find(({ item }) => item === id)?.answer_values ?? null;
  }
}

function entryOf(item: FormContentItem): FormAnswer {
  return { item: item.id, answer_values: answerOf(item) };
}
