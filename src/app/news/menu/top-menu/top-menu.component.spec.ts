/*
 * Checks which buttons the menu offers for a given state of tab, notifications, cards and
 * settings. Each row of the table sets that state through the real services before the component
 * is created, then compares the texts of the buttons in their order. The favourites are in every
 * row; the other entries depend on the state.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';

import { AppreciationService } from '@contacts/cards/appreciation.service';
import { TranslateService } from '@core/i18n/translate.service';
import { EnvironmentService } from '@core/settings/environment.service';
import { InAppNotification } from '@notifications/notification.model';
import { NotificationService } from '@notifications/notification.service';
import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL, CurrentChannel } from '../../news.model';
import { TopMenuComponent } from './top-menu.component';

/**
 * Serves two purposes: its name becomes an entry, and being hideable it brings the settings.
 */
const IN_CHANNEL: CurrentChannel = {
  type: 'channel',
  channel: newsChannel(1, { name: 'Canteen', is_hideable: true }),
};
/**
 * Counts towards the badge, unlike the next one, which merely makes the entry appear.
 */
const NEW = { id: 1, is_unbadged: false } as InAppNotification;
const KNOWN = { id: 2, is_unbadged: true } as InAppNotification;

describe('TopMenuComponent', () => {
  // With `KNOWN` alone the entry reads "Notifications"; with `NEW` besides, "Notifications 1", not
  // 2. The last row has the same tab as the third, but disabled contacts take away the entry
  // "Canteen".
  it.each([
    { tab: CHANNEL_ALL, notifications: [], entries: ['Favourites'] },
    { tab: CHANNEL_ALL, notifications: [KNOWN], entries: ['Favourites', 'Notifications'] },
    {
      tab: IN_CHANNEL,
      notifications: [KNOWN, NEW],
      hasCards: true,
      entries: ['Favourites', 'Cards', 'Notifications 1', 'Settings', 'Canteen'],
    },
    {
      tab: IN_CHANNEL,
      notifications: [],
      disabledContacts: true,
      entries: ['Favourites', 'Settings'],
    },
  ])(
    'offers $entries',
    async ({ tab, notifications, hasCards = false, disabledContacts, entries }) => {
      useServer({ get$: () => NEVER });
      const settings = { disabledContacts };
      // Must come before the first `inject`, after which the test bed accepts no more overrides.
      TestBed.overrideProvider(EnvironmentService, { useValue: { settings } });
      TestBed.inject(TranslateService).use('en');
      TestBed.inject(NotificationService).notifications$.next(notifications);
      TestBed.inject(AppreciationService).isActive$.next(hasCards);
      const newsChannelService = TestBed.inject(NewsChannelService);
      // Outside a channel there is still one that can't be hidden, so the missing "Settings" comes
      // from that and not from an empty list.
      newsChannelService.channels$.next(tab.channel ? [tab.channel] : [newsChannel(2)]);
      newsChannelService.currentChannel = tab;
      const fixture = TestBed.createComponent(TopMenuComponent);
      await fixture.whenStable();

      const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
      // Line breaks and indents of the template would otherwise end up in the text, between
      // "Notifications" and its number for example.
      const texts = [...buttons].map((button) => button.textContent.trim().replace(/\s+/g, ' '));
      expect(texts).toEqual(entries);
    },
  );
});
