import { AttachmentGroup, createAttachmentGroup } from '@attachments/attachment.model';
import { imageChanges } from '@attachments/manager/attachment-changes';
import { ImageFields, StoredImage } from '../../timeline.model';

/** The pictures of an event or a resource, for an attachments manager. */
export function imageGroupOf(stored?: readonly StoredImage[] | null): AttachmentGroup {
  return createAttachmentGroup(
    'image',
    stored?.map(({ id, item }) => ({ id, url: item?.path })),
  );
}

/** What became of them in the manager, for the server. */
export function imageFieldsOf(
  group: AttachmentGroup,
  stored?: readonly StoredImage[] | null,
): ImageFields {
  const { added, cropped, kept, removedIds } = imageChanges(group, stored);
  const uploads = [...added, ...cropped];
  return {
    images: uploads.map(({ file, ordering }) => ({ file, ordering, name: file.name })),
    images_ordering: uploads.map(({ ordering }, index) => ({ ordering, index })),
    images_ordering_existing: kept.map(({ ordering, id }) => ({ ordering, id })),
    images_remove: removedIds,
  };
}
