/*
 * Turns each operation on templates, pages, content items and process groups into one request, and
 * updates the cached templates from successful replies. Whole templates pass `_keep$`, which
 * completes and caches them; new or removed pages and groups patch the held template. The cache is
 * touched in a `tap` behind the request, so a request that fails leaves it as it was and the error
 * goes on to the caller. Content changes return the reply without any change to the cache.
 */
import { map, Observable, tap } from 'rxjs';

import { FormContentDraft, FormContentItem } from '@form-fields/form-field.model';
import { FillRequests } from '../filling/fill-requests';
import {
  FormItemOrder,
  FormPage,
  FormSettings,
  FormTemplate,
  ProcessGroup,
  ProcessGroupBody,
} from '../forms.model';
import { completeForm, completeGroup, completePage } from './complete-records';
import { FormCache } from './form-cache';
import { INFO_LISTS, pendingForm, withoutPending } from './pending-files';

/**
 * Methods that take this need no more than the id, so a full template or a bare { id: 3 } will do.
 */
type FormId = Pick<FormTemplate, 'id'>;

/**
 * The part of `FormsService` that asks about templates. What a request changes of a template, its
 * list of pages and its groups included, is on the stream of `form$` before the caller hears of it.
 */
export abstract class TemplateRequests extends FillRequests {
  protected readonly _cache = new FormCache();

  /** Null until the template is there, and after it was deleted. Fails when it can't be loaded. */
  form$(id: number): Observable<FormTemplate | null> {
    // The completion is part of the request given to the cache, so templates loaded here have the
    // same form as those that `_keep$` stores.
    const request$ = this._apiService.get$<FormTemplate>(`/forms/${id}`).pipe(map(completeForm));
    return this._cache.follow$(id, request$);
  }

  formCreate$(settings: FormSettings): Observable<FormTemplate> {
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
    // The template leaves the cache after the server has confirmed the deletion; a refusal keeps
    // it there.
    return this._apiService.delete$(`/forms/${id}`).pipe(tap(() => this._cache.remove(id)));
  }

  formFillsDelete$({ id }: FormId): Observable<FormTemplate> {
    // The reply is the template itself, not the fills, and so it is cached like that of an update.
    return this._keep$(this._apiService.post$(`/forms/${id}/fills_delete/`, {}));
  }

  /** The body of a refusal lists its codes in `errors`. */
  formPublish$({ id }: FormId): Observable<FormTemplate> {
    return this._keep$(this._apiService.post$(`/forms/${id}/publish/`, {}));
  }

  formUnpublish$({ id }: FormId): Observable<FormTemplate> {
    return this._keep$(this._apiService.post$(`/forms/${id}/unpublish/`, {}));
  }

  formDuplicate$({ id }: FormId): Observable<FormTemplate> {
    return this._apiService.post$(`/forms/${id}/duplicate/`, {});
  }

  formExportCSV$(
    { id }: FormId,
    start_date: string,
    end_date: string,
  ): Observable<{ readonly url: string }> {
    return this._apiService.get$(`/forms/${id}/export_token_data/`, { start_date, end_date });
  }

  formPage$(form: number, page: number): Observable<FormPage> {
    return this._apiService.get$<FormPage>(pagePath(form, page)).pipe(map(completePage));
  }

  formPageCreate$(form: number): Observable<FormPage> {
    // The id comes from the reply, so the page joins the list after the server has created it. It
    // goes to the end: [2, 6] becomes [2, 6, 7].
    return this._apiService.post$<FormPage>(`/forms/${form}/pages/`, {}).pipe(
      map(completePage),
      tap(({ id }) => this._cache.patch(form, ({ pages }) => ({ pages: [...pages, id] }))),
    );
  }

  formPageRemove$(form: number, page: number): Observable<unknown> {
    // Returns a new array for the cache rather than changing the held one; the order of the
    // remaining pages stays.
    const change = ({ pages }: FormTemplate) => ({ pages: pages.filter((id) => id !== page) });
    return this._apiService
      .delete$(pagePath(form, page))
      .pipe(tap(() => this._cache.patch(form, change)));
  }

