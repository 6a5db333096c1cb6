import { Component, input } from '@angular/core';

import { NewsPost } from '../../news.model';
import { PostReadComponent } from '../content/post-read/post-read.component';
import { DetailPostEditBarComponent } from '../detail-post-edit-bar/detail-post-edit-bar.component';
import { PostTranslator } from '../post-detail-item/post-translator';

/** A post that comes in sight while the thumb drags its neighbour aside. It is only a picture. */
@Component({
  selector: 'zen-base-post-peek',
  imports: [DetailPostEditBarComponent, PostReadComponent],
  template: `
    <zen-base-post-read inert class="post" [post]="post()" [translator]="translator">
      @if (post().permission_edit) {
        <zen-base-detail-post-edit-bar [post]="post()" />
      }
    </zen-base-post-read>
  `,
  styles: '.post { height: 100%; }',
})
export class PostPeekComponent {
  readonly post = input.required<NewsPost>();

  protected readonly translator = new PostTranslator(this.post);
}
