/*
 * Shows a create button only while the user has the right to add a post to what is on screen, and
 * goes to the editor on a click. The current channel and the permissions are read as signals, and
 * visibility follows from both. The stream of channels also sets the background. Both streams must
 * emit as soon as they are subscribed to, since requireSync throws otherwise.
 */
import { Component, computed, inject, model } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { RoutePaths } from '@core/route-paths';
import { safeColor } from '@core/safety/safe-color';
import { SharedAnimations } from '@shell/shared-animations';
import { CreateButtonComponent } from '@shell/widgets/buttons/create/create-button.component';
import { ChannelPermissionService } from '../../channels/channel-permission.service';
import { NewsChannelService } from '../../channels/news-channel.service';

/** The plus that leads to the post editor, where the user may write something. */
@Component({
  selector: 'zen-base-create-post-button',
  imports: [CreateButtonComponent],
  template: `
    @if (hasAddPermission()) {
      <zen-base-create-button
        [animate.enter]="fade.enter"
        [animate.leave]="fade.leave"
        [background]="background()"
        (click)="navigate()"
      />
    }
  `,
})
export class CreatePostButtonComponent {
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _router = inject(Router);

  /** Follows the channel; null for the colour of the feed. */
  readonly background = model<string | null>(null);

  private readonly _currentChannel = toSignal(this._newsChannelService.getCurrentChannel$, {
    requireSync: true,
  });
  private readonly _permissions = toSignal(inject(ChannelPermissionService).permissions$, {
    requireSync: true,
  });
  /**
   * For the type 'all' one entry with add_post is enough; for a channel the entry must also bear
   * its id. With add_post for channel 2 alone, 'all' and channel 2 have the button and channel 1
   * has none. Other types give false, whatever the permissions.
   */
  protected readonly hasAddPermission = computed(() => {
    const { type, channel } = this._currentChannel();
    return (
      (type === 'all' || type === 'channel') &&
      this._permissions().some(
        ({ channel_id, permissions }) =>
          (type === 'all' || channel_id === channel?.id) && permissions.includes('add_post'),
      )
    );
  });
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    // Each emission overwrites a background that a parent has bound. takeUntilDestroyed has no
    // argument here, so this must stay in an injection context such as the constructor.
    this._newsChannelService.getCurrentChannel$
      .pipe(takeUntilDestroyed())
      .subscribe(({ channel }) => this.background.set(safeColor(channel?.color)));
  }

  protected navigate(): void {
    void this._router.navigateByUrl(`/${RoutePaths.newsPostCreate}`);
  }
}
