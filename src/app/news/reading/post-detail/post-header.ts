import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { showTitle } from '@shell/page/slots/page-frame';
import { shortMarkup } from '@shell/widgets/text/short-markup';
import { NewsChannelService } from '../../channels/news-channel.service';
import { NewsPost } from '../../news.model';
import { colorOf, ownerNameOf } from '../../posts/post-content';
import { plainTitle } from '../../posts/titles/plain-title.pipe';

const TEXT_LENGTH = 20;
const TITLE_LENGTH = 30;

/** The post that the header names. */
export interface HeaderPost {
  readonly post: NewsPost;
  /** The title as it is shown, perhaps translated. */
  readonly title: string;
  readonly hasBackLink: boolean;
}

/** Names the post in the header, and the tab to which it belongs, for as long as there is one. */
export function showPostHeader(shown: () => HeaderPost | null): void {
  const translatePipe = inject(TranslatePipe);
  const tab = toSignal(inject(NewsChannelService).getCurrentChannel$, { requireSync: true });
  showTitle(() => {
    const { type } = tab();
    const header = shown();
    if (!header) {
      return null;
    }
    const { channel_info } = header.post;
    const key = type === 'unpublished' ? 'detail_post_schedule.unpublished' : type;
    const text =
      type === 'channel'
        ? (channel_info?.name ?? '')
        : translatePipe.transform(key, 'news_channel');
    const owner = ownerNameOf(header.post);
    return {
      text: shortMarkup(text.toUpperCase(), TEXT_LENGTH),
      subText:
        shortMarkup(plainTitle(header.title), TITLE_LENGTH) +
        // Former colleagues have no name.
        (owner && ` <span>|&nbsp;${shortMarkup(owner, TEXT_LENGTH)}</span>`),
      color: type === 'channel' ? (colorOf(header.post) ?? undefined) : undefined,
      backLink: null,
      backText: header.hasBackLink ? translatePipe.transform('back') : null,
      backShowArrow: true,
    };
  });
}
