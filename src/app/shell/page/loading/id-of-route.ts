import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map, Observable } from 'rxjs';

/** The id in the address, 0 without one. A page stays when a link leads from it to another record. */
export function idOfRoute$(): Observable<number> {
  return inject(ActivatedRoute).paramMap.pipe(
    map((parameters) => Number(parameters.get('id'))),
    takeUntilDestroyed(),
  );
}
