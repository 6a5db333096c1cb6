import { Component, input } from '@angular/core';

import { NewsPost } from '@news/news.model';

/** The form in which a post is written, edited or copied. */
@Component({ selector: 'zen-base-create-post', template: '' })
export class CreatePostComponent {
  /** The post to edit; without one, the form makes a new post. */
  readonly post = input<NewsPost>();
  /** Makes a copy of the post instead. */
  readonly isDuplicating = input(false);
}
