/** A user of the installation as colleagues see them. Lists carry only what they show. */
export interface ContactRecord {
  readonly id: number;
  readonly updated_at?: string;
  readonly first_name: string;
  readonly last_name: string;
  /** Initials; the first letters of the names when empty. */
  readonly shortcut?: string;
  readonly position?: string;
  readonly department?: string;
  readonly location?: string;
  readonly slogan?: string;
  /** Ids of the news channels that the user belongs to. */
  readonly channels?: readonly number[];
  readonly language?: string;
  readonly birthday?: string | null;
  readonly is_birthday_shown?: boolean;
  readonly phone?: string;
  readonly phone_mobile?: string;
  readonly email?: string;
  readonly username?: string;
  readonly is_absent?: boolean;
  readonly absence_messages?: readonly string[];
  readonly tags?: readonly string[];
  readonly profile_image_url?: string | null;
  readonly detail_profile_image_url?: string | null;
  readonly is_hidden?: boolean;
  /** A former user: no profile, and the names may be null, so show them through `personName`. */
  readonly is_deleted?: boolean;
}

/** A department, location or position. */
export interface TitledRecord {
  readonly id: number;
  readonly title: string;
}

export type DepartmentRecord = TitledRecord;
export type LocationRecord = TitledRecord;
export type PositionRecord = TitledRecord;

/** Which part of the directory is wanted; without a limit, all who fit. */
export interface ContactQuery {
  readonly limit?: number;
  readonly offset?: number;
  readonly search?: string;
  readonly channel_ids?: readonly number[] | number;
  readonly user_ids?: readonly number[] | number;
  readonly location_ids?: readonly number[];
  readonly position_ids?: readonly number[];
  readonly department_ids?: readonly number[];
}
