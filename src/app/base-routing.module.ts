/*
 * Builds the routes for signing in, news, contacts and settings, and registers them with the
 * router. Pages that need no login come from `open`; the others come from `guarded`, which takes
 * the same route and adds a check on entering and one on leaving. Nearly all pages are fetched by
 * a dynamic import when they are first visited, while the news and logout pages are imported at
 * the top and only wrapped in a promise. The order matters at the end of the list, where a
 * wildcard takes whatever nothing before it matched.
 */
import { NgModule, Type } from '@angular/core';
import { Data, Route, RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { RoutePaths } from '@core/route-paths';
import { LogoutComponent } from '@login/sign-in/logout.component';
import { ChannelComponent } from '@news/feed/channel/channel.component';
import { unsavedWorkGuard } from '@shell/page/unsaved-work';

/**
 * Gives the component class itself, not the module around it, so each import picks its export by
 * name. A class that is already here goes through `Promise.resolve` to fit the same shape.
 */
type Loader = () => Promise<Type<unknown>>;

/** A page for everybody; its depth decides how the pages slide. */
function open(path: string, depth: number, loadComponent: Loader, data: Data = {}): Route {
  // `data` is spread last, so a `depth` in it would win over the parameter. Depth 0 with `{
  // ignoreBack: true }` gives `{ depth: 0, ignoreBack: true }`.
  return { path, loadComponent, data: { depth, ...data } };
}

/** A page for those who are logged in. */
function guarded(path: string, depth: number, loadComponent: Loader, data: Data = {}): Route {
  // Starts from `open`, so both kinds of page carry their depth in the same place. `AuthGuard`
  // runs before the page is entered, `unsavedWorkGuard` before it is left.
  return {
    ...open(path, depth, loadComponent, data),
    canActivate: [AuthGuard],
    canDeactivate: [unsavedWorkGuard],
  };
}

/** Most people begin here. Fetched on its own like the others, this page would come a third later. */
const newsPage: Loader = () => Promise.resolve(ChannelComponent);

/**
 * The router takes the first match, so the wildcard must stay last; a route put after it would
 * never be reached. The same holds for routes of a module that is imported after this one. The
 * wildcard has no guard of its own, but it redirects to the empty path, whose `AuthGuard` then
 * runs. The empty path doesn't swallow longer addresses: it has no children, so the router goes on
 * when segments are left over.
 */
const routes: Routes = [
  open(RoutePaths.userLogin, 0, () =>
    import('@login/sign-in/login/login.component').then((file) => file.LoginComponent),
  ),
  // Part of the first load: logging out must work without a connection, too.
  open(RoutePaths.userLogout, 0, () => Promise.resolve(LogoutComponent)),
  open(RoutePaths.userPasswordForgot, 1, () =>
    import('@login/recovery/user-password-forgot.component').then(
      (file) => file.UserPasswordForgotComponent,
    ),
  ),
  open(RoutePaths.userPasswordForgotSuccess, 2, () =>
    import('@login/recovery/user-password-forgot-success.component').then(
      (file) => file.UserPasswordForgotSuccessComponent,
    ),
  ),
  open(RoutePaths.userAccountForgot, 1, () =>
    import('@login/recovery/user-account-forgot.component').then(
      (file) => file.UserAccountForgotComponent,
    ),
  ),
  open(RoutePaths.userAccountForgotSuccess, 2, () =>
    import('@login/recovery/user-account-forgot-success.component').then(
      (file) => file.UserAccountForgotSuccessComponent,
    ),
  ),
  open(
    RoutePaths.refresh,
    0,
    () => import('@shell/frame/history/refresh.component').then((file) => file.RefreshComponent),
    { ignoreBack: true },
  ),
  guarded(
    RoutePaths.contactsList,
    0,
    () =>
      import('@contacts/contact-overview/contact-overview.component').then(
        (file) => file.ContactOverviewComponent,
      ),
    { contactsRoutingEnabled: true },
  ),
  guarded(
    `${RoutePaths.contactsList}/:id`,
    0,
    () =>
      import('@contacts/contact-overview/contact-overview.component').then(
        (file) => file.ContactOverviewComponent,
      ),
    { contactsRoutingEnabled: true },
  ),
  guarded(
    RoutePaths.userLoginInitial,
    0,
    () =>
      import('@login/user-login-initial/user-login-initial.component').then(
        (file) => file.UserLoginInitialComponent,
      ),
    { ignoreBack: true },
  ),
  guarded(RoutePaths.favorites, 0, () =>
    import('@news/favorites/favorites.component').then((file) => file.FavoritesComponent),
  ),
  guarded(RoutePaths.appreciations, 0, () =>
    import('@contacts/cards/appreciation-overview/appreciation-overview.component').then(
      (file) => file.AppreciationOverviewComponent,
    ),
  ),
  guarded('', 0, newsPage),
  guarded(`${RoutePaths.newsPostDetail}/:id`, 0, newsPage),
  guarded(RoutePaths.newsPostCreate, 1, () =>
    import('@news/writing/create-post/create-post.component').then(
      (file) => file.CreatePostComponent,
    ),
  ),
  guarded(RoutePaths.appSettings, 0, () =>
    import('@settings/overview/settings.component').then((file) => file.SettingsComponent),
  ),
  guarded(RoutePaths.appSettingsUsersBlocked, 1, () =>
    import('@settings/blocked/settings-users-blocked.component').then(
      (file) => file.SettingsUsersBlockedComponent,
    ),
  ),
  guarded(RoutePaths.appSettingsUserAccount, 2, () =>
    import('@settings/profile/settings-user-account.component').then(
      (file) => file.SettingsUserAccountComponent,
    ),
  ),
  guarded(RoutePaths.appSettingsChangePassword, 1, () =>
    import('@settings/password/settings-change-password.component').then(
      (file) => file.SettingsChangePasswordComponent,
    ),
  ),
  guarded(RoutePaths.appSettingsZentory, 1, () =>
    import('@settings/info/settings-info.component').then((file) => file.SettingsInfoComponent),
  ),
  guarded(RoutePaths.appSettingsPrivacy, 1, () =>
    import('@login/privacy/settings-privacy/settings-privacy.component').then(
      (file) => file.SettingsPrivacyComponent,
    ),
  ),
  guarded(RoutePaths.externalIframe, 1, () =>
    import('@shell/frame/external-iframe/external-iframe.component').then(
      (file) => file.ExternalIframeComponent,
    ),
  ),
  guarded(
    RoutePaths.privacyAgreements,
    1,
    () =>
      import('@login/privacy/privacy-agreement/privacy-agreement.component').then(
        (file) => file.PrivacyAgreementComponent,
      ),
    { ignoreBack: true },
  ),
  { path: '**', redirectTo: '' },
];

/**
 * `forChild` adds the routes without providing the router a second time; that belongs to the root
 * of the app.
 */
@NgModule({ imports: [RouterModule.forChild(routes)] })
export class BaseRoutingModule {}
