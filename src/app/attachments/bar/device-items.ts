import { TranslatePipe } from '@core/i18n/translate.pipe';
import { AttachmentBarItem } from '../attachment.model';

/** The entries that open the device's file chooser. A host with `items` of its own starts from them. */
export function deviceItems(
  translatePipe: TranslatePipe,
): Readonly<Record<'photo' | 'file' | 'video', AttachmentBarItem>> {
  const title = (key: string) => translatePipe.transform(`attachement_bar.${key}`, 'elements');
  return {
    photo: {
      title: title('photos'),
      icon: 'photo.svg',
      type: 'image',
      id: 'photo',
      multiple: true,
    },
    file: { title: title('files'), icon: 'file.svg', type: 'file', id: 'file', multiple: true },
    video: {
      title: title('video'),
      icon: 'video.svg',
      type: 'video',
      id: 'video',
      multiple: false,
    },
  };
}
