/*
 * Plays a quick login with fake timers and checks that the delayed focus of the name field doesn't
 * disturb the password step.
 */
import { TestBed } from '@angular/core/testing';

import { startCore } from '@testing/core-testing';
import { LoginComponent } from './login.component';

describe('LoginComponent', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('leaves the focus with the password of somebody who is quick', async () => {
    startCore();
    const element = TestBed.createComponent(LoginComponent).nativeElement as HTMLElement;
    const wait = async (time: number) => {
      // The first tick lets rendering and effects start their timers; the second one renders what
      // the timers changed.
      TestBed.tick();
      await vi.advanceTimersByTimeAsync(time);
      TestBed.tick();
    };
    await wait(250);
    const username = element.querySelector('input')!;
    username.value = 'carla';
    username.dispatchEvent(new Event('input'));
    // These 100 ms are shorter than the step delay of 250 ms, so the password step begins while a
    // focus for the name may still be waiting.
    await wait(100);
    element.querySelector<HTMLElement>('zen-base-progress-button button')!.click();
    await wait(0);
    const focusUsername = vi.spyOn(username, 'focus');

    await wait(250);

    expect(focusUsername).not.toHaveBeenCalled();
    expect(document.activeElement).toBe(element.querySelector('input[type=password]'));
  });
});
