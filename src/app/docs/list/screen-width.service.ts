import { Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map } from 'rxjs';

/** Tells thousands of rows with one listener whether names have to be cut. */
@Service()
export class ScreenWidthService {
  private readonly _query = matchMedia('(width < 768px)');

  readonly isNarrow = toSignal(
    fromEvent(this._query, 'change').pipe(map(() => this._query.matches)),
    {
      initialValue: this._query.matches,
    },
  );
}
