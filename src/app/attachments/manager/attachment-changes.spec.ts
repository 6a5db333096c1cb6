/*
 * Checks how an editor's groups are split into what is sent, kept and removed on saving. The
 * entries mix stored and new pictures, cropped and whole, because numbering depends on that mix.
 */
import { createAttachmentGroup } from '../attachment.model';
import { imageChanges, ImageUpload, newFiles, removedIds } from './attachment-changes';

/**
 * The data URL holds the text "crop" instead of a picture, so a file's content tells whether the
 * crop or the whole file is sent.
 */
const cropData = {
  left: 0,
  top: 0,
  width: 9,
  height: 9,
  base64: `data:image/jpeg;base64,${btoa('crop')}`,
};

function read(uploads: readonly ImageUpload[]) {
  return Promise.all(
    uploads.map(async ({ file, ordering }) => [file.name, await file.text(), ordering]),
  );
}

describe('what an editor sends', () => {
  it('numbers kept pictures among themselves and new ones among all, and sends a crop anew', async () => {
    const group = createAttachmentGroup('image', [
      { id: 1, url: '/a.jpg' },
      { file: new File(['whole'], 'b.png'), cropData: null },
      { id: 3, url: '/media/c.jpg?from=a/b', cropData },
      { file: new File(['whole'], 'd.png'), cropData },
      { id: 4, url: '/e.jpg' },
    ]);

    // Stored picture 2 is no longer in the group, and 3 is cropped; both must end up among the
    // removed ids.
    const changes = imageChanges(group, [{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }]);

    // Places among all five entries, counted from 0.
    expect(await read(changes.added)).toEqual([
      ['b.png', 'whole', 1],
      ['d.png', 'crop', 3],
    ]);
    // Among the kept ids 1, 3 and 4, the cropped 3 has place 1. Its name comes from the address
    // without the query, though that contains a slash as well.
    expect(await read(changes.cropped)).toEqual([['c.jpg', 'crop', 1]]);
    expect(changes.kept).toEqual([
      { id: 1, ordering: 0 },
      { id: 4, ordering: 2 },
    ]);
    expect(changes.removedIds).toEqual([2, 3]);
  });

  it('tells new files from kept and removed ones', () => {
    const file = new File([], 'new.pdf');
    const group = createAttachmentGroup('file', [{ id: 1, file: { name: 'old.pdf' } }, { file }]);

    expect(newFiles(group)).toEqual([file]);
    expect(removedIds(group, [{ id: 1 }, { id: 2 }])).toEqual([2]);
  });
});
