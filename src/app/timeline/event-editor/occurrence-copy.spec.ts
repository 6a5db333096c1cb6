/*
 * Plays the steps of editing a copied occurrence in different orders and checks which of the two,
 * copy or occurrence, gets deleted. Two subjects stand for the replies to cloning and saving, so
 * each case decides when they arrive, also after the editor has closed.
 */
import {
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject } from 'rxjs';

import { AuthService } from '@core/account/auth.service';
import { timeslotRecord } from '@testing/timeline-records';
import { EventForm } from '../timeline.model';
import { TimelineService } from '../timelines/timeline.service';
import { OccurrenceCopy } from './occurrence-copy';

describe('OccurrenceCopy', () => {
  it.each([
    { steps: ['close', 'copied'], deleted: ['copy'] },
    { steps: ['copied', 'save', 'close', 'saved'], deleted: ['occurrence'] },
    { steps: ['copied', 'save', 'close', 'refused'], deleted: ['copy'] },
    { steps: ['copied', 'save', 'refused'], deleted: [] },
  ] as const)('deletes $deleted after $steps', ({ steps, deleted }) => {
    const [clone$, save$] = [new Subject(), new Subject()];
    const deletions: string[] = [];
    const service = {
      eventClone$: () => clone$,
      eventCreateUpdate$: () => save$,
      // The push happens as soon as the method is called, so the list records calls and not
      // subscriptions.
      seriesDelete$: () => of(deletions.push('copy')),
      timeslotDelete$: () => of(deletions.push('occurrence')),
    };
    const providers = [
      { provide: TimelineService, useValue: service },
      { provide: AuthService, useValue: { is_logged_in: true } },
    ];
    // Plays the part of the editor: destroying this injector runs the `onDestroy` callback of the
    // copy.
    const editor = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
    const copy = runInInjectionContext(editor, () => new OccurrenceCopy());
    const actions = {
      close: () => editor.destroy(),
      copied: () => clone$.next({ id: 2 }),
      save: () =>
        copy.save$({} as EventForm, timeslotRecord(1)).subscribe({ error: () => undefined }),
      saved: () => [save$.next({}), save$.complete()],
      refused: () => save$.error(new Error()),
    };

    // Unsubscribing at once proves that the clone request goes on without a listener, as
    // `shareReplay(1)` keeps its source subscribed.
    copy.make$(timeslotRecord(1)).subscribe().unsubscribe();
    steps.forEach((step) => actions[step]());

    expect(deletions).toEqual(deleted);
  });
});