  formPageContentCreate$(
    form: number,
    page: number,
    item: FormContentDraft,
  ): Observable<{ readonly item: FormContentItem; readonly page: FormPage }> {
    const { label, is_required, content_type } = item;
    // Files can't go into this JSON, so the pending lists are sent empty. They remain in the
    // draft, from which the later file request takes them once the item has an id.
    const content_values = withoutPending(item.content_values, INFO_LISTS);
    const body = { label, is_required, content_type, content_values };
    return this._apiService.post$(`${pagePath(form, page)}/content_create`, body);
  }

  formPageContentEdit$(form: number, page: number, item: FormContentItem): Observable<FormPage> {
    // The stored files stay in the values; just the lists of picked and removed ones are emptied,
    // in a copy.
    const body = { ...item, content_values: withoutPending(item.content_values, INFO_LISTS) };
    return this._apiService.put$(`${pagePath(form, page)}/content_edit`, body);
  }

  /** Sends the files that were picked for an info block, and the ids of those that are to go. */
  formPageContentItemManageFileValues$(
    form: number,
    page: number,
    { id, content_type, content_values }: FormContentItem,
  ): Observable<{ readonly page: FormPage }> {
    // The id inside the form data tells which item the files belong to. Content other than an info
    // block sends null and no files.
    return this._apiService.post$(
      `${pagePath(form, page)}/content_manage_component_file_values`,
      content_type === 'forminfo' ? pendingForm(content_values, INFO_LISTS, 'id', id) : null,
      this._apiService.multipartHeaders(),
    );
  }

  formPageContentRemove$(form: number, page: number, id: number): Observable<FormPage> {
    return this._apiService.post$(`${pagePath(form, page)}/content_remove`, { id });
  }

  formPageOrderUpdate$(
    form: number,
    page: number,
    order: readonly FormItemOrder[] = [],
  ): Observable<FormPage> {
    return this._apiService.post$(`${pagePath(form, page)}/content_items_order_update`, order);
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
    // The held template is read inside the patch, when the reply arrives, so changes made to it
    // while the request ran are kept.
    return this._apiService
      .delete$(`/forms/${form}/process_groups/${id}`)
      .pipe(tap(() => this._cache.patch(form, (held) => withoutGroup(held, id))));
  }

  private _keep$(request$: Observable<FormTemplate>): Observable<FormTemplate> {
    // Completing comes before caching, so that the followers of `form$` and the caller receive the
    // same completed template.
    return request$.pipe(
      map(completeForm),
      tap((form) => this._cache.keep(form)),
    );
  }

  private _keepGroup$(form: number, request$: Observable<ProcessGroup>): Observable<ProcessGroup> {
    // The group is completed first, then merged by `withGroup`. Adding and editing share this
    // path, as the id decides between a new entry and a replacement.
    return request$.pipe(
      map(completeGroup),
      tap((group) => this._cache.patch(form, (held) => withGroup(held, group))),
    );
  }
}

/**
 * Pages are addressed below their template, so both ids are needed, in this order; two swapped
 * numbers would go unnoticed by the compiler.
 */
function pagePath(form: number, page: number): string {
  return `/forms/${form}/pages/${page}`;
}

function withGroup({ process_groups }: FormTemplate, group: ProcessGroup): Partial<FormTemplate> {
  if (group.group_type === 'receive') {
    return { process_receive_group: group };
  }
  // An index of -1 means a new group, which is appended. For held ids 10 and 11, an edited 10
  // gives index 0 and keeps its place, so the order of the groups doesn't jump after an edit.
  const index = process_groups.findIndex(({ id }) => id === group.id);
  return {
    process_groups: index < 0 ? [...process_groups, group] : process_groups.with(index, group),
  };
}

/**
 * Removes from one of two places: the receive group becomes null when the id is its own, otherwise
 * the list is filtered. Just the changed field is returned, for the cache to merge.
 */
function withoutGroup(form: FormTemplate, id: number): Partial<FormTemplate> {
  return form.process_receive_group?.id === id
    ? { process_receive_group: null }
    : { process_groups: form.process_groups.filter((group) => group.id !== id) };
}
