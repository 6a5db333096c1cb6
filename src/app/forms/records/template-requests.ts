/*
 * Builds the requests for templates, their pages, content items and process groups, and keeps the
 * cached templates in step with the replies. A reply that is a whole template goes through
 * `_keep$` into the cache, while a change of pages or groups patches just that part of the held
 * template. Changes to the content of a page leave the cache alone and hand their reply to the
 * caller. Several writes also carry a fresh look at the server, for the case that their own reply
 * doesn't settle the outcome.
 */
import {
  filter,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  OperatorFunction,
  pipe,
  tap,
} from 'rxjs';

import { acceptGone } from '@core/server/accept-gone';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { orFind, orGone, whenUnanswered } from '@core/server/or-find';
import { FormContentDraft, FormContentItem, FormFieldValues } from '@form-fields/form-field.model';
import { withPlainLimits } from '@form-fields/typed/read-number';
import {
  FormItemOrder,
  FormPage,
  FormSettings,
  FormTemplate,
  ProcessGroup,
  ProcessGroupBody,
} from '../forms.model';
import { completeForm, completeGroup, completePage } from './complete-records';
import { FillRequests } from './fill-requests';
import { FormCache } from './form-cache';
import { INFO_LISTS, pendingForm, withoutPending } from './pending-files';

type FormId = Pick<FormTemplate, 'id'>;

/**
 * The part of `FormsService` that asks about templates. What a request changes of a template, its
 * list of pages and its groups included, is on the stream of `form$` before the caller hears of it.
 */
export abstract class TemplateRequests extends FillRequests {
  protected readonly _cache = new FormCache();

  /** Null until the template is there, and after it was deleted. Fails when it can't be loaded. */
  form$(id: number): Observable<FormTemplate | null> {
    return this._cache.follow$(id, this._look$(id));
  }

  /** The same for an editor, who sees soon what has changed since the template was loaded. */
  formToEdit$(id: number): Observable<FormTemplate | null> {
    // The refresh is started by the call itself, not by a subscription to the returned stream.
    this._cache.refresh(id, this._look$(id));
    return this.form$(id);
  }

  formCreate$(settings: FormSettings): Observable<FormTemplate> {
    // Before the reply there is no id by which to look for the new template, so no lookup is
    // passed along.
    return this._keep$(this._apiService.post$('/forms/', settings));
  }

  /** The settings as they are now, past the cache. */
  formCreateData$(form: number): Observable<FormId & FormSettings> {
    return this._apiService.get$(`/forms/${form}`, { create_data: '1' });
  }

  formUpdate$({ id }: FormId, settings: FormSettings): Observable<FormTemplate> {
    return this._keep$(this._apiService.put$(`/forms/${id}`, settings));
  }

  formDelete$({ id }: FormId): Observable<unknown> {
    // The `tap` stands after `orGone`, so the template also leaves the cache when the look, and
    // not the reply, confirms the deletion.
    return this._apiService.delete$(`/forms/${id}`).pipe(
      orGone(this._look$(id)),
      tap(() => this._cache.remove(id)),
    );
  }

  formFillsDelete$({ id }: FormId): Observable<FormTemplate> {
    return this._keep$(this._apiService.post$(`/forms/${id}/fills_delete/`, {}));
  }

  /** The body of a refusal lists its codes in `errors`. */
  formPublish$({ id }: FormId): Observable<FormTemplate> {
    return this._publish$(id, 'publish');
  }

  formUnpublish$({ id }: FormId): Observable<FormTemplate> {
    return this._publish$(id, 'unpublish');
  }

  formDuplicate$({ id }: FormId): Observable<FormTemplate> {
    // The copy isn't put into the cache and doesn't pass `completeForm`; the caller gets the
    // record as it was sent.
    return this._apiService
      .post$(`/forms/${id}/duplicate/`, {})
      .pipe(expectReply(isRecord<FormTemplate>));
  }

  formExportCSV$(
    { id }: FormId,
    start_date: string,
    end_date: string,
  ): Observable<{ readonly url: string }> {
    return this._apiService.get$(`/forms/${id}/export_token_data/`, { start_date, end_date });
  }

  formPage$(form: number, page: number): Observable<FormPage> {
    return this._apiService.get$(pagePath(form, page)).pipe(readPage);
  }

