import { Service } from '@angular/core';
import { Subject } from 'rxjs';

import { AppreciationRecord } from './appreciation.model';

/** Carries the wish to see a card full screen; null closes it. */
@Service()
export class AppreciationService {
  readonly appreciationDetail$ = new Subject<AppreciationRecord | null>();
}
