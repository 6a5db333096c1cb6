/*
 * Shows the entry page of the settings: a list of links, then a logout button and the version. The
 * links are fixed except for the one to the blocked users, which is derived from the report
 * service's stream and so follows it while the page is open. The constructor asks that service for
 * an update once. Logging out is a navigation to the logout route, made after a question.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';

import { ReportService } from '@contacts/reports/report.service';
import '@contacts/reports/report.texts';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { EnvironmentService } from '@core/settings/environment.service';
import { Question } from '@shell/page/question';
import { showTitle } from '@shell/page/slots/page-frame';
import { NavigationListComponent } from './navigation-list.component';

/**
 * The template puts a '/' before each path, which makes the links absolute, and tracks them by
 * path, so two entries must not share one.
 */
const LINKS = [
  { key: 'overview.edit_my_profile', scope: 'settings', path: RoutePaths.appSettingsUserAccount },
  {
    key: 'overview.change_password',
    scope: 'settings',
    path: RoutePaths.appSettingsChangePassword,
  },
  { key: 'overview.information_zentory', scope: 'settings', path: RoutePaths.appSettingsZentory },
  { key: 'overview.privacy', scope: 'settings', path: RoutePaths.appSettingsPrivacy },
];
/**
 * Its text is found in the scope 'report' and not in 'settings', which is why the scope is kept
 * with each link.
 */
const BLOCKED_LINK = {
  key: 'blocked_users',
  scope: 'report',
  path: RoutePaths.appSettingsUsersBlocked,
};

/** The way to the user's own pages, and the way out. */
@Component({
  selector: 'zen-base-settings',
  imports: [NavigationListComponent, RouterLink, TranslatePipe],
  template: `
    <zen-base-navigation-list>
      @for (link of links(); track link.path) {
        <a class="entry" [routerLink]="'/' + link.path">{{ link.key | translate: link.scope }}</a>
      }
      <button type="button" class="entry" (click)="logoutDialog()">
        {{ 'overview.logout' | translate: 'settings' }}
      </button>
      <p class="version">
        {{ 'overview.version' | translate: 'settings' }} <span>{{ version }}</span>
      </p>
    </zen-base-navigation-list>
  `,
  styleUrl: './settings.component.scss',
})
export class SettingsComponent {
  private readonly _reportService = inject(ReportService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly version = inject(EnvironmentService).settings.version ?? '0.0.0';
  /**
   * With requireSync, toSignal throws unless the stream emits as soon as it is subscribed to. In
   * return the value is never the initial undefined, and `links` can read its length unguarded.
   */
  private readonly _blockedUsers = toSignal(this._reportService.blockedUsers$, {
    requireSync: true,
  });
  /**
   * With no blocked user this is LINKS itself; with one or more it is a new array of five, the
   * blocked link last.
   */
  protected readonly links = computed(() =>
    this._blockedUsers().length ? [...LINKS, BLOCKED_LINK] : LINKS,
  );
  private readonly _question = new Question();

  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform('settings'),
      backLink: null,
      backText: '',
    }));
    this._reportService.updateBlockedUsers();
  }

  protected logoutDialog(): void {
    // The navigation waits until the question emits.
    this._question
      .confirm$('overview.logout_dialog', 'settings')
      .subscribe(() => this._router.navigateByUrl(`/${RoutePaths.userLogout}`));
  }
}