  formPageCreate$(form: number): Observable<FormPage> {
    // The patch reads the held pages when the reply is there, so pages added meanwhile aren't
    // lost: [4, 9] and a new page 12 give [4, 9, 12].
    return this._apiService.post$(`/forms/${form}/pages/`, {}).pipe(
      this._showing(form),
      readPage,
      tap(({ id }) => this._cache.patch(form, ({ pages }) => ({ pages: [...pages, id] }))),
    );
  }

  formPageRemove$(form: number, page: number): Observable<unknown> {
    // Filtering makes this harmless to repeat: [4, 9] without 9 gives [4], and a second run
    // changes nothing more.
    const change = ({ pages }: FormTemplate) => ({ pages: pages.filter((id) => id !== page) });
    return this._apiService.delete$(pagePath(form, page)).pipe(
      orGone(this.formPage$(form, page)),
      tap(() => this._cache.patch(form, change)),
    );
  }

  formPageContentCreate$(
    form: number,
    page: number,
    item: FormContentDraft,
  ): Observable<{ readonly item: FormContentItem; readonly page: FormPage }> {
    // Just these fields of the draft are sent; an edit, in contrast, sends the whole item.
    const { label, is_required, content_type } = item;
    const content_values = settingsOf(item);
    const body = { label, is_required, content_type, content_values };
    return this._apiService
      .post$(`${pagePath(form, page)}/content_create`, body)
      .pipe(expectReply(isStoredItem));
  }

  formPageContentEdit$(form: number, page: number, item: FormContentItem): Observable<FormPage> {
    const body = { ...item, content_values: settingsOf(item) };
    return this._apiService.put$(`${pagePath(form, page)}/content_edit`, body).pipe(readPage);
  }

  /** Sends the files that were picked for an info block, and the ids of those that are to go. */
  formPageContentItemManageFileValues$(
    form: number,
    page: number,
    { id, content_type, content_values }: FormContentItem,
  ): Observable<{ readonly page: FormPage }> {
    // Meant to follow the JSON request, which sends these lists empty. For an info block with one
    // new image, attachment 5 to remove and id 8, the parts are `images_new`, `attachments_remove`
    // = "5" and `id` = "8". Other content types send no body.
    return this._apiService
      .post$(
        `${pagePath(form, page)}/content_manage_component_file_values`,
        content_type === 'forminfo' ? pendingForm(content_values, INFO_LISTS, 'id', id) : null,
        this._apiService.multipartHeaders(),
      )
      .pipe(expectReply(holdsPage));
  }

  formPageContentRemove$(form: number, page: number, id: number): Observable<unknown> {
    // Emits the page once the item is missing from it, which proves the removal; while the item is
    // still there, it completes without a value.
    const rest$ = this.formPage$(form, page).pipe(
      filter(({ items }) => !items.some((item) => item.id === id)),
    );
    return this._apiService
      .post$(`${pagePath(form, page)}/content_remove`, { id })
      .pipe(acceptGone(), orFind<unknown>(rest$));
  }

  formPageOrderUpdate$(
    form: number,
    page: number,
    order: readonly FormItemOrder[] = [],
  ): Observable<FormPage> {
    return this._apiService
      .post$(`${pagePath(form, page)}/content_items_order_update`, order)
      .pipe(readPage);
  }

  /** The body of a refusal lists the codes of each field. */
  formAddProcessGroup$(form: number, group: ProcessGroupBody): Observable<ProcessGroup> {
    return this._keepGroup$(form, this._apiService.post$(`/forms/${form}/process_groups`, group));
  }

  formEditProcessGroup$(
    form: number,
    id: number,
    group: ProcessGroupBody,
  ): Observable<ProcessGroup> {
    const path = `/forms/${form}/process_groups/${id}`;
    return this._keepGroup$(form, this._apiService.put$(path, group));
  }

  formRemoveProcessGroup$(form: number, id: number): Observable<unknown> {
    // `acceptGone` comes before the patch, so that a group accepted as gone is taken out of the
    // held template as well.
    return this._apiService.delete$(`/forms/${form}/process_groups/${id}`).pipe(
      acceptGone(),
      this._showing(form),
      tap(() => this._cache.patch(form, (held) => withoutGroup(held, id))),
    );
  }

