/*
 * Sorts files into a draft by the extension of their names. It takes them one by one, and a
 * picture waits for its preview.
 */
import { photoPreview } from '@attachments/bar/photo-preview';
import { ChatDraft } from './chat-draft.service';

const ChatImageExtensions = ['gif', 'jpeg', 'jpg', 'png', 'webp'];
const ChatVideoExtensions = ['mp4', 'm4v', 'ogg', '3gp', 'm4a', 'mkv', 'mov'];

/** Adds pasted or dropped files as what their names say. Gives the names of unreadable pictures. */
export async function addFiles(
  draft: Pick<ChatDraft, 'content' | 'change'>,
  files: readonly File[],
): Promise<string[]> {
  const unreadable: string[] = [];
  for (const file of files) {
    const extension = file.name.split('.').at(-1)?.toLowerCase() ?? '';
    if (ChatImageExtensions.includes(extension)) {
      const preview = await photoPreview(file);
      if (preview) {
        // Reading the images after the wait keeps those that were added to the draft meanwhile.
        draft.change({ images: [...draft.content().images, { file, preview }] });
      } else {
        unreadable.push(file.name);
      }
    } else if (ChatVideoExtensions.includes(extension) && !draft.content().video) {
      draft.change({ video: file });
    } else {
      // A second video ends up here as well, since the draft holds just one.
      draft.change({ files: [...draft.content().files, file] });
    }
  }
  return unreadable;
}
