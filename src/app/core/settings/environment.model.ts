/** The project at the cloud messaging service through which push messages reach a browser. */
export interface CloudSettings {
  readonly apiKey: string;
  readonly authDomain: string;
  readonly databaseURL: string;
  readonly projectId: string;
  readonly storageBucket: string;
  readonly messagingSenderId: string;
}

/** A build without such a project. */
export const DefaultCloudSettings: Partial<CloudSettings> = {};

export interface LanguageOption {
  readonly value: string;
  readonly text: string;
}

/** What a build of the app is told about its installation. */
export interface EnvironmentSettings {
  /** Where the REST server is; a hub tells the address at login instead. */
  readonly api?: { readonly url: string };
  readonly oauthURL?: string;
  readonly oauthTokenEndpoint?: string;
  readonly oauthGrantType?: string;
  readonly oauthClientId?: string;
  /** Present in a build for many companies: the central login that knows whose user somebody is. */
  readonly hubLoginUrl?: string;
  readonly hubCheckUsernameUrl?: string;
  readonly hubForgotAccountUrl?: string;
  readonly hubForgotPasswordUrl?: string;
  /** Last part of the address that tells when the server settings changed. */
  readonly settingsLastUpdateKey?: string;
  readonly nativeApp?: boolean;
  /** The details of colleagues stay closed. */
  readonly disabledContacts?: boolean;
  readonly languages?: readonly LanguageOption[];
  readonly version?: string;
  readonly cloudSettings?: Partial<CloudSettings>;
}
