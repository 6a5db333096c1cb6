/*
 * Shows a favourite post as one link: its owner and date, its channel if there is one, and its
 * plain title. The required post feeds all of it, and the colour is worked out again only when
 * another post comes in.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { RoutePaths } from '@core/route-paths';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';
import { NewsPost } from '../../news.model';
import { colorOf } from '../../posts/post-content';
import { PlainTitlePipe } from '../../posts/titles/plain-title.pipe';

/** A post among the favourites; a tap opens it. */
@Component({
  selector: 'zen-base-favorite-item-post',
  imports: [OwnerShortInfoComponent, PlainTitlePipe, RouterLink],
  template: `
    <a class="post" [routerLink]="[detailPath, post().id]">
      <zen-base-owner-short-info
        class="owner"
        [owner]="post().owner_info"
        [date]="post().created_at"
      />
      @if (post().channel_info; as channel) {
        <span class="channel" [style.color]="color()">{{ channel.name }}</span>
      }
      <span class="title">{{ post().title | plainTitle }}</span>
    </a>
  `,
  styleUrl: './favorite-item-post.component.scss',
})
export class FavoriteItemPostComponent {
  readonly post = input.required<NewsPost>();

  protected readonly color = computed(() => colorOf(this.post()));
  /**
   * The leading slash makes the link absolute, so it leads to the same place on whichever route
   * the item is shown.
   */
  protected readonly detailPath = `/${RoutePaths.newsPostDetail}`;
}
