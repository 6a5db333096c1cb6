import { defer, map, Observable, of, switchMap, tap } from 'rxjs';

type Files = readonly { readonly id: number }[] | null;

interface Stored {
  readonly id: number;
  readonly images?: Files;
  readonly files?: Files;
}

interface Removals {
  readonly images_remove: readonly number[];
  readonly files_remove?: readonly number[];
}

/**
 * Knows the edits that failed: the server may have saved them all the same, and holds their pictures
 * and files then. The next try looks, and takes those out, because it brings its own.
 */
export class FailedEdits {
  private readonly _ids = new Set<number>();

  /** `edit` is the record with which the user began, and null for a new one. */
  send$<Form extends Removals, Reply>(
    form: Form,
    edit: Stored | null,
    load$: (id: number) => Observable<Stored>,
    save$: (form: Form) => Observable<Reply>,
  ): Observable<Reply> {
    if (!edit) {
      return save$(form);
    }
    return defer(() =>
      this._ids.has(edit.id)
        ? load$(edit.id).pipe(map((stored) => replacing(form, edit, stored)))
        : of(form),
    ).pipe(
      switchMap(save$),
      tap({ next: () => this._ids.delete(edit.id), error: () => this._ids.add(edit.id) }),
    );
  }
}

function replacing<Form extends Removals>(form: Form, before: Stored, now: Stored): Form {
  return {
    ...form,
    images_remove: removalsOf(form.images_remove, before.images, now.images),
    files_remove: removalsOf(form.files_remove, before.files, now.files),
  };
}

function removalsOf(wanted: readonly number[] = [], before?: Files, now?: Files): number[] {
  const known = new Set(before?.map(({ id }) => id));
  return (now ?? []).map(({ id }) => id).filter((id) => wanted.includes(id) || !known.has(id));
}
