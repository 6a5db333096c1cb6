import { HttpErrorResponse } from '@angular/common/http';
import { BehaviorSubject, Observable } from 'rxjs';

import { isMissing } from '@core/server/is-missing';
import { FormTemplate } from '../forms.model';

/** The whole templates that were loaded or changed, each in a stream of its own. */
export class FormCache {
  private readonly _streams = new Map<number, BehaviorSubject<FormTemplate | null>>();
  private readonly _loading = new Set<number>();

  /** Asks only for one that isn't held. A failure ends the stream; the next call gets a new one. */
  follow$(id: number, request$: Observable<FormTemplate>): Observable<FormTemplate | null> {
    const form$ = this._streamOf(id);
    if (!form$.value && !this._loading.has(id)) {
      this._loading.add(id);
      request$
        .subscribe({
          next: (form) => form$.next(form),
          error: (error: unknown) => this._fail(id, error),
        })
        .add(() => this._loading.delete(id));
    }
    return form$.asObservable();
  }

  /** Asks anew for one that is held. What changes meanwhile is newer than the reply. */
  refresh(id: number, request$: Observable<FormTemplate>): void {
    const held = this.get(id);
    if (held) {
      request$.subscribe({
        next: (form) => this.get(id) === held && this.keep(form),
        error: (error: HttpErrorResponse) => isMissing(error) && this._fail(id, error),
      });
    }
  }

  /** Only what is held already. */
  get(id: number): FormTemplate | null {
    return this._streams.get(id)?.value ?? null;
  }

  keep(form: FormTemplate): void {
    this._streamOf(form.id).next(form);
  }

  /** Does nothing for a template that isn't held. */
  patch(id: number, change: (form: FormTemplate) => Partial<FormTemplate>): void {
    const form = this.get(id);
    if (form) {
      this.keep({ ...form, ...change(form) });
    }
  }

  remove(id: number): void {
    this._streams.get(id)?.next(null);
  }

  clear(): void {
    this._streams.clear();
  }

  private _fail(id: number, error: unknown): void {
    const form$ = this._streams.get(id);
    this._streams.delete(id);
    form$?.error(error);
  }

  private _streamOf(id: number): BehaviorSubject<FormTemplate | null> {
    const form$ = this._streams.get(id) ?? new BehaviorSubject<FormTemplate | null>(null);
    this._streams.set(id, form$);
    return form$;
  }
}
