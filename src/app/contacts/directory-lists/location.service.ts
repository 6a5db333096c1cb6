import { Service } from '@angular/core';

import { DirectoryList } from './directory-list';

/** Holds the locations of the company. */
@Service()
export class LocationService extends DirectoryList {
  readonly locations$ = this.list$;

  constructor() {
    super('locations');
  }
}
