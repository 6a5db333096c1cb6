import { Pipe, PipeTransform } from '@angular/core';

/** The title of a post as text: character references are resolved, and no tag takes effect. */
export function plainTitle(title: string | null | undefined): string {
  if (!title?.includes('&')) {
    return title ?? '';
  }
  const { body } = new DOMParser().parseFromString(title.replaceAll('<', '&lt;'), 'text/html');
  return body.textContent;
}

@Pipe({ name: 'plainTitle' })
export class PlainTitlePipe implements PipeTransform {
  readonly transform = plainTitle;
}
