/** The user's own record. */
export interface Account {
  readonly id: number;
  readonly username: string;
  readonly first_name: string;
  readonly last_name: string;
  readonly shortcut: string;
  readonly email: string | null;
  readonly language: string;
  /** The language into which content is translated by itself, if any. */
  readonly language_automated_translation?: string | null;
  readonly language_preferred_translation?: string | null;
  readonly slogan: string;
  readonly phone: string;
  readonly phone_mobile: string;
  readonly birthday: string | null;
  readonly is_birthday_shown: boolean;
  readonly is_email_shown: boolean;
  readonly notification_push_enabled: boolean;
  readonly notification_email_enabled: boolean;
  readonly department: number | null;
  readonly location: number | null;
  readonly profile_image_url: string;
  readonly detail_profile_image_url: string;
  readonly is_admin: boolean;
  /** False until the first login is completed. */
  readonly is_ever_logged_in: boolean;
  /** Content can be reported and users blocked. */
  readonly is_report_content_option: boolean;
  readonly password_expiration: string | null;
  readonly module_infos: {
    readonly appreciation?: { readonly can_create: boolean };
    readonly poll?: { readonly can_create: boolean };
    readonly forms?: { readonly can_create: boolean };
    readonly timeline?: {
      readonly timeline_can_create: boolean;
      readonly resource_can_create: boolean;
    };
  };
}

/** A chat or channel whose push messages differ from the user's general choice. */
export interface PushException {
  readonly id: number;
  readonly is_message_enabled: boolean;
  readonly category: 'push';
  readonly object_info: {
    readonly type: 'chat' | 'channel';
    readonly id: number;
    readonly title: string;
    /** "is_hideable" for a channel that can be hidden, else empty. */
    readonly additional_info: string;
  };
}

export interface PushExceptionRequest {
  readonly type: 'chat' | 'channel';
  readonly id: number;
  readonly category: 'push';
  readonly is_message_enabled: boolean;
}

export interface Absence {
  readonly id: number;
  readonly start: string;
  readonly end: string | null;
  /** Shown to colleagues while the user is away. */
  readonly message: string | null;
}

export interface PrivacyPolicy {
  /** Names the policy in requests. */
  readonly token: string;
  readonly is_needed: boolean;
  readonly replacing_policy_token: string | null;
  readonly created_at: string;
  readonly content: readonly {
    readonly language: string;
    readonly title: string;
    readonly content: string;
  }[];
  readonly agreement: {
    readonly agreement: boolean;
    readonly updated_at: string;
  } | null;
}

/** What the server says of a refused form: a list of problems for each field. */
export type ApiErrorBody = Readonly<
  Record<string, readonly { readonly code: string; readonly message?: string }[] | undefined>
>;

export interface PasswordChange {
  readonly password: string;
  readonly password_confirmation: string;
  readonly password_current?: string;
}

/** Where to send what somebody forgot. */
export interface RecoveryRequest {
  readonly email: string;
  /** The company, when a hub knows the address in several. */
  readonly client_id?: number | null;
}
