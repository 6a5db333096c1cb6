import { stillToSend } from '@core/server/still-to-send';
import {
  FormContentItem,
  FormFieldAnswer,
  FormFieldContentType,
  PeriodAnswer,
  UploadAnswer,
} from './form-field.model';

export const EMPTY_PERIOD: PeriodAnswer = { content_from: null, content_until: null };

const NOTHING_PENDING = { images_new: [], images_remove: [], files_new: [], files_remove: [] };
export const EMPTY_UPLOAD: UploadAnswer = { images: [], files: [], ...NOTHING_PENDING };

const EMPTY_ANSWERS: Partial<Record<FormFieldContentType, FormFieldAnswer>> = {
  formtext: { content: null },
  formnumber: { content: null },
  formrating: { content: null },
  formemail: { content: null },
  formsignature: { content: null },
  formdate: EMPTY_PERIOD,
  formtime: EMPTY_PERIOD,
  formdatetime: EMPTY_PERIOD,
  formmultiplechoice: [],
  formupload: EMPTY_UPLOAD,
};

/** The item's answer, or the empty one of its kind; null for an item that takes none. */
export function answerOf({
  content_type,
  content_values,
}: FormContentItem): FormFieldAnswer | null {
  return content_values?.answer ?? EMPTY_ANSWERS[content_type] ?? null;
}

/** Puts in what the server has stored; of an upload, nothing of that is pending any more. */
export function withAnswer(item: FormContentItem, stored: FormFieldAnswer | null): FormContentItem {
  const answer =
    stored && item.content_type === 'formupload' ? { ...stored, ...NOTHING_PENDING } : stored;
  return { ...item, content_values: { ...item.content_values, answer } };
}

/** Puts the stored files into an upload, and leaves what is pending, less what has arrived since it was `sent`. */
export function withStoredFiles(
  item: FormContentItem,
  stored: FormFieldAnswer | null,
  sent?: FormContentItem,
): FormContentItem {
  const { images, files } = { ...EMPTY_UPLOAD, ...(stored as UploadAnswer | null) };
  const shown = answerOf(item) as UploadAnswer;
  const former = sent && (answerOf(sent) as UploadAnswer);
  const answer = {
    ...shown,
    images,
    files,
    images_new: stillToSend(shown.images_new, former?.images_new, former?.images, images),
    files_new: stillToSend(shown.files_new, former?.files_new, former?.files, files),
  };
  return { ...item, content_values: { ...item.content_values, answer } };
}
