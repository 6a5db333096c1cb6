import {
  computed,
  DestroyRef,
  effect,
  inject,
  linkedSignal,
  signal,
  Signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { delay, distinctUntilChanged, finalize, Observable, Subscription } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { CommentTranslationEntry } from '@comments/comment.model';
import { MessageService } from '@shell/page/message.service';
import { NewsPost, PostTranslation } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { contentOf } from '../../posts/post-content';

// Else the text would jump under the reader's thumb when the server has the translation in store.
const ARRIVAL_DELAY = 500;

/** Has a post and its comments translated when the reader asks for it, and once started by itself. */
export class PostTranslator {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _dynamicTranslationService = inject(DynamicTranslationService);
  private readonly _messageService = inject(MessageService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _profileService = inject(ProfileService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** What is shown in place of the post's own texts, until these change. */
  readonly translation = linkedSignal<string, PostTranslation | null>({
    source: () => this._text(),
    computation: () => null,
  });
  readonly isTranslating = signal(false);
  /** The language for what the reader asks to be translated; empty while none is chosen. */
  readonly translationLanguage = signal('');
  /** The language of the translation that came by itself. */
  readonly automatedTranslationLanguage = signal<string | null>(null);
  readonly isAutomatedTranslationActive = signal(false);
  readonly automatedCommentTranslations = signal<readonly CommentTranslationEntry[]>([]);

  private readonly _languages = toSignal(
    this._dynamicTranslationService.translationLanguageExtensions$,
    { requireSync: true },
  );
  readonly hasLanguages = computed(() => this._languages().length > 0);
  /** The languages to choose from, after an entry for none. */
  readonly translationLanguageExtensions = computed(() => {
    const title = this._translatePipe.transform('user_account.language', 'settings');
    return [{ title: `${title.toUpperCase()} ...`, language: '' }, ...this._languages()];
  });

  /** The language of the shown translation in capitals, when there is a choice of them. */
  readonly shownLanguage = computed(() => {
    const language = this.automatedTranslationLanguage() ?? this.translationLanguage();
    return this.hasLanguages() ? language.toUpperCase() : '';
  });

  private readonly _automatedLanguage = toSignal(
    this._dynamicTranslationService.automatedTranslationLanguage$,
    { requireSync: true },
  );
  /** The language into which the post is translated by itself; null when it is written in it. */
  private readonly _target = computed(() => {
    const { languages } = this._post();
    const language = this._automatedLanguage();
    return language && languages && languages.title !== language ? language : null;
  });
  private readonly _text = computed(() => {
    const { title, content } = contentOf(this._post());
    return title + content;
  });
  private readonly _hasComments = computed(() => !!this._post().comments?.length);
  private _request = Subscription.EMPTY;

  constructor(private readonly _post: Signal<NewsPost>) {
    const { isAutomatedTranslationActive$, translationLanguage$ } = this._dynamicTranslationService;
    translationLanguage$
      .pipe(takeUntilDestroyed())
      .subscribe((language) => this.translationLanguage.set(language));
    // Published anew with the settings, which mustn't undo what the reader chose.
    isAutomatedTranslationActive$
      .pipe(distinctUntilChanged(), takeUntilDestroyed())
      .subscribe((isActive) => this.isAutomatedTranslationActive.set(isActive));
  }

  /** From now on, translates what isn't written in the reader's language. */
  start(): void {
    effect(() => {
      const language = this._target();
      // A text that somebody has changed is translated again.
      this._text();
      if (language) {
        untracked(() => this._translateByItself(language));
      }
    });
    effect(() => {
      if (this.automatedTranslationLanguage() && this._hasComments()) {
        untracked(() => this.translateComments());
      }
    });
  }

  /** Translates the post, or shows it in its own language again. */
  translate(language: string | null = null): void {
    if (!this.translationLanguage()) {
      return;
    }
    if (this.translation()) {
      this.translation.set(null);
      return;
    }
    this._request.unsubscribe();
    this.isTranslating.set(true);
    this._request = this._translation$(language)
      .pipe(
        delay(ARRIVAL_DELAY),
        finalize(() => this.isTranslating.set(false)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe({
        next: (translation) => {
          this.translation.set(translation);
          this.automatedTranslationLanguage.set(language);
          if (!language) {
            this._followPreference();
          }
        },
        // The post stays as it is; only who asked for the translation is told.
        error: () => language || this._messageService.tellProblem(),
      });
  }

  /** Translates all comments into the language of the automatic translation. */
  translateComments(): void {
    const language = this.automatedTranslationLanguage();
    if (language && this.translationLanguage()) {
      this._newsPostService
        .postCommentsTranslate$(this._post(), language)
        .pipe(takeUntilDestroyed(this._destroyRef))
        .subscribe({
          next: (translations) => this.automatedCommentTranslations.set(translations),
          error: () => undefined,
        });
    }
  }

  /** Goes back to the post's own language and stays there. */
  showOriginal(): void {
    this.translation.set(null);
    this.automatedTranslationLanguage.set(null);
    this.isAutomatedTranslationActive.set(false);
  }

  private _translateByItself(language: string): void {
    this.translation.set(null);
    this.automatedTranslationLanguage.set(language);
    this.translate(language);
  }

  private _translation$(language: string | null): Observable<PostTranslation> {
    const { id } = this._post();
    const target = language ?? this.translationLanguage();
    return this.hasLanguages()
      ? this._newsPostService.postTranslationExtension$(id, target, !language)
      : this._newsPostService.postTranslation$(id, target);
  }

  /** The server notes for what language the reader asks; the account then has it, too. */
  private _followPreference(): void {
    const { account } = this._profileService;
    if (
      this.hasLanguages() &&
      account &&
      'language_preferred_translation' in account &&
      account.language_preferred_translation !== this.translationLanguage()
    ) {
      this._profileService.update();
    }
  }
}
