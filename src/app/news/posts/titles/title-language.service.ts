import { inject, Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map } from 'rxjs';

import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';

/** Tells into which language titles are translated by themselves. */
@Service()
export class TitleLanguageService {
  private readonly _translationService = inject(DynamicTranslationService);

  /** Null without automatic translation. One signal for all cards, of which there are many. */
  readonly language = toSignal(
    combineLatest([
      this._translationService.isAutomatedTranslationActive$,
      this._translationService.automatedTranslationLanguage$,
    ]).pipe(map(([isActive, language]) => (isActive && language) || null)),
    { requireSync: true },
  );
}
