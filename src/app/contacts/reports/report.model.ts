import { ContactRecord } from '../contact.model';

/** What can be reported, and who can be blocked. */
export interface ReportData {
  readonly object_id: number | null;
  readonly object_type: 'user' | 'message' | 'post' | 'comment' | null;
  /** Names the object in the question. */
  readonly label: string;
  /** Offers to block this person. */
  readonly user?: ContactRecord;
  /** The reported object itself. */
  readonly data?: unknown;
}

export interface BlockedUserRecord {
  /** The id of the block, not of the user. */
  readonly id: number;
  readonly block_user_info: ContactRecord;
  readonly created_at: string;
}

/** A report of the user that nobody has looked into yet. */
export interface ReportRecord {
  readonly id: number;
  readonly object_type: ReportData['object_type'];
  readonly object_id: number;
}

export interface ReportReply {
  /** False when the object has been checked already. */
  readonly success: boolean;
  readonly report: ReportRecord | null;
  readonly additional: 'reported' | 'report_removed' | '';
}