  /** The template as the server has it, past the cache. */
  private _look$(form: number): Observable<FormTemplate> {
    // Each look is checked and completed like the reply of a write, so either can go into the
    // cache.
    return this._apiService
      .get$(`/forms/${form}`)
      .pipe(expectReply(isRecord<FormTemplate>), map(completeForm));
  }

  private _publish$(form: number, action: 'publish' | 'unpublish'): Observable<FormTemplate> {
    const isPublished = action === 'publish';
    // Gives the template when it is already in the wanted state, otherwise null. After
    // `unpublish`, a template that still has `is_published` true gives null, so it doesn't pass
    // for a success.
    const done$ = this._look$(form).pipe(
      map((now) => (now.is_published === isPublished ? now : null)),
    );
    return this._keep$(this._apiService.post$(`/forms/${form}/${action}/`, {}), done$);
  }

  private _keep$(
    request$: Observable<unknown>,
    done$: Observable<FormTemplate | null> = of(null),
  ): Observable<FormTemplate> {
    // The order matters: a template from `done$` was completed by `_look$` and so joins after
    // `completeForm`, and the cache comes last to receive it from either source.
    return request$.pipe(
      expectReply(isRecord<FormTemplate>),
      map(completeForm),
      orFind(done$),
      tap((form) => this._cache.keep(form)),
    );
  }

  private _keepGroup$(form: number, request$: Observable<unknown>): Observable<ProcessGroup> {
    // `_showing` sits directly on the request, ahead of the check of the reply. The patch works on
    // the template held at the time of the reply, not at the time of the call.
    return request$.pipe(
      this._showing(form),
      readGroup,
      tap((group) => this._cache.patch(form, (held) => withGroup(held, group))),
    );
  }

  /** Without an answer, the author sees in the template whether the change has arrived. */
  private _showing<T>(form: number): MonoTypeOperatorFunction<T> {
    // A single group or page can't tell what became of the template, so the look fetches all of it
    // and passes it to the cache.
    return whenUnanswered(this._look$(form).pipe(tap((now) => this._cache.keep(now))));
  }
}

/**
 * Stands below the class that uses it. That works because the methods read it when they are
 * called, after the module has been evaluated; a static field of the class could not.
 */
const readPage: OperatorFunction<unknown, FormPage> = pipe(
  expectReply(isRecord<FormPage>),
  map(completePage),
);

const readGroup: OperatorFunction<unknown, ProcessGroup> = pipe(
  expectReply(isRecord<ProcessGroup>),
  map(completeGroup),
);

/**
 * The optional chaining lets a null reply fail the check instead of throwing.
 */
function holdsPage(reply: unknown): reply is { readonly page: FormPage } {
  return isRecord((reply as { page?: unknown } | null)?.page);
}

/**
 * The page is checked first, so `item` isn't read from a null reply.
 */
function isStoredItem(
  reply: unknown,
): reply is { readonly item: FormContentItem; readonly page: FormPage } {
  return holdsPage(reply) && isRecord((reply as { item?: unknown }).item);
}

/**
 * The pending lists are emptied in a copy. The item of the caller must keep its files, as
 * `formPageContentItemManageFileValues$` reads them from there afterwards.
 */
function settingsOf({ content_values }: FormContentDraft): FormFieldValues | null {
  return withoutPending(withPlainLimits(content_values), INFO_LISTS);
}

function pagePath(form: number, page: number): string {
  return `/forms/${form}/pages/${page}`;
}

/**
 * The receive group has a field of its own and never enters the list. Others are matched by id:
 * with groups 3 and 5 held, an edited 5 replaces the one at index 1, while 8 isn't found and goes
 * to the end. `with` copies the array, so the held one stays unchanged.
 */
function withGroup({ process_groups }: FormTemplate, group: ProcessGroup): Partial<FormTemplate> {
  if (group.group_type === 'receive') {
    return { process_receive_group: group };
  }
  const index = process_groups.findIndex(({ id }) => id === group.id);
  return {
    process_groups: index < 0 ? [...process_groups, group] : process_groups.with(index, group),
  };
}

/**
 * Without a receive group the comparison is with undefined and fails, so the list is filtered. An
 * id that is in neither place leaves the same groups.
 */
function withoutGroup(form: FormTemplate, id: number): Partial<FormTemplate> {
  return form.process_receive_group?.id === id
    ? { process_receive_group: null }
    : { process_groups: form.process_groups.filter((group) => group.id !== id) };
}
