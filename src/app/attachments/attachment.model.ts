/** The kinds of attachment, and the groups in which an editor keeps them. */
export const AttachmentType = {
  image: 'image',
  file: 'file',
  document: 'document',
  form: 'form',
  poll: 'poll',
  video: 'video',
  timeslot: 'timeslot',
} as const;
export type AttachmentType = (typeof AttachmentType)[keyof typeof AttachmentType];

/** One entry of an attachment bar. */
export interface AttachmentBarItem {
  /** Already translated. */
  readonly title: string;
  /** A file in "assets/icons/". */
  readonly icon: string;
  /** A picker's selection comes as "documents" or "forms", its entry is "document" or "form". */
  readonly type: AttachmentType | 'documents' | 'forms';
  readonly id: string;
  /** The file chooser takes several files. */
  readonly multiple: boolean;
}

/** Files that were chosen on the device, or dropped. */
export interface AttachedFiles {
  readonly event: { readonly target: { readonly files: readonly File[] } };
  readonly item: AttachmentBarItem;
  /** For photos the preview of each file, as a data URL at the file's position; else empty. */
  readonly base64: readonly string[];
}

/** What was chosen in a feature's picker; `item.id` tells whose records `objects` are. */
export interface AttachedObjects {
  readonly event: null;
  readonly item: AttachmentBarItem;
  readonly objects: readonly object[];
}

/** What a bar hands to its host; `event` tells the two apart. */
export type AttachedEvent = AttachedFiles | AttachedObjects;

/** The chosen area of a picture. */
export interface ImageCrop {
  /** These four are in percent of the picture. */
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
  /** The area in the picture's own resolution, as a JPEG data URL. */
  readonly base64: string;
}

/** Stands for a file or video that the server has already. */
export interface KeptFile {
  readonly name?: string;
  /** In bytes. */
  readonly size?: number;
  /** Where a video lies, under either name. */
  readonly url?: string;
  readonly video?: string;
}

/** One attachment in an editor. A picture, video or file that has an `id` is on the server already. */
export interface AttachmentEntry {
  readonly id?: number;
  readonly existing?: boolean;
  readonly file?: File | KeptFile;
  /** Where a kept picture lies. */
  readonly url?: string;
  /** The preview of a new picture. */
  readonly base64?: string;
  readonly cropData?: ImageCrop | null;
  /** "file" or "folder" for a document, else the type of the group. */
  readonly type?: string;
  /** The record of a document, form, poll or timeslot; none when it is gone or forbidden. */
  readonly item?: { readonly id: number } | null;
  readonly name?: string;
  /** False says why a document has no `item`. */
  readonly has_permission?: boolean;
}

export interface AttachmentGroup {
  readonly type: AttachmentType;
  /** In the order in which they are shown. */
  readonly attachements: readonly AttachmentEntry[];
}

export function createAttachmentGroup(
  type: AttachmentType,
  attachements: readonly AttachmentEntry[] = [],
): AttachmentGroup {
  return { type, attachements };
}

/** What a saved object, such as an event, links to. */
export interface AttachmentLink {
  /**
   * "fileattachment", "formattachment", "pollattachment", "timeslotattachment", or "file" or "folder"
   * of the documents.
   */
  readonly type: string;
  readonly has_perm: boolean;
  /** Null when it is gone. */
  readonly item: {
    readonly id: number;
    readonly name?: string;
    readonly title?: string;
    readonly path?: string;
    readonly url?: string;
    readonly size_bytes?: number;
    readonly extension?: string | null;
  } | null;
}

/** A picture of a saved object. */
export interface AttachmentImage {
  readonly id: number;
  readonly item: { readonly path: string } | null;
}
