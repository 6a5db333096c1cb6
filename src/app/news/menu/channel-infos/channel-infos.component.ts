import { Component, DestroyRef, inject, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  delay,
  distinctUntilChanged,
  EMPTY,
  map,
  Observable,
  switchMap,
  tap,
} from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SharedAnimations } from '@shell/shared-animations';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { NewsChannelService } from '../../channels/news-channel.service';

/** As long as the waiting sign needs to fade. */
const FADE_TIME = 250;

/** Shows who gets the posts of the current channel. */
@Component({
  selector: 'zen-base-channel-infos',
  imports: [ContactOverviewComponent, LoadingItemComponent, TranslatePipe],
  template: `
    @if (loading()) {
      <zen-base-loading-item
        class="spinner"
        [animate.enter]="fade.enter"
        [animate.leave]="fade.leave"
      />
    }
    @if (hasFailed()) {
      <p class="failure" role="alert">{{ 'something_failed' | translate: 'news_channel' }}</p>
    }
    @if (contacts(); as contacts) {
      <zen-base-contact-overview
        [animate.enter]="fade.enter"
        [contactsData]="contacts"
        [disableHeader]="true"
        [disableSearch]="true"
      />
    }
  `,
  styleUrl: './channel-infos.component.scss',
})
export class ChannelInfosComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _newsChannelService = inject(NewsChannelService);

  readonly requestClose = output<boolean>();

  protected readonly loading = signal(false);
  protected readonly hasFailed = signal(false);
  protected readonly contacts = signal<readonly ContactRecord[] | null>(null);
  protected readonly fade = SharedAnimations.fadeInOut;

  ngOnInit(): void {
    this._newsChannelService.getCurrentChannel$
      .pipe(
        map(({ channel }) => channel?.id),
        distinctUntilChanged(),
        switchMap((id) => this._receivers$(id)),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((contacts) => this.contacts.set(contacts));
  }

  private _receivers$(id: number | undefined): Observable<readonly ContactRecord[]> {
    this.contacts.set(null);
    this.hasFailed.set(false);
    this.loading.set(!!id);
    if (!id) {
      this.requestClose.emit(true);
      return EMPTY;
    }
    return this._newsChannelService.channelReceivers$(id).pipe(
      catchError(() => {
        this.hasFailed.set(true);
        return EMPTY;
      }),
      tap({ complete: () => this.loading.set(false) }),
      delay(FADE_TIME),
    );
  }
}
