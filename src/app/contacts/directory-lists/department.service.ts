import { Service } from '@angular/core';

import { DirectoryList } from './directory-list';

/** Holds the departments of the company. */
@Service()
export class DepartmentService extends DirectoryList {
  readonly departments$ = this.list$;

  constructor() {
    super('departments');
  }
}
