import { defer, map, Observable, of, switchMap, tap } from 'rxjs';

type Files = readonly { readonly id: number }[] | null;

interface Stored {
  readonly id: number;
  readonly images?: Files;
  readonly files?: Files;
}

interface Attachments {
  readonly images: readonly unknown[];
  readonly images_remove: readonly number[];
  readonly files?: readonly unknown[];
  readonly files_remove?: readonly number[];
}

/**
 * Knows the edits that failed: the server may have saved them all the same, and holds their pictures
 * and files then. The next try looks, and takes those out, because it brings its own.
 */
export class FailedEdits {
  private readonly _ids = new Set<number>();

  /** `edit` is the record with which the user began, and null for a new one. */
  send$<Form extends Attachments, Reply>(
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

function replacing<Form extends Attachments>(form: Form, before: Stored, now: Stored): Form {
  return {
    ...form,
    images_remove: removalsOf(form.images_remove, form.images, before.images, now.images),
    files_remove: removalsOf(form.files_remove, form.files, before.files, now.files),
  };
}

function removalsOf(
  wanted: readonly number[] = [],
  sent: readonly unknown[] = [],
  before?: Files,
  now?: Files,
): number[] {
  const known = new Set(before?.map(({ id }) => id));
  const ids = (now ?? []).map(({ id }) => id);
  const added = ids.filter((id) => !known.has(id));
  // With another number of them, a colleague has added some, too. Better one twice than that one lost.
  const arrived = added.length === sent.length ? added : [];
  return ids.filter((id) => wanted.includes(id) || arrived.includes(id));
}
