import { inject, Pipe, PipeTransform, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** A "<" that begins no element: nothing closes it, or a mail address stands in the brackets. */
const TYPED_BRACKET = /<(?![^<]*>)|<(?=[^\s<>@]+@[^\s<>@]+>)/g;

/**
 * Turns the line breaks of a text that may hold markup into those of markup, and keeps the brackets that
 * somebody has typed. The result is shown through `[innerHTML]`.
 */
@Pipe({ name: 'nl2br' })
export class Nl2brPipe implements PipeTransform {
  private readonly _sanitizer = inject(DomSanitizer);

  /** With `sanitize`, for markup that goes elsewhere than into `[innerHTML]`, which cleans it itself. */
  transform<T>(value: T, sanitize = false): T | string {
    if (typeof value !== 'string') {
      return value;
    }
    const markup = value.replace(TYPED_BRACKET, '&lt;').replace(/\r\n|\r|\n/g, '<br />');
    return sanitize ? (this._sanitizer.sanitize(SecurityContext.HTML, markup) ?? '') : markup;
  }
}
