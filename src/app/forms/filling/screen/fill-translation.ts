/*
 * Waits for the first listed title whose id is the template id of the open fill, and switches the
 * active translation on with it. The state lives in FormsService; the two signals returned mirror
 * it, so changes made elsewhere show up here too.
 */
import { DestroyRef, inject, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, map, take } from 'rxjs';

import { FormFill } from '../../forms.model';
import { FormsService } from '../../forms.service';

/** A fill whose title the list showed translated opens translated, until the screen is left. */
export function fillTranslation(fill: Signal<FormFill>) {
  const formsService = inject(FormsService);
  combineLatest([toObservable(fill), formsService.formTranslationTitles$])
    .pipe(
      map(([{ form }, titles]) => titles.find(({ id }) => id === form)),
      filter(Boolean),
      take(1),
      takeUntilDestroyed(),
    )
    .subscribe((title) => {
      // A translation that is already active is left alone, language and title alike.
      if (formsService.automatedTranslationLanguage && !formsService.activeTranslation) {
        formsService.activeTranslation = formsService.automatedTranslationLanguage;
        formsService.activeTranslationTitle$.next(title);
      }
    });
  inject(DestroyRef).onDestroy(() => formsService.clearActiveTranslation());
  return {
    language: toSignal(formsService.activeTranslation$),
    title: toSignal(formsService.activeTranslationTitle$),
  };
}
