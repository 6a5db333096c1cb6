/*
 * Follows a user who hides a channel, changes their mind, then saves twice because the first
 * request fails. The save button serves as the sign for unsaved changes: it comes with a
 * difference from the stored state and goes when there is none.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { newsChannel } from '@testing/news-server';
import { NewsChannelService } from '../../channels/news-channel.service';
import { ChannelSettingsComponent } from './channel-settings.component';

/**
 * One channel for each case: shown and hideable, not hideable, and already hidden. The second must
 * not turn up in the request.
 */
const CHANNELS = [
  newsChannel(1, { is_hideable: true }),
  newsChannel(2),
  newsChannel(3, { is_hideable: true, is_hidden: true }),
];

describe('ChannelSettingsComponent', () => {
  const saveButton = page.getByRole('button', { name: 'Save Changes' });
  const choice = (name: string) =>
    page.getByRole('group', { name: 'Channel 1' }).getByRole('radio', { name });

  it('saves every choice at once, also after a failure', async () => {
    // The first request fails; later ones get the reply that is set further down.
    const put$ = vi.fn().mockReturnValueOnce(throwError(() => new Error('no connection')));
    useServer({ get$: () => NEVER, put$ });
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(NewsChannelService).channels$.next(CHANNELS);
    const fixture = TestBed.createComponent(ChannelSettingsComponent);
    const requestClose = vi.fn();
    fixture.componentInstance.requestClose.subscribe(requestClose);
    await fixture.whenStable();

    await userEvent.click(choice('Hide'));
    await expect.element(saveButton).toBeVisible();
    // Choosing the stored state again leaves nothing to save, though the user has clicked twice.
    await userEvent.click(choice('Show'));
    await expect.element(saveButton).not.toBeInTheDocument();

    await userEvent.click(choice('Hide'));
    await userEvent.click(saveButton);
    // A failure keeps the settings open, with the choice intact for the next click.
    expect(requestClose).not.toHaveBeenCalled();

    put$.mockReturnValue(of(CHANNELS.map((channel) => ({ ...channel, is_hidden: true }))));
    await userEvent.click(saveButton);
    // Channel 3 is sent too, although the user never touched it, because a request carries all
    // hideable channels.
    expect(put$).toHaveBeenLastCalledWith('/news/channels/update_hide/', [
      { channel: 1, is_hidden: true },
      { channel: 3, is_hidden: true },
    ]);
    expect(requestClose).toHaveBeenCalledOnce();
    await expect.element(saveButton).not.toBeInTheDocument();
  });
});
