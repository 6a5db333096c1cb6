/*
 * Converts a stored resource into the draft that the editor changes, and the draft into the form
 * that is sent. Pictures and permissions are one field each in the draft and are split into the
 * server's fields on the way out.
 */
import { AttachmentGroup } from '@attachments/attachment.model';
import { ImageFields, ResourceForm, ResourceRecord } from '../../timeline.model';
import { imageFieldsOf, imageGroupOf } from '../../timelines/wire/image-fields';
import { permissionFieldsOf, Permissions, permissionsOf } from '../permissions/permissions';

/** A resource as its editor holds it. */
export interface ResourceDraft extends Omit<
  ResourceForm,
  keyof ImageFields | 'permission_option' | 'permission_channel'
> {
  readonly images: AttachmentGroup;
  readonly permissions: Permissions;
}

/**
 * Without arguments this is the draft of a new resource. Null lists and descriptions become empty
 * ones, so the inputs needn't handle null.
 */
export function draftOf(resource?: ResourceRecord, permissions = permissionsOf()): ResourceDraft {
  return {
    name: resource?.name ?? '',
    description: resource?.description ?? '',
    color: resource?.color ?? '#0000FF',
    images: imageGroupOf(resource?.images),
    datetime_availabilities: resource?.datetime_availabilities ?? [],
    weekly_availabilities: resource?.weekly_availabilities ?? [],
    permissions,
  };
}

/**
 * `stored` supplies the pictures from which the changes are told; null means that there were none
 * before.
 */
export function formOf(
  { images, permissions, ...fields }: ResourceDraft,
  stored: ResourceRecord | null,
): ResourceForm {
  return {
    ...fields,
    ...imageFieldsOf(images, stored?.images),
    ...permissionFieldsOf(permissions),
  };
}
