import { Service } from '@angular/core';

import { DirectoryList } from './directory-list';

/** Holds the positions of the company. */
@Service()
export class PositionService extends DirectoryList {
  readonly positions$ = this.list$;

  constructor() {
    super('positions');
  }
}
