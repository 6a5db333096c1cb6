/*
 * Builds a function that asks before something is deleted, with the given name filled into the
 * translated question.
 */
import { inject } from '@angular/core';
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { DialogButton } from '@shell/frame/header/header.model';
import { Question } from '@shell/page/question';

/** Gives the function that asks with "Cancel" and "Delete"; its stream delivers only the latter. */
export function injectDeleteQuestion(): (key: string, name: string) => Observable<unknown> {
  const question = new Question();
  // Fetched now because `inject` needs an injection context, which a later click lacks; so call
  // this function from a field initializer or constructor.
  const translatePipe = inject(TranslatePipe);
  return (key, name) =>
    question.ask$(translatePipe.transform(key, 'docs', [escapeMarkup(name)]), [
      new DialogButton('close', translatePipe.transform('cancel')),
      new DialogButton('delete', translatePipe.transform('delete'), 'dark'),
    ]);
}
