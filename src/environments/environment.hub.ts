import { EnvironmentSettings } from '@core/settings/environment.model';
import { languages, version } from './common';

/** A build for many companies: a central login tells the server of each. */
export const environment: EnvironmentSettings = {
  hubLoginUrl: '/hub/login',
  hubCheckUsernameUrl: '/hub/check_username',
  hubForgotAccountUrl: '/hub/request_username',
  hubForgotPasswordUrl: '/hub/request_password_reset',
  settingsLastUpdateKey: 'last_update',
  languages,
  version,
};
