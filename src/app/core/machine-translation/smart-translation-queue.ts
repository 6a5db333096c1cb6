import { inject, Service } from '@angular/core';
import { AsyncSubject, defer, Observable, of, timer } from 'rxjs';

import { AuthService } from '../account/auth.service';
import { LOG } from '../foundation/logger';
import { TranslateService } from '../i18n/translate.service';
import { ApiService } from '../server/api.service';
import {
  SmartTranslationReply,
  SmartTranslationStore,
  TranslatedText,
} from './smart-translation-store';

/** Milliseconds for which texts are gathered into one request. */
const WINDOW = 250;
const FAILURE = { origin: 'TranslateService', action: 'ERROR during smartTranslation query' };

export interface SmartTranslationRequest {
  readonly original: TranslatedText;
  /** The language to translate into. */
  readonly locale: string;
}

/** A request with those who wait for its answer. */
export interface RunningTranslation {
  readonly request: SmartTranslationRequest;
  readonly answer$: AsyncSubject<string>;
}

/** Has texts translated by the server, many in one request, each only once. */
@Service()
export class SmartTranslationQueue {
  private readonly _apiService = inject(ApiService);
  private readonly _running = inject(TranslateService).running_translations;
  private readonly _smartTranslations = new SmartTranslationStore();

  private _gathered: readonly RunningTranslation[] = [];

  constructor() {
    inject(AuthService).logout$.subscribe(() => this._forget());
  }

  /** Delivers the translation once, or ends without it when it failed. */
  getSmartTranslation(text: string, locale: string): Observable<string> {
    return defer(() => {
      const { original, translations } = this._smartTranslations.byContent(text);
      const known = translations.find((translation) => translation.locale === locale);
      return known ? of(known.content) : this._querySmartTranslation({ original, locale });
    });
  }

  private _querySmartTranslation(request: SmartTranslationRequest): Observable<string> {
    const running = this._running().find(
      ({ request: { original, locale } }) =>
        original.hash === request.original.hash && locale === request.locale,
    );
    if (running) {
      return running.answer$;
    }
    const translation = { request, answer$: new AsyncSubject<string>() };
    this._running.update((others) => [...others, translation]);
    if (!this._gathered.length) {
      // The windows follow the clock, so that a text waits half of one on average.
      timer(WINDOW - (performance.now() % WINDOW)).subscribe(() => this._sendGathered());
    }
    this._gathered = [...this._gathered, translation];
    return translation.answer$;
  }

  private _sendGathered(): void {
    const gathered = this._gathered;
    this._gathered = [];
    for (const locale of new Set(gathered.map(({ request }) => request.locale))) {
      this._send(gathered.filter(({ request }) => request.locale === locale));
    }
  }

  private _send(translations: readonly RunningTranslation[]): void {
    this._apiService
      .post$<readonly SmartTranslationReply[]>(
        '/translate/translate/translate',
        translations.map(({ request }) => request),
      )
      .subscribe({
        next: (replies) => translations.forEach((translation) => this._take(translation, replies)),
        error: (error: unknown) =>
          translations.forEach((translation) => this._fail(translation, error)),
      });
  }

  private _take(translation: RunningTranslation, replies: unknown): void {
    const { original, locale } = translation.request;
    const reply =
      Array.isArray(replies) &&
      (replies as readonly SmartTranslationReply[]).find(({ hash }) => hash === original.hash);
    if (!reply || !reply.content) {
      this._fail(translation, 'missing in the reply');
      return;
    }
    // Under the language as it was asked for, by which it is looked up.
    this._smartTranslations.addTranslation({ ...reply, locale });
    translation.answer$.next(reply.content);
    this._finish(translation);
  }

  private _fail(translation: RunningTranslation, error: unknown): void {
    LOG.error.log(FAILURE, error);
    this._finish(translation);
  }

  private _finish(translation: RunningTranslation): void {
    this._running.update((others) => others.filter((other) => other !== translation));
    translation.answer$.complete();
  }

  /** Keeps nothing of a user who left. */
  private _forget(): void {
    this._smartTranslations.clear();
    this._gathered = [];
    this._running().forEach((translation) => this._finish(translation));
  }
}
