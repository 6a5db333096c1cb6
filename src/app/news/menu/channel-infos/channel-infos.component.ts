/*
 * Loads the receivers whenever the id of the current channel changes, and asks to be closed when
 * there is no channel. One Loading object carries the state: the template shows its contacts only
 * when it is ready, and the load state component gets the same object.
 */
import { Component, DestroyRef, inject, OnInit, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { SharedAnimations } from '@shell/shared-animations';
import { NewsChannelService } from '../../channels/news-channel.service';

/** Shows who gets the posts of the current channel. */
@Component({
  selector: 'zen-base-channel-infos',
  imports: [ContactOverviewComponent, LoadStateComponent],
  template: `
    @if (receivers.status() === 'ready' && receivers.value(); as contacts) {
      <zen-base-contact-overview
        [animate.enter]="fade.enter"
        [contactsData]="contacts"
        [disableHeader]="true"
        [disableSearch]="true"
      />
    }
    <zen-base-load-state [loading]="receivers" />
  `,
  styleUrl: './channel-infos.component.scss',
})
export class ChannelInfosComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _newsChannelService = inject(NewsChannelService);

  readonly requestClose = output<boolean>();

  protected readonly receivers = new Loading<readonly ContactRecord[]>();
  protected readonly fade = SharedAnimations.fadeInOut;

  /**
   * By now a parent's listener for requestClose is attached, so a close that is emitted at once is
   * not lost. Outside the injection context, takeUntilDestroyed needs the DestroyRef passed to it.
   */
  ngOnInit(): void {
    // Ids are compared, not channel objects: 1, 1, 2 loads twice. Two tabs without a channel in a
    // row ask only once to close.
    this._newsChannelService.getCurrentChannel$
      .pipe(
        map(({ channel }) => channel?.id),
        distinctUntilChanged(),

        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((id) =>
        id
          ? this.receivers.load(this._newsChannelService.channelReceivers$(id))
          : this.requestClose.emit(true),
      );
  }
}
