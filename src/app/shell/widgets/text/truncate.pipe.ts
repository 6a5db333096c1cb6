import { Pipe, PipeTransform } from '@angular/core';

/** Shortens a text to a limit and marks the cut. */
@Pipe({ name: 'truncate' })
export class TruncatePipe implements PipeTransform {
  transform<T>(value: T, limit = 25, completeWords = false, ellipsis = '...'): T | string {
    if (typeof value !== 'string' || value.length <= limit) {
      return value;
    }
    // An emoji takes two places, and half of one can't be shown.
    let start = value.slice(0, limit).replace(/[\uD800-\uDBFF]$/, '');
    if (completeWords && start.includes(' ')) {
      start = start.slice(0, start.lastIndexOf(' '));
    }
    return start + ellipsis;
  }
}
