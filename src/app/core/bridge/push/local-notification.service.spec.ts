/*
 * Checks how a request reaches the phone's notification plug-in and how the outcome comes back.
 * The request's text becomes the notification's title, while its id and title make up the single
 * action.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';

import { useNativeSide } from '@testing/native-side';
import { LocalNotificationService } from './local-notification.service';

describe('LocalNotificationService', () => {
  const send = () =>
    firstValueFrom(
      TestBed.inject(LocalNotificationService).sendNotification({
        text: 'The party begins',
        id: 'open',
        title: 'Show me',
      }),
    );

  it('schedules a notification with its action and passes the answer on', async () => {
    const schedule = vi.fn().mockResolvedValue('scheduled');
    useNativeSide({ localNotifications: { schedule } });

    expect(await send()).toBe('scheduled');
    expect(schedule).toHaveBeenCalledExactlyOnceWith({
      title: 'The party begins',
      actions: [{ id: 'open', title: 'Show me' }],
    });
  });

  it.each([
    {
      reason: 'the phone refuses',
      bridge: { localNotifications: { schedule: () => Promise.reject(new Error('refused')) } },
    },
    { reason: 'there is no phone', bridge: {} },
  ])('fails when $reason', async ({ bridge }) => {
    useNativeSide(bridge);

    // Both cases end in an error of the stream: the plug-in's rejection is passed on, and without
    // a plug-in the service raises its own.
    await expect(send()).rejects.toThrow();
  });
});
