import {
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { finalize, Observable, Subscription } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { MessageService } from '../../../page/message.service';

export interface PageTranslationSource<T> {
  /** The page that is shown, read from signals; nothing while none is to be translated. */
  pageId(): number | null | undefined;
  /** For an author, who may change them: the page's texts. When they change, they are translated anew. */
  texts?(): unknown;
  /** The language that carries over from page to page, which the feature holds. */
  activeLanguage(): string | null;
  setActiveLanguage(language: string | null): void;
  /** The language is null while none is chosen; `EMPTY` then sends nothing. */
  request$(pageId: number, language: string | null, isManual: boolean): Observable<T>;
}

/**
 * The machine translation of the page that is shown; `zen-base-page-translation` switches it. A page
 * translates itself when the one before was translated, or when the user has everything translated.
 */
export class PageTranslation<T = unknown> {
  private readonly _messageService = inject(MessageService);
  private readonly _service = inject(DynamicTranslationService);

  private readonly _account = toSignal(inject(ProfileService).account$);
  private readonly _isAutomated = toSignal(this._service.isAutomatedTranslationActive$);
  private readonly _automatedLanguage = toSignal(this._service.automatedTranslationLanguage$);
  private readonly _preferred = computed(() => this._account()?.language_preferred_translation);
  private readonly _offeredPreferred = computed(
    () => this.languages().find(({ language }) => language === this._preferred())?.language ?? null,
  );

  readonly languages = toSignal(this._service.translationLanguageExtensions$, {
    requireSync: true,
  });
  /** What the user has chosen; at first the language they prefer. */
  readonly language = linkedSignal<string | null>(this._offeredPreferred);
  private readonly _value = signal<T | null>(null);
  /** The translation that is shown. */
  readonly value = this._value.asReadonly();
  private readonly _isBusy = signal(false);
  readonly isBusy = this._isBusy.asReadonly();
  private readonly _isAwaited = signal(false);
  /** The page before was translated, and the translation of this one is on its way. */
  readonly isAwaited = this._isAwaited.asReadonly();

  private _running = Subscription.EMPTY;

  constructor(private readonly _source: PageTranslationSource<T>) {
    const pageId = computed(() => (this.languages().length ? _source.pageId() : null));
    const automated = computed(() => (this._isAutomated() && this._automatedLanguage()) || null);
    effect(() => {
      const [id, language] = [pageId(), automated(), _source.texts?.()] as const;
      untracked(() => this._open(id, language));
    });
    inject(DestroyRef).onDestroy(() => this._running.unsubscribe());
  }

  /** Translates into the chosen language, or goes back to the original. */
  toggle(): void {
    const pageId = this._source.pageId();
    if (this._isBusy() || !pageId) {
      return;
    }
    if (this._value()) {
      this._value.set(null);
      this._source.setActiveLanguage(null);
    } else {
      this._load(pageId, this.language(), true, () => this._messageService.tellProblem());
    }
  }

  private _open(pageId: number | null | undefined, automatedLanguage: string | null): void {
    this._running.unsubscribe();
    this._value.set(null);
    const activeLanguage = this._source.activeLanguage();
    if (pageId && activeLanguage) {
      this.language.set(activeLanguage);
      this._isAwaited.set(true);
      this._load(pageId, activeLanguage, true, () => this._source.setActiveLanguage(null));
    } else if (pageId && automatedLanguage) {
      this._load(pageId, automatedLanguage, false, () => undefined);
    }
  }

  private _load(pageId: number, language: string | null, isManual: boolean, error: () => void) {
    this._isBusy.set(true);
    const end = () => {
      this._isBusy.set(false);
      this._isAwaited.set(false);
    };
    const next = (translation: T) => {
      this._value.set(translation);
      this._source.setActiveLanguage(language);
    };
    this._running = this._source
      .request$(pageId, language, isManual)
      .pipe(finalize(end))
      .subscribe({ next, error });
  }
}
