/*
 * Loads one post by its id and shows it over the whole area, with a close button in the header.
 * The post that the parent hands in supplies just the id; title and content come from the reply,
 * and nothing is drawn before it. Success and failure are both reported to the parent, which has
 * to remove the component when asked to leave. While it exists, it changes state in shared
 * services and puts that back when it is destroyed.
 */
import { Component, DestroyRef, inject, input, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '../../core/translate.pipe';
import { HeaderCloseButtonComponent } from '../../shell/buttons/header-close-button.component';
import { HeaderRightContentDirective } from '../../shell/header-content.directives';
import { Dialog } from '../../shell/header.model';
import { HeaderService } from '../../shell/header.service';
import { NavigationService } from '../../shell/navigation.service';
import { NewsPostService } from '../news-post.service';
import { NewsPost } from '../news.model';

/** One post in full: its title and its content. */
@Component({
  selector: 'zen-base-detail-post',
  imports: [HeaderCloseButtonComponent, HeaderRightContentDirective],
  providers: [TranslatePipe],
  template: `
    <ng-container *headerRightContent>
      <zen-base-header-close-button (click)="leaveRequest.emit($event)" />
    </ng-container>
    @if (post(); as post) {
      <article class="post" animate.enter="rise">
        <h1>{{ post.title }}</h1>
        <div [innerHTML]="post.content"></div>
      </article>
    }
  `,
  styles: `
    .post {
      position: absolute;
      overflow: hidden auto;
      padding: 20px;
      background: var(--color-surface);
      inset: 0;
    }

    .rise {
      animation: rise 300ms ease-in-out;
    }

    @keyframes rise {
      from {
        transform: translateY(100%);
      }
    }
  `,
})
export class PostDetailComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _headerService = inject(HeaderService);
  private readonly _navigationService = inject(NavigationService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * Read once, on init. A different post set later doesn't load anew, so another post needs a new
   * component.
   */
  readonly intitalPost = input.required<NewsPost>();
  readonly backLink = input(false);
  readonly leaveRequest = output<unknown>();
  readonly postLoaded = output<boolean>();

  /**
   * Null until the reply is there; the article, and with it its rising animation, starts when this
   * is set.
   */
  protected readonly post = signal<NewsPost | null>(null);

  /**
   * The required input has no value in the constructor yet and reading it there would throw, so
   * loading waits until here.
   */
  ngOnInit(): void {
    this._navigationService.hidden$.next(true);
    // Registered before the request starts, so the navigation and header are restored however the
    // component ends, also while the post is still loading.
    this._destroyRef.onDestroy(() => {
      this._navigationService.hidden$.next(false);
      this._headerService.clearHeaderRightContent();
    });
    this._newsPostService
      .updatePost$(this.intitalPost().id)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe({
        next: (post) => {
          this.post.set(post);
          this.postLoaded.emit(true);
        },
        error: () => {
          const text = this._translatePipe.transform('something_wrong');
          // The dialog goes through the header service, since this component asks to be removed in
          // the next step.
          this._headerService.dialog$.next(new Dialog(text, null, true, true));
          this.leaveRequest.emit(true);
        },
      });
  }
}
