import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';

/** The id that the page's address names; null on the page for a new record. */
export function editedId(): Signal<number | null> {
  const id$ = inject(ActivatedRoute).paramMap.pipe(
    map((parameters) => (parameters.has('id') ? Number(parameters.get('id')) : null)),
  );
  return toSignal(id$, { requireSync: true });
}
