/*
 * Holds the edits to the user's account until one request saves them together. The account, the
 * changed fields and the new picture are kept in separate signals; a computed signal lays the
 * changes over the account, and another tells whether there is anything to lose. A save waits for
 * a freshly loaded account, sends the merged profile and opens the page again. Going back asks
 * about unsaved changes and then forgets them. Push exceptions and absences open as panels, which
 * replace the title while they are shown.
 */
import { Location } from '@angular/common';
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { of, shareReplay, switchMap, tap, timeout } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { Account } from '@core/account/account.model';
import { loadAccount$ } from '@core/account/load-account';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import '@docs/docs.texts';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import {
  CustomDialogContentDirective,
  HeaderRightContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, holdPage, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { SettingsAbsencesComponent } from '../absences/settings-absences.component';
import { halfDateCheck } from '../half-date';
import { SettingsUserPushExceptionsComponent } from '../push-exceptions/settings-user-push-exceptions.component';
import { ProfileFieldsComponent, ProfilePanel } from './profile-fields/profile-fields.component';
import { NewPicture, profileForm } from './profile-form';
import { ProfilePictureComponent } from './profile-picture/profile-picture.component';

/** How long (ms) a save waits for the account as it is now. */
const LOAD_TIME = 10_000;
/**
 * A Record over ProfilePanel, so a panel without a title doesn't compile.
 */
const PANEL_TITLES: Readonly<Record<ProfilePanel, string>> = {
  exceptionsPush: 'user_account.push_notifiactions',
  absences: 'user_account.edit_absences',
};

/** The user's own account, with all that they may change of it. */
@Component({
  selector: 'zen-base-settings-user-account',
  imports: [
    ButtonsComponent,
    CustomDialogContentDirective,
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    LoadingItemComponent,
    NavigationContentDirective,
    ProfileFieldsComponent,
    ProfilePictureComponent,
    ProgressButtonComponent,
    SettingsAbsencesComponent,
    SettingsUserPushExceptionsComponent,
    TranslatePipe,
  ],
  templateUrl: './settings-user-account.component.html',
  styles: `
    @use '../settings-page' as *;

    :host {
      @include settings-page;
    }
  `,
})
export class SettingsUserAccountComponent {
  private readonly _location = inject(Location);
  private readonly _messageService = inject(MessageService);
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /** A save sends the whole profile, and must not take back what was changed on another device. */
  private readonly _fresh$ = loadAccount$(this._profileService, { isFresh: true }).pipe(
    shareReplay(1),
  );
  /**
   * The stream must emit as soon as it is subscribed to, or toSignal throws here. The value may
   * still be empty, so its readers check for an account.
   */
  private readonly _account = toSignal(this._profileService.account$, { requireSync: true });
  /** The user's changes. They are kept apart from the account, so that they outlast its updates. */
  private readonly _changes = signal<Partial<Account>>({});
  /**
   * The changes win over the account. With slogan 'a' stored and { slogan: 'b' } changed, this has
   * 'b'; if an update then brings a new email, the new email and 'b' are both there.
   */
  protected readonly editAccount = computed(() => {
    const account = this._account();
    return account && { ...account, ...this._changes() };
  });
  protected readonly picture = signal<NewPicture | null>(null);
  /**
   * This counts changed keys and doesn't compare values: a field that is set back to what it was
   * stays in the changes and still counts as unsaved.
   */
  protected readonly editable = computed(
    () => !!this.picture() || Object.keys(this._changes()).length > 0,
  );
  protected readonly panel = signal<ProfilePanel | null>(null);
  /**
   * Undefined unless the panel of the absences is in the view.
   */
  private readonly _absences = viewChild(SettingsAbsencesComponent);
  protected readonly sending = new Sending();
  protected readonly slide = SharedAnimations.enterLeaveMenu;
  private readonly _question = new Question();
  private readonly _hasHalfDate = halfDateCheck();

  constructor() {
    // An open panel puts its own title in place of the user's name. Without an account the title
    // is empty.
    showTitle(() => {
      const [account, panel] = [this._account(), this.panel()];
      return panel
        ? { text: this._translatePipe.transform(PANEL_TITLES[panel], 'settings'), backText: null }
        : { text: account ? shortMarkup(this._personNamePipe.transform(account), 25) : '' };
    });
    hideNavigation();
    showBackdrop(
      () => !!this.panel(),
      () => this.closePanel(),
    );
    askBeforeLeaving(this.editable);
    // Subscribing here starts the load while the user is still editing, and shareReplay hands the
    // result to a later save. Without this line, the load would begin with the first save, which
    // would then wait for it.
    this._fresh$.pipe(takeUntilDestroyed()).subscribe();
    holdPage(this.sending.isBusy);
    followBackLink(() => this.back());
    // Fetched now, because inject doesn't work in the destroy callback. The account's id, on the
    // other hand, is read when the page goes, with 0 if there is no account.
    const contactService = inject(ContactService);
    inject(DestroyRef).onDestroy(() => contactService.resetContactDetail(this._account()?.id ?? 0));
  }

  protected closePanel(): void {
    // The absences have a say in when they close. For the other panel there is no such component,
    // and it closes at once.
    (this._absences()?.mayClose$() ?? of(true)).subscribe(() => this.panel.set(null));
  }

  protected change(change: Partial<Account>): void {
    // Changes add up by field, the latest value winning. A new object is needed for the signal to
    // notice the change.
    this._changes.update((changes) => ({ ...changes, ...change }));
  }

  protected submit(account: Account): void {
    // While a date is only half given, nothing is sent and the changes stay.
    if (this._hasHalfDate()) {
      return;
    }
    // If the account is already loaded, it is replayed and the save goes on at once. If nothing
    // has come after ten seconds, null takes its place and the save goes on with the account as it
    // is held.
    const request$ = this._fresh$.pipe(
      timeout({ first: LOAD_TIME, with: () => of(null) }),
      switchMap(() => {
        // Read here and not before the wait, so that the form has the account and the changes as
        // they are now. The parameter steps in only when no account is held.
        const profile = profileForm(this.editAccount() ?? account, this.picture());
        return this._profileService.updateProfile$(profile);
      }),
      tap((saved) => {
        this._messageService.tell('user_account.dialog_success', 'settings');
        this._profileService.useLanguage(saved);
      }),
    );
    // The changes are given up only after a success; a failed save leaves them in place for
    // another try.
    this.sending.send(request$, { done: () => void this._openAnew() });
  }

  protected back(): void {
    this._question
      .confirmIf$(this.editable(), 'file_info.dialog_cancel_changes', 'docs')
      .subscribe(() => this._leave());
  }

  /** A page keeps the language in which it was made. */
  private async _openAnew(): Promise<void> {
    // This has to come before the navigation: the page asks before leaving as long as `editable`
    // is true.
    this._forgetChanges();
    // By default the router does nothing for the URL it is already at, so the way leads over
    // another route, which skipLocationChange keeps out of the address and the history. Without
    // the await, the second navigation would replace the first, and the page would not be made
    // anew.
    await this._router.navigateByUrl(`/${RoutePaths.refresh}`, { skipLocationChange: true });
    void this._router.navigateByUrl(`/${RoutePaths.appSettingsUserAccount}`);
    this._messageService.tell('create_post.dialog_success_edit', 'news_channel');
  }

  private _leave(): void {
    this._forgetChanges();
    // The length includes the current page. At 1, as in a new tab, there is nothing to go back to,
    // and the settings are opened instead.
    if (history.length > 1) {
      this._location.back();
    } else {
      void this._router.navigateByUrl(`/${RoutePaths.appSettings}`);
    }
  }

  private _forgetChanges(): void {
    // Both have to be emptied, as either one alone keeps `editable` true.
    this._changes.set({});
    this.picture.set(null);
  }
}
