/*
 * Maps a tab to the stream that carries its posts. A channel decides before the type is looked at;
 * without one, the general update of the posts goes out first, and the type then picks the service
 * whose stream is returned. Those updates start when load$ is called, not when somebody
 * subscribes, so a second call asks again.
 */
import { inject } from '@angular/core';
import { Observable } from 'rxjs';

import { CurrentChannel, NewsPost } from '../../news.model';
import { NewsPostImportantService } from '../../posts/lists/news-post-important.service';
import { NewsPostUnpublishedService } from '../../posts/lists/news-post-unpublished.service';
import { NewsPostUnreadService } from '../../posts/lists/news-post-unread.service';
import { NewsPostService } from '../../posts/news-post.service';

/** Knows where the posts of each tab come from. */
export class TabSource {
  private readonly _importantService = inject(NewsPostImportantService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _unpublishedService = inject(NewsPostUnpublishedService);
  private readonly _unreadService = inject(NewsPostUnreadService);

  /** Has the posts of the tab loaded, and delivers those that are there and all later ones. */
  load$({ type, channel }: CurrentChannel): Observable<readonly NewsPost[]> {
    if (channel) {
      return this._newsPostService.channelPosts$(channel.id, true);
    }
    // Runs for the types below alike, also when a list of its own is updated afterwards.
    this._newsPostService.updatePosts();
    switch (type) {
      // Has no request of its own here; the update above is the one that this branch makes.
      case 'unread':
        return this._unreadService.unreadPosts$;
      case 'important':
        this._importantService.updateImportantPosts();
        return this._importantService.importantPosts$;
      case 'unpublished':
        this._unpublishedService.updateUnpublishedPosts();
        return this._unpublishedService.unpublishedPosts$;
      // The type "all" ends here, as does a type that the cases above don't name.
      default:
        return this._newsPostService.posts$;
    }
  }
}
