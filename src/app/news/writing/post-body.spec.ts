/*
 * Flattens the `FormData` from `postBody` into "name=value" strings, so that the order of entries,
 * repeated names and left-out entries can be compared as one array. Whether `STORED` is passed
 * decides between the form of a new post and that of an edit.
 */
import { AttachmentEntry, createAttachmentGroup } from '@attachments/attachment.model';
import { NewsPost } from '../news.model';
import { PostAttachments, postBody } from './post-body';

const FIELDS = {
  title: 'Party',
  content: '',
  channel: null,
  is_markdown_enabled: false,
  publish_from: null,
};
const CROP = { left: 0, top: 0, width: 50, height: 50, base64: 'data:image/jpeg;base64,AAAA' };
/**
 * Null polls and the absent timeslots and documents both stand for "there were none".
 */
const STORED = {
  images: [{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }],
  videos: [{ id: 5 }],
  attachements: [{ id: 6 }],
  forms: [{ id: 7 }],
  polls: null,
} as unknown as NewsPost;

function sent(
  images: readonly AttachmentEntry[],
  stored?: NewsPost,
  documents: readonly AttachmentEntry[] = [],
): string[] {
  // Each call makes a fresh, empty group.
  const none = () => createAttachmentGroup('file');
  const attachments: PostAttachments = {
    attachedImages: () => createAttachmentGroup('image', images),
    attachedFiles: none,
    attachedVideos: none,
    attachedDocuments: () => createAttachmentGroup('document', documents),
    attachedForms: none,
    attachedPolls: none,
    attachedTimeslots: none,
  };
  return [...postBody(FIELDS, attachments, stored)].map(
    ([name, value]) => `${name}=${value instanceof File ? value.name : value}`,
  );
}

describe('postBody', () => {
  it('sends a new post with every list of links', () => {
    expect(sent([{ file: new File([], 'b.png'), cropData: CROP }])).toEqual([
      'title=Party',
      'content=',
      'channel=null',
      'is_markdown_enabled=false',
      'publish_from=null',
      'images=b.png',
      'forms=[]',
      'timeslots=[]',
      'documents=[]',
      'polls=[]',
    ]);
  });

  // One link remains after filtering, so the list is sent although `STORED` has no documents.
  it('leaves out a document that is gone', () => {
    const documents = [
      { type: 'file', item: null },
      { type: 'folder', item: { id: 8 } },
    ];
    expect(sent([], STORED, documents)).toContain('documents=[{"type":"folder","item":{"id":8}}]');
  });

  it('tells what an edit removed, added and cropped, and empties only the links that there were', () => {
    const images = [
      { id: 1 },
      { file: new File([], 'b.png') },
      { id: 3 },
      { id: 2, url: '/media/c.jpg?size=2', cropData: CROP },
    ];
    // The slice drops the five plain fields. Image 2 was cropped, so it's removed and uploaded
    // again as c.jpg, ahead of the added b.png; image 4 is simply missing, hence [2,4]. The
    // expected positions equal the number of kept images ahead: 0 for image 1, 1 for b.png and
    // image 3, 2 for c.jpg. Only forms had a link to empty.
    expect(sent(images, STORED).slice(5)).toEqual([
      'attachements_remove=[6]',
      'videos_remove=5',
      'images=c.jpg',
      'images=b.png',
      'images_ordering=[2,1]',
      'images_existing_ordering=[{"id":1,"ordering":0},{"id":3,"ordering":1}]',
      'images_remove=[2,4]',
      'forms=[]',
    ]);
  });
});
