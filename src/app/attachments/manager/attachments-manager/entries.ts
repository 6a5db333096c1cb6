/*
 * Turns what a picker hands over into entries of one group, and finds the title, name and icon
 * under which groups and entries are shown. The functions keep no state; those that need texts get
 * the translate pipe from the caller. Texts of a feature are looked up first, with the general
 * attachment texts as a fallback.
 */
import { TranslatePipe } from '@core/i18n/translate.pipe';
import {
  AttachedObjects,
  AttachmentEntry,
  AttachmentGroup,
  AttachmentType,
  createAttachmentGroup,
} from '../../attachment.model';
import '../../attachments.texts';
import { deviceItems } from '../../bar/device-items';
import { isPickerType, PICKER_KINDS } from '../../picker/picker-kinds';

interface NamedRecord {
  readonly id: number;
  readonly title?: string;
  readonly name?: string;
}

/**
 * Keyed by the id of the bar's item, which isn't always the group's type: 'forms' leads to 'form'.
 */
const LINK_TYPES: Readonly<Partial<Record<string, AttachmentType>>> = {
  forms: 'form',
  poll: 'poll',
  timeslot: 'timeslot',
};

/** What a picker has handed over, as entries of the group where they belong. */
export function selectedEntries({ item, objects }: AttachedObjects): AttachmentGroup | null {
  // Puts files before folders and keeps the order within each kind: folder a, file b, folder c
  // become b, a, c. Objects of another type are left out.
  if (item.id === 'documents') {
    const documents = objects as readonly AttachmentEntry[];
    return createAttachmentGroup(
      'document',
      ['file', 'folder'].flatMap((kind) => documents.filter(({ type }) => type === kind)),
    );
  }
  const type = LINK_TYPES[item.id];
  if (!type) {
    return null;
  }
  // Timeslots carry their text in `name`, forms and polls in `title`; both end up as the entry's
  // `name`.
  const entries = (objects as readonly NamedRecord[]).map((record) => ({
    type,
    item: record,
    id: record.id,
    name: type === 'timeslot' ? record.name : record.title,
    existing: false,
  }));
  return createAttachmentGroup(type, entries);
}

export function groupTitle(type: AttachmentType, translatePipe: TranslatePipe): string {
  // Images, videos and files come from the device and take the title of their bar item, where
  // images go by the key 'photo'.
  if (!isPickerType(type)) {
    return deviceItems(translatePipe)[type === 'image' ? 'photo' : type].title;
  }
  // The texts of a feature that is switched off have never come.
  return (
    translatePipe.find(...PICKER_KINDS[type].title) ??
    translatePipe.transform(`link_${type}s`, 'attachments')
  );
}

/** The name, or why there is none. */
export function entryName(entry: AttachmentEntry, translatePipe: TranslatePipe): string {
  const { file, name, item, type, has_permission } = entry;
  if (file || item) {
    return file?.name ?? name ?? '';
  }
  // Only an explicit false counts as forbidden; an entry without the field is reported as not
  // existing. A forbidden form first looks for `attachments.no_permission_form`, then for the
  // general text.
  const isForbidden = has_permission === false;
  const problem = `attachments.${isForbidden ? 'no_permission' : 'doesnt_exist'}_${type}`;
  return (
    translatePipe.find(problem, 'news_channel') ??
    translatePipe.transform(isForbidden ? 'no_permission' : 'not_existing', 'attachments')
  );
}

export function entryIcon(group: AttachmentType, { type }: AttachmentEntry): string {
  if (group === 'document') {
    return type === 'folder' ? 'docs_folder.svg' : 'docs_file.svg';
  }
  return isPickerType(group) ? PICKER_KINDS[group].icon : 'attachements.svg';
}
