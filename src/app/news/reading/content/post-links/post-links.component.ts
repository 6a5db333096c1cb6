/*
 * Prepares what the template lists under a post: its documents, each joined with an address or the
 * key of a problem text, and its forms, timeslots and polls, grouped with an icon and a route.
 * Both lists are computed from the inputs, so a new post or translation rebuilds them. Taps on
 * files go to the file transfer service instead of the browser's own link handling.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { LinkBoxComponent } from '@attachments/display/link-box.component';
import { LinkRowComponent } from '@attachments/display/link-row.component';
import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { safeAddress } from '@core/safety/safe-address';
import { describeFile } from '@shell/widgets/text/describe-file';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { NewsPost, PostDocument, PostFile, PostTranslation, TitledLink } from '../../../news.model';

/** What a post has attached, and what it links to in other parts of the app. */
@Component({
  selector: 'zen-base-post-links',
  imports: [LinkBoxComponent, LinkRowComponent, RouterLink, TranslatePipe, TruncatePipe],
  templateUrl: './post-links.component.html',
  styleUrl: './post-links.component.scss',
})
export class PostLinksComponent {
  private readonly _fileTransferService = inject(FileTransferService);

  readonly post = input.required<NewsPost>();
  readonly translation = input<PostTranslation | null>(null);

  /**
   * A missing list counts as empty. Each document is copied together with what openingOf found, so
   * the post itself stays unchanged.
   */
  protected readonly documents = computed(() =>
    (this.post().documents ?? []).map((document) => ({ ...document, ...openingOf(document) })),
  );
  /** Everything that has a page of its own. */
  protected readonly pages = computed(() => {
    // A timeslot without its item is dropped, as there is no name to show. Kinds left without
    // links are filtered out at the end, so a post with two polls and nothing else yields just the
    // polls group.
    const { forms, timeslots, polls } = this.post();
    const translation = this.translation();
    return [
      {
        kind: 'forms',
        icon: 'form',
        route: '/forms/menu',
        links: titled(forms, translation?.forms),
      },
      {
        kind: 'timeslots',
        icon: 'timeline_outline',
        route: '/timeline/detail',
        links: (timeslots ?? []).flatMap(({ id, item }) => (item ? { id, title: item.name } : [])),
      },
      {
        kind: 'polls',
        icon: 'poll',
        route: '/polls/detail',
        links: titled(polls, translation?.polls),
      },
    ].filter(({ links }) => links.length);
  });
  protected readonly describeFile = describeFile;
  protected readonly safeAddress = safeAddress;

  protected download(event: Event, { path }: PostFile): void {
    event.preventDefault();
    this._fileTransferService.download(path);
  }
}

/** What stands for a document: its name, or why it can't be opened. */
function openingOf({ type, item, has_permission, is_existing }: PostDocument): {
  readonly address?: string | null;
  readonly problem?: string;
} {
  // The order decides the message: a permitted document without its item counts as not existing,
  // while one that exists but isn't permitted passes on to the next check.
  if (!is_existing || (has_permission && !item)) {
    return { problem: `attachments.doesnt_exist_${type}` };
  }
  if (!has_permission) {
    return { problem: `attachments.no_permission_${type}` };
  }
  // Files alone get an address; other types carry neither an address nor a problem.
  return type === 'file' ? { address: safeAddress(item?.file) } : {};
}

/** The links under their translated titles, as far as there are any. */
function titled(
  links: NewsPost['forms'],
  translations: PostTranslation['forms'],
): readonly TitledLink[] {
  // Translations are matched by id, not by position. Links 1 and 2 with a translation for 2 alone
  // give the original 1 and the translated 2, in the order of the links.
  return (links ?? []).map((link) => translations?.find(({ id }) => id === link.id) ?? link);
}
