import { Component, computed, inject, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { DynamicTranslationInfoComponent } from '@shell/widgets/translation/dynamic-translation-info.component';
import { Favorite } from '../../favorites/favorite.model';
import { FavoriteService } from '../../favorites/favorite.service';
import { FavoriteStarComponent } from '../../favorites/favorite-star/favorite-star.component';
import { NewsPost, PostTranslationTitle, PostVideo } from '../../news.model';
import { colorOf } from '../../posts/post-content';
import { PlainTitlePipe } from '../../posts/titles/plain-title.pipe';
import { TitleLanguageService } from '../../posts/titles/title-language.service';

/** The card of a post. Whoever places it handles the tap that opens the post. */
@Component({
  selector: 'zen-base-list-post',
  imports: [
    DatePipe,
    DynamicTranslationInfoComponent,
    FavoriteStarComponent,
    PersonNamePipe,
    PlainTitlePipe,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './list-post.component.html',
  styleUrl: './list-post.component.scss',
  host: {
    '[class.with-translations]': 'hasTranslations()',
    '[style.--channel-color]': 'color()',
  },
})
export class ListPostComponent {
  private readonly _favoriteService = inject(FavoriteService);

  readonly basePost = input<NewsPost>();
  readonly favoritePostItem = input<Favorite | null>();
  readonly hideComments = input(false);
  readonly commentCount = input(0);
  readonly likeCount = input(0);
  readonly isRead = input(false);
  readonly postTranslationTitle = input<PostTranslationTitle | null>(null);
  /** The language into which titles are translated; null while they are not. */
  readonly postTranslationLanguage = input<string | null>(null);

  /** Some titles around are translated, though perhaps not this one. */
  protected readonly hasTranslations = inject(TitleLanguageService).language;

  protected readonly color = computed(() => colorOf(this.basePost()));

  /** The post whose picture, video and title language count: the shared one, if there is one. */
  protected get post(): NewsPost | undefined {
    const base = this.basePost();
    return (this.isSharing && base?.share_post) || base;
  }

  protected get isSharing(): boolean {
    return this.basePost()?.post_type === 'sharing';
  }

  /** Servers may leave it out, and the author, too. */
  protected get channel(): NewsPost['channel_info'] | undefined {
    return this.basePost()?.channel_info;
  }

  protected get owner(): NewsPost['owner_info'] | undefined {
    return this.basePost()?.owner_info;
  }

  protected get isFavorite(): boolean {
    return !!this.favoritePostItem();
  }

  protected get videoTranscodingClass(): string {
    const video = this._video;
    return video ? (video.is_transcoded ? 'video' : 'video-transcoding') : '';
  }

  protected get backgroundUrl(): string | null | undefined {
    return this._video ? this._video.thumbnail : this.post?.images?.[0]?.url;
  }

  protected get publishedFuture(): boolean {
    const { published, publish_from } = this.basePost() ?? {};
    return !published && !!publish_from && Date.parse(publish_from) > Date.now();
  }

  protected get publishedPast(): boolean {
    const { published, publish_until } = this.basePost() ?? {};
    return !published && !!publish_until && Date.parse(publish_until) < Date.now();
  }

  /** The title is in another language than the user's, as far as one knows. */
  protected get isTranslationActive(): boolean {
    const language = this.postTranslationLanguage();
    // Without a title, no translation can be had.
    const isRefused = this.postTranslationTitle()?.title === null;
    return !!language && !isRefused && this.post?.languages?.title !== language;
  }

  /** Undefined while the translation is on its way. */
  protected get title(): string | undefined {
    return this.isTranslationActive
      ? (this.postTranslationTitle()?.title ?? undefined)
      : this.basePost()?.title;
  }

  /** Lets the browser divide long words, and screen readers pronounce them. */
  protected get titleLanguage(): string {
    const language = this.isTranslationActive
      ? this.postTranslationLanguage()
      : this.basePost()?.languages?.title;
    return language ?? '';
  }

  private get _video(): PostVideo | undefined {
    return this.post?.videos?.[0];
  }

  /** Marks the post as a favourite, or asks whether it shall be none any longer. */
  protected manageFavorite(event: Event): void {
    event.preventDefault();
    // Else the tap would open the post, too.
    event.stopPropagation();
    const favorite = this.favoritePostItem();
    const base = this.basePost();
    if (favorite) {
      this._favoriteService.removeFavorite(favorite);
    } else if (base) {
      this._favoriteService
        .addFavorite({ favorite_obj_type: 'post', favorite_obj_id: base.id })
        .subscribe({ error: () => undefined });
    }
  }
}
