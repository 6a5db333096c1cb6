/*
 * Renders the heading above a post that was passed on: the sharer's picture and name, the day and
 * time of sharing, and the title as plain text. Everything comes from the single post input, and
 * the pipes in the template do the formatting.
 */
import { Component, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { NewsPost } from '../../../news.model';
import { PlainTitlePipe } from '../../../posts/titles/plain-title.pipe';

/** Says who passed a post on, and with what words. */
@Component({
  selector: 'zen-base-post-sharer',
  imports: [DatePipe, PersonNamePipe, PlainTitlePipe, ProfileImageComponent, TranslatePipe],
  template: `
    @let sharing = post();
    <zen-base-profile-image
      size="small"
      [disableAutoUser]="true"
      [ownerInfo]="sharing.owner_info"
    />
    <div class="lines">
      <p class="heading">{{ 'detail_post_item.shared_post' | translate: 'news_channel' }}</p>
      <p>
        {{ 'by' | translate }} {{ sharing.owner_info | personName }} |&nbsp;{{
          sharing.created_at | date: 'E, dd.MM.yyyy'
        }}
        {{ 'at' | translate }} {{ sharing.created_at | date: 'HH:mm' }}
      </p>
      <p class="title">{{ sharing.title | plainTitle }}</p>
    </div>
  `,
  styleUrl: './post-sharer.component.scss',
})
export class PostSharerComponent {
  /**
   * Expects the outer post, not the one it passes on, since owner_info, created_at and title are
   * shown as the sharer's own.
   */
  readonly post = input.required<NewsPost>();
}
