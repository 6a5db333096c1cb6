/*
 * Shows one panel over a post, chosen by `state`: the reader info, the editor or the form for
 * sharing. Any other state shows none. The panels ask to be closed through `closed`, and the
 * parent then has to change `state`, since nothing in here hides a panel by itself.
 */
import { Component, computed, input, output } from '@angular/core';

import { NewsPost } from '../../news.model';
import { contentOf } from '../../posts/post-content';
import { CreatePostComponent } from '../../writing/create-post/create-post.component';
import { CreateShareComponent } from '../../writing/create-share.component';
import { DetailPostReaderInfoComponent } from '../detail-post-reader-info/detail-post-reader-info.component';
import { PostDetailState } from '../post-detail-item/post-detail-state';

/** What lies over a post while it isn't read: who has read it, and the editors. */
@Component({
  selector: 'zen-base-post-panels',
  imports: [CreatePostComponent, CreateShareComponent, DetailPostReaderInfoComponent],
  template: `
    @if (state() === states.info) {
      <div class="panel" animate.enter="rise-enter" animate.leave="sink-leave">
        <zen-base-detail-post-reader-info
          [post]="post()"
          (leaveRequest)="closed.emit(undefined)"
          (postChange)="postChange.emit($event)"
        />
      </div>
    }
    @if (isEdited()) {
      <div class="panel" animate.leave="covered-leave">
        <zen-base-create-post
          [post]="post()"
          [isDuplicating]="state() === states.clone"
          (closed)="closed.emit($event)"
        />
      </div>
    }
    @if (state() === states.share) {
      <div class="panel" animate.leave="covered-leave">
        <zen-base-create-share [post]="sharedPost()" (close)="closed.emit(undefined)" />
      </div>
    }
  `,
  styleUrl: './post-panels.component.scss',
})
export class PostPanelsComponent {
  readonly post = input.required<NewsPost>();
  readonly state = input.required<PostDetailState>();
  /** Delivers the post that was edited, or the copy that was made. */
  readonly closed = output<NewsPost | undefined>();
  /**
   * Passes on a change made in the reader info, which stays open meanwhile.
   */
  readonly postChange = output<NewsPost>();

  /**
   * A template reaches only members of its class, so the enum has to be one.
   */
  protected readonly states = PostDetailState;
  /**
   * Both states share one branch of the template: a change from `edit` to `clone` would keep the
   * same editor, with its input, and only switch `isDuplicating`.
   */
  protected readonly isEdited = computed(() => ['edit', 'clone'].includes(this.state()));
  protected readonly sharedPost = computed(() => contentOf(this.post()));
}
