import { escapeMarkup } from '@core/safety/escape-markup';
import { TruncatePipe } from './truncate.pipe';

/** A typed text as markup, no longer than it may be. */
export function shortMarkup(text: string, length: number): string {
  return escapeMarkup(new TruncatePipe().transform(text, length));
}
