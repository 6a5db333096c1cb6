import { Component, input, output } from '@angular/core';

import { NewsPost } from '@news/news.model';

/** Shares a post in another channel. */
@Component({ selector: 'zen-base-create-share', template: '' })
export class CreateShareComponent {
  readonly post = input.required<NewsPost>();
  /** The post is shared, or the user has given it up. */
  readonly close = output<boolean>();
}
