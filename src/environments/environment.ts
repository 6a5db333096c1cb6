import { EnvironmentSettings } from '@core/settings/environment.model';
import { languages, version } from './common';

/** A build for one company, whose server also delivers the app. */
export const environment: EnvironmentSettings = {
  api: { url: '/api' },
  oauthURL: '/oauth',
  oauthTokenEndpoint: '/token',
  oauthGrantType: 'password',
  oauthClientId: 'zentory-app',
  settingsLastUpdateKey: 'last_update',
  languages,
  version,
};
