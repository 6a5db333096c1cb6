/*
 * Shows saved links as rows with an icon, a text and, for attached files, a size note, and settles
 * what a tap does. Tables keyed by the link's type drive it: they give the route, the field with
 * the download address, and the icon with the field for the text. A tap is first reported through
 * the output and then, if navigation is on, starts a download or opens a page. A type that the
 * tables lack falls back on a default icon and an empty text, and its tap is only reported.
 */
import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeAddress } from '@core/safety/safe-address';
import { describeFile } from '@shell/widgets/text/describe-file';
import { AttachmentLink } from '../../attachment.model';
import '../../attachments.texts';
import { LinkBoxComponent } from '../link-box.component';
import { LinkRowComponent } from '../link-row.component';

/**
 * Partial makes every lookup possibly undefined, so the compiler asks for a fallback where a
 * link's type is not in the table.
 */
type ByType<T> = Readonly<Partial<Record<string, T>>>;

export const AttachmentRouteByType: ByType<string> = {
  timeslotattachment: 'timeline/detail',
  formattachment: 'forms/menu',
  pollattachment: 'polls/detail',
  folder: 'documents',
};

/** The field of a link's item that holds the address of its file. */
export const AttachmentDownloadField: ByType<'path' | 'url'> = {
  fileattachment: 'path',
  file: 'url',
};

const FACES: ByType<{ readonly icon: string; readonly text: 'name' | 'title' }> = {
  fileattachment: { icon: 'attachements.svg', text: 'name' },
  timeslotattachment: { icon: 'timeline_outline.svg', text: 'name' },
  formattachment: { icon: 'form.svg', text: 'title' },
  pollattachment: { icon: 'poll.svg', text: 'title' },
  folder: { icon: 'docs_folder.svg', text: 'title' },
  file: { icon: 'docs_file.svg', text: 'title' },
};

/**
 * One titled list of what a saved object links to; a tap opens the page or downloads the file. The
 * host leaves it out when the list is empty.
 *
 * ```html
 * <zen-base-attachment-list [title]="'link_forms' | translate: 'attachments'" [attachments]="forms" />
 * ```
 */
@Component({
  selector: 'zen-base-attachment-list',
  imports: [LinkBoxComponent, LinkRowComponent],
  templateUrl: './attachment-list.component.html',
  styleUrl: './attachment-list.component.scss',
})
export class AttachmentListComponent {
  private readonly _fileTransferService = inject(FileTransferService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly title = input<string | null>(null);
  readonly attachments = input<readonly AttachmentLink[] | null | undefined>([]);
  /** When false, a tap is only reported. */
  readonly navigate = input(true);
  readonly color = input('var(--style_news_channel_color_all)');
  readonly attachmentClicked = output<AttachmentLink>();

  protected iconOf({ type }: AttachmentLink): string {
    return FACES[type]?.icon ?? 'attachements.svg';
  }

  protected getAttachmentTitle({ type, has_perm, item }: AttachmentLink): string {
    // Permission is checked before existence in the wording: a link that has neither permission
    // nor item says "no permission", not "no longer exists".
    if (!has_perm || !item) {
      const problem = has_perm ? 'not_existing' : 'no_permission';
      return this._translatePipe.transform(problem, 'attachments');
    }
    const face = FACES[type];
    return (face && item[face.text]) ?? '';
  }

  protected getAttachmentDescription({ type, item }: AttachmentLink): string | null {
    // The check narrows only the property, not the item, so the size is written into the copy
    // again to hand over a sure number. A docx of 1536 bytes gives "(DOCX 2 KB)".
    return type === 'fileattachment' && typeof item?.size_bytes === 'number'
      ? `(${describeFile({ ...item, size_bytes: item.size_bytes })})`
      : null;
  }

  protected getAttachmentHref({ type, has_perm, item }: AttachmentLink): string | null {
    const field = AttachmentDownloadField[type];
    // Null without permission and for types that have no download field. Otherwise the address has
    // to pass `safeAddress`; an empty result means that a tap downloads nothing.
    return has_perm && field ? safeAddress(item?.[field]) : null;
  }

  protected handleAttachmentClicked(event: Event, link: AttachmentLink): void {
    // Keeps the browser from following the link by itself, which would bypass `navigate` and the
    // download service.
    event.preventDefault();
    this.attachmentClicked.emit(link);
    if (this.navigate()) {
      this._navigateAttachment(link);
    }
  }

  private _navigateAttachment(link: AttachmentLink): void {
    const route = AttachmentRouteByType[link.type];
    const address = this.getAttachmentHref(link);
    // A download goes before a route. No type is in both tables, so a file whose address was
    // refused has no page to fall back on, and nothing opens. A folder with id 4 has no address
    // and leads to `/documents/4`.
    if (address) {
      this._fileTransferService.download(address);
    } else if (route && link.has_perm && link.item) {
      void this._router.navigate([`/${route}`, link.item.id]);
    }
  }
}
