import { Component, computed, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsPost } from '../../../news.model';
import { colorOf } from '../../../posts/post-content';

/** What readers can do with a post: like it, comment on it and share it. */
@Component({
  selector: 'zen-base-post-actions',
  imports: [TranslatePipe],
  templateUrl: './post-actions.component.html',
  styleUrl: './post-actions.component.scss',
  host: { '[style.--color]': 'color()' },
})
export class PostActionsComponent {
  readonly post = input.required<NewsPost>();
  /** If the post passes another one on, this is about the other one, which would be shared. */
  readonly isShareable = input(false);
  readonly liked = output();
  readonly commentsWanted = output();
  readonly shareWanted = output();

  protected readonly color = computed(() => colorOf(this.post()));
}
