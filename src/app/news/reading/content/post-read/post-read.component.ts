/*
 * Gathers all that the template needs to show one post: its own content or that of the post it
 * passes on, the languages of the texts, the reader's rights, the favorite and the data for
 * reports. Account, permissions and favorites come in as streams turned into signals, so the
 * computed values follow them as well as the inputs. Changes leave through outputs and the
 * favorite service. The host element is the scroll container on which the jump to the comments
 * works.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { CommentsComponent } from '@comments/comments/comments.component';
import { CommentHost } from '@comments/host/comment-host';
import { ReportData } from '@contacts/reports/report.model';
import { ReportOptionWrapperComponent } from '@contacts/reports/report-option-wrapper/report-option-wrapper.component';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { disableBodyScroll } from '@shell/touch/body-scroll-lock';
import { smoothScrollTo } from '@shell/touch/smooth-scroll';
import { PostMediaComponent } from '@shell/widgets/media/post-media/post-media.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { ChannelPermissionService } from '../../../channels/channel-permission.service';
import { FavoriteService } from '../../../favorites/favorite.service';
import { FavoriteStarComponent } from '../../../favorites/favorite-star/favorite-star.component';
import { NewsPost } from '../../../news.model';
import { colorOf, contentOf } from '../../../posts/post-content';
import { plainTitle, PlainTitlePipe } from '../../../posts/titles/plain-title.pipe';
import { PostTranslator } from '../../post-detail-item/post-translator';
import { PostActionsComponent } from '../post-actions/post-actions.component';
import { PostLinksComponent } from '../post-links/post-links.component';
import { PostOwnerComponent } from '../post-owner/post-owner.component';
import { PostScheduleComponent } from '../post-schedule/post-schedule.component';
import { PostSharerComponent } from '../post-sharer/post-sharer.component';
import { PostTextComponent } from '../post-text/post-text.component';
import { PostTranslateComponent } from '../post-translate/post-translate.component';

const SCROLL_TIME = 500;

/** A whole post with its comments, as one reads it. */
@Component({
  selector: 'zen-base-post-read',
  imports: [
    CommentsComponent,
    FavoriteStarComponent,
    LoadingItemComponent,
    PlainTitlePipe,
    PostActionsComponent,
    PostLinksComponent,
    PostMediaComponent,
    PostOwnerComponent,
    PostScheduleComponent,
    PostSharerComponent,
    PostTextComponent,
    PostTranslateComponent,
    ReportOptionWrapperComponent,
    TranslatePipe,
  ],
  templateUrl: './post-read.component.html',
  styleUrl: './post-read.component.scss',
  host: { '[style.--channel-color]': 'color()' },
})
export class PostReadComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _favoriteService = inject(FavoriteService);
  private readonly _personNamePipe = inject(PersonNamePipe);

  readonly post = input.required<NewsPost>();
  /** Without it, the post can't be discussed. */
  readonly comments = input<CommentHost>();
  readonly translator = input.required<PostTranslator>();
  readonly liked = output();
  readonly shareWanted = output();
  readonly userBlocked = output();

  protected readonly color = computed(() => colorOf(this.post()));
  /** The post itself, or the one that it passes on. */
  protected readonly content = computed(() => contentOf(this.post()));
  /** Those of the texts that are shown, for screen readers and for dividing words. */
  protected readonly languages = computed(() => {
    // With a translation, title and content share one target language, and the automated one wins
    // over the chosen one: automated null and chosen "fr" give "fr" for both. Without a
    // translation the content's own languages are copied, which yields an empty object if there
    // are none.
    const { automatedTranslationLanguage, translation, translationLanguage } = this.translator();
    const target = automatedTranslationLanguage() ?? translationLanguage();
    return translation() ? { title: target, content: target } : { ...this.content().languages };
  });
  protected readonly hasMedia = computed(
    () => !!(this.content().images?.length || this.content().videos?.length),
  );
  protected readonly hasLinks = computed(() => {
    // Missing and empty lists both count as nothing. The lists are those of the content, so links
    // of a passed-on post count too.
    const { attachements, documents, forms, polls, timeslots } = this.content();
    return [attachements, documents, forms, polls, timeslots].some((list) => list?.length);
  });

  /**
   * requireSync makes toSignal throw unless the stream emits at once on subscribing; in return the
   * signal has a value from the start. The same holds for the permissions and favorites below.
   */
  private readonly _account = toSignal(inject(ProfileService).account$, { requireSync: true });
  /**
   * Compares with the owner of the outer post, so for a passed-on post it is the person sharing it
   * who counts, not the first author.
   */
  protected readonly isOwn = computed(() => this.post().owner_info?.id === this._account()?.id);
  protected readonly isTranslationOption = computed(() => {
    const account = this._account();
    const { languages } = this.post();
    if (!account || !languages) {
      return false;
    }
    // A post in "en" read by an account set to "de" is foreign, which is enough to offer a
    // translation even when the translator has no languages to choose from. An unknown content
    // language doesn't count as foreign.
    const isForeign = !!languages.content && languages.content !== account.language;
    return this.translator().hasLanguages() || isForeign;
  });

  private readonly _permissions = toSignal(inject(ChannelPermissionService).permissions$, {
    requireSync: true,
  });
  /**
   * The channel and the right have to match in the same entry; the right to delete posts in
   * another channel doesn't help here.
   */
  protected readonly isCommentAbilityEdit = computed(() =>
    this._permissions().some(
      ({ channel_id, permissions }) =>
        channel_id === this.post().channel && permissions.includes('delete_post'),
    ),
  );

  private readonly _favorites = toSignal(this._favoriteService.favorites$, { requireSync: true });
  /**
   * The type is compared as well as the id, because an id alone doesn't tell a post from a
   * favorite of another kind.
   */
  private readonly _favorite = computed(() =>
    this._favorites().find(
      ({ favorite_obj_type, favorite_obj_id }) =>
        favorite_obj_type === 'post' && favorite_obj_id === this.post().id,
    ),
  );
  protected readonly isFavorite = computed(() => !!this._favorite());

  /**
   * Reports concern the outer post, including one that only passes another on.
   */
  protected readonly reportData = computed<ReportData>(() => ({
    object_type: 'post',
    object_id: this.post().id,
    label: `News-Post "${plainTitle(this.post().title)}"`,
    data: this.post(),
  }));
  protected readonly reportUserData = computed<ReportData | null>(() => {
    const user = this.post().owner_info;
    // The name is built before the owner is checked, so the pipe is called even without an owner;
    // the report is then null.
    const label = this._personNamePipe.transform(user);
    return user ? { object_type: 'user', object_id: user.id, label, data: user, user } : null;
  });

  /**
   * Undefined as long as the template doesn't render the block, which is why scrolling checks for
   * it.
   */
  private readonly _commentsBlock = viewChild<ElementRef<HTMLElement>>('commentsBlock');

  constructor() {
    // Runs once, after the next rendering, and in the browser only.
    afterNextRender(() => disableBodyScroll(this._element));
  }

  protected scrollToComments(): void {
    const block = this._commentsBlock()?.nativeElement;
    if (block) {
      // Both tops are measured against the viewport, so their difference has to be added to the
      // current scroll position. With the block at 900, the host at 100 and scrollTop at 250, the
      // distance is 800 and the target 1050.
      const distance =
        block.getBoundingClientRect().top - this._element.getBoundingClientRect().top;
      void smoothScrollTo(this._element, this._element.scrollTop + distance, SCROLL_TIME, 'top');
    }
  }

  protected manageFavorite(): void {
    // Removing needs the stored favorite itself, while adding needs just the type and id. No state
    // is set here: isFavorite follows once the service's stream emits the new list.
    const favorite = this._favorite();
    if (favorite) {
      this._favoriteService.removeFavorite(favorite);
    } else {
      // The empty error handler keeps RxJS from reporting a failed request as an unhandled error.
      this._favoriteService
        .addFavorite({ favorite_obj_type: 'post', favorite_obj_id: this.post().id })
        .subscribe({ error: () => undefined });
    }
  }
}
