/*
 * Opens the page at the address of post 5 and follows what becomes of that address. The post's own
 * view is replaced by a small one with a title and a button, while the page, its services and the
 * routing back to the tabs do their real work. The answer of the server is what differs: a post in
 * one test, an error in the other.
 */
import { Location } from '@angular/common';
import { Component, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NEVER, of, throwError } from 'rxjs';

import { HeaderService } from '@shell/frame/header/header.service';
import { useServer } from '@testing/core-testing';
import { newsPost } from '@testing/news-server';
import { NewsPost } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { PostDetailComponent } from '../../reading/post-detail/post-detail.component';
import { ChannelComponent } from './channel.component';

/**
 * Has the selector of the real view, so the page's template finds it; its button asks the page to
 * close the post.
 */
@Component({
  selector: 'zen-base-detail-post',
  template: `
    {{ intitalPost().title }}
    <button type="button" (click)="leaveRequest.emit(true)">Close</button>
  `,
})
class DetailComponent {
  readonly backLink = input<boolean>();
  readonly intitalPost = input.required<NewsPost>();
  readonly leaveRequest = output<boolean>();
  readonly postLoaded = output<boolean>();
}

describe('ChannelComponent', () => {
  /** The page at the address of a post. */
  async function open(post$: unknown) {
    // Just the request for post 5 gets the given answer; others stay open and can't disturb the
    // test.
    useServer({ get$: ((path: string) => (path === '/news/posts/5' ? post$ : NEVER)) as never });
    TestBed.overrideProvider(ActivatedRoute, {
      useValue: { paramMap: of(convertToParamMap({ id: '5' })) },
    });
    TestBed.overrideComponent(ChannelComponent, {
      remove: { imports: [PostDetailComponent] },
      add: { imports: [DetailComponent] },
    });
    await TestBed.compileComponents();
    TestBed.inject(Location).go('/news/detail/5');
    // Subscribed before the page is created, as an error that comes at once is told while the page
    // starts.
    const showDialog = vi.fn();
    TestBed.inject(HeaderService).dialog$.subscribe(showDialog);
    const fixture = TestBed.createComponent(ChannelComponent);
    await fixture.whenStable();
    return { fixture, showDialog };
  }

  it('opens the post of its address, and not again when the post is refreshed', async () => {
    const { fixture } = await open(of(newsPost(5)));
    const element = fixture.nativeElement as HTMLElement;
    const detail = () => element.querySelector<HTMLElement>('zen-base-detail-post');
    await vi.waitFor(() => expect(detail()?.textContent).toContain('Post 5'));

    detail()?.querySelector('button')?.click();
    // Closing waits for a short timer, so the post is still there right after the click.
    await vi.waitFor(() => expect(detail()).toBeNull());
    expect(TestBed.inject(Location).path()).toBe('');

    // Brings the post into the service's stream again. The page took one value and is done with
    // it, so the closed post must stay closed.
    TestBed.inject(NewsPostService).post$(5, true);
    await fixture.whenStable();
    expect(detail()).toBeNull();
  });

  it('stays on the tabs and says so when there is no such post', async () => {
    const { showDialog } = await open(throwError(() => new Error('not found')));
    expect(showDialog).toHaveBeenCalledOnce();
    expect(TestBed.inject(Location).path()).toBe('');
  });
});
