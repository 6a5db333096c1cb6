/*
 * Adds to the requests inherited from TemplateRequests the state that several screens share: the
 * right to create, the badges, the translated titles and the active translation. Each is held in a
 * subject that replays its last value. The constructor ties them to their sources: the account
 * sets the right, a change of language empties the titles, and a logout resets everything. Badges
 * are fetched when the menu item appears, at a login and on demand, all through one stream, so
 * that the latest request wins.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  map,
  merge,
  Observable,
  Subject,
  switchMap,
  tap,
} from 'rxjs';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { AuthService } from '@core/account/auth.service';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { NavigationService } from '@core/navigation/navigation.service';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import {
  ChannelBadge,
  FillBadges,
  FillCategory,
  FormFill,
  FORMS_ATTACHMENT_TYPE,
  FORMS_NAVIGATION_ID,
  FormSettings,
  FormTemplate,
  FormTranslationTitle,
  PageTranslation,
  ProcessGroup,
} from './forms.model';
import { FORMS_FEATURE } from './forms.module';
import './forms.texts';
import * as rules from './process/process-rules';
import { TemplateRequests } from './records/template-requests';

/** Sends the requests about templates and fills, and keeps the badges and the translated titles. */
@Service()
export class FormsService extends TemplateRequests {
  private readonly _attachmentPickerService = inject(AttachmentPickerService);
  private readonly _authService = inject(AuthService);
  private readonly _dynamicTranslationService = inject(DynamicTranslationService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** Whether the user may create templates. */
  readonly canCreate$ = new BehaviorSubject(false);
  readonly formFillBadges$ = new BehaviorSubject<readonly ChannelBadge[]>([]);
  /** The titles of listed templates in the language of the automated translation. */
  readonly formTranslationTitles$ = new BehaviorSubject<readonly FormTranslationTitle[]>([]);
  /** The language in which the open form is shown; null for its own. */
  readonly activeTranslation$ = new BehaviorSubject<string | null>(null);
  readonly activeTranslationTitle$ = new BehaviorSubject<FormTranslationTitle | null>(null);

  /**
   * Plain functions from the process rules, offered here so that whoever holds the service needs
   * no import of its own.
   */
  readonly formFillProcessUserContextState = rules.formFillProcessUserContextState;
  readonly formFillProcessGroupIsFuture = rules.formFillProcessGroupIsFuture;
  readonly formProcessGroupStepNumber = rules.formProcessGroupStepNumber;
  readonly formProcessFillGroupReviewState = rules.formProcessFillGroupReviewState;
  readonly formProcessFillGroupReviewByUser = rules.formProcessFillGroupReviewByUser;
  readonly formProcessFillUsers = rules.formProcessFillUsers;

  private readonly _badgesWanted$ = new Subject<void>();

  constructor() {
    super();
    inject(ProfileService)
      .account$.pipe(takeUntilDestroyed())
      .subscribe((account) => {
        // An account that says nothing about the right keeps the last known value; only a logout
        // resets it to false.
        this.canCreate$.next(account?.module_infos?.forms?.can_create ?? this.canCreate$.value);
      });
    // Titles in the former language must not stay beside new ones. Replies still on their way are
    // sorted out in updateTranslations.
    this._dynamicTranslationService.automatedTranslationLanguage$
      .pipe(distinctUntilChanged(), takeUntilDestroyed())
      .subscribe(() => this.formTranslationTitles$.next([]));
    this._authService.logout$.pipe(takeUntilDestroyed()).subscribe(() => this._forget());
    this._followBadges();
  }

  /** The language into which titles are translated by themselves, while they are. */
  get automatedTranslationLanguage(): string | null {
    const { isAutomatedTranslationActive, automatedTranslationLanguage } =
      this._dynamicTranslationService;
    // Active with "fr" gives "fr"; inactive gives null, even if a language is still set.
    return (isAutomatedTranslationActive && automatedTranslationLanguage) || null;
  }

  get activeTranslation(): string | null {
    return this.activeTranslation$.value;
  }

  set activeTranslation(language: string | null) {
    // Setting a language leaves the title as it is: whoever sets it supplies the title. Only
    // switching off clears both.
    this.activeTranslation$.next(language);
    if (!language) {
      this.activeTranslationTitle$.next(null);
    }
  }

  /** Forgets the translated title, as the title may have changed. The list asks for a new one. */
  override formUpdate$(
    form: Pick<FormTemplate, 'id'>,
    settings: FormSettings,
  ): Observable<FormTemplate> {
    // A function, so that the list is read when the update ends. Titles that arrived in the
    // meantime are kept.
    const others = () => this.formTranslationTitles$.value.filter(({ id }) => id !== form.id);
    // Finalize also runs on a failure or an early unsubscribe, when the server may have saved the
    // new title all the same.
    return super
      .formUpdate$(form, settings)
      .pipe(finalize(() => this.formTranslationTitles$.next(others())));
  }

  /** Takes the component in which the user chooses what to attach. */
  init(attachmentPicker: ComponentLoader): void {
    this._attachmentPickerService.register(FORMS_ATTACHMENT_TYPE, attachmentPicker, FORMS_FEATURE);
  }

  /** A failure leaves the badges as they are. */
  updateBadges(): void {
    this._badgesWanted$.next();
  }

  /** Fetches the translated titles for these ids. If that fails, the original titles are shown. */
  updateTranslations(path: string, params: Readonly<Record<string, readonly number[]>> = {}): void {
    // Remembered at the start and compared when the reply arrives: titles asked for in "fr" are
    // dropped if "it" is wanted by then.
    const language = this.automatedTranslationLanguage;
    if (!language) {
      return;
    }
    // The language and ignore_preferred come after the caller's params, so these cannot override
    // them.
    this._apiService
      .get$<readonly FormTranslationTitle[] | null>(path, {
        ...params,
        language,
        ignore_preferred: '1',
      })
      .pipe(
        filter(() => language === this.automatedTranslationLanguage),
        catchError(() => EMPTY),
      )
      .subscribe((titles) => {
        const all = [...this.formTranslationTitles$.value, ...(titles ?? [])];
        // For a repeated id the later entry wins: 5 "A" held, with 5 "B" and 7 "C" arriving,
        // leaves 5 "B" and 7 "C". Titles of earlier calls stay, so a list can ask for them in
        // portions.
        const byId = new Map(all.map((title) => [title.id, title]));
        this.formTranslationTitles$.next([...byId.values()]);
      });
  }

  clearActiveTranslation(): void {
    this.activeTranslation = null;
  }

  /** Also makes the title of the reply the active one. */
  formPageTranslate$(
    form: number,
    page: number,
    language: string,
    preferred = true,
  ): Observable<PageTranslation | null> {
    // The server takes the opposite of the parameter: by default, ignore_preferred goes out as
    // false.
    const body = { language, ignore_preferred: !preferred };
    // An empty reply clears the active title. The active language is not touched; setting it is up
    // to the caller.
    return this._apiService
      .post$<PageTranslation | null>(`/forms/${form}/pages/${page}/translate`, body)
      .pipe(
        tap((reply) =>
          this.activeTranslationTitle$.next(reply ? { id: reply.form, title: reply.title } : null),
        ),
      );
  }

  formProcessGroupLabel(group: ProcessGroup, fill: FormFill | null = null): string {
    // Some groups have no label in their present state; they get an empty text.
    const key = rules.labelKeyOf(group, fill);
    return key ? this._translatePipe.transform(key, 'forms') : '';
  }

  private _followBadges(): void {
    // Evaluated anew at each use, as the item may come and go with the menu.
    const hasItem = () => !!this._navigationService.getItemById(FORMS_NAVIGATION_ID);
    // Only a change between shown and hidden passes. Without that, a count set by _showBadges
    // could make items$ emit and start the next fetch, in a circle.
    const itemShown$ = this._navigationService.items$.pipe(map(hasItem), distinctUntilChanged());
    // The filter drops the moment when the item disappears, and a login for which there is no
    // item.
    const started$ = merge(itemShown$, this._authService.login$).pipe(filter(hasItem));
    // Cold, so each subscription by switchMap sends a new request.
    const request$ = this._apiService.get$<FillBadges | null>('/forms/fills/badges');
    // A newer wish cancels the request still running. Errors are caught inside switchMap: caught
    // outside, the first failure would end the stream, and no badge would be updated any more. A
    // reply of null changes nothing.
    merge(started$, this._badgesWanted$)
      .pipe(
        filter(() => this._authService.is_logged_in),
        switchMap(() => request$.pipe(catchError(() => EMPTY))),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((counts) =>
        this._showBadges(
          (['filled', 'received', 'review'] as const).map((channel) => ({
            channel,
            count: counts[FillCategory[channel]] ?? 0,
          })),
        ),
      );
  }

  private _showBadges(badges: readonly ChannelBadge[]): void {
    // With 2 filled, 1 received and 0 to review, the menu item shows 3. An empty list gives 0,
    // which is how a logout resets the count.
    const sum = badges.reduce((total, { count }) => total + count, 0);
    this._navigationService.addCount(FORMS_NAVIGATION_ID, sum, true);
    this.formFillBadges$.next(badges);
  }

  private _forget(): void {
    // Emptied so that the next user does not get templates held for the last one.
    this._cache.clear();
    this.canCreate$.next(false);
    this.formTranslationTitles$.next([]);
    this.clearActiveTranslation();
    this._showBadges([]);
  }
}
