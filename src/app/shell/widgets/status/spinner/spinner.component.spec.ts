/*
 * Runs the same check on both loading indicators: with reduced motion emulated through the
 * browser's debugging protocol, their animations must stay slow and endless. The empty type import
 * brings in type declarations and leaves nothing at run time.
 */
import type {} from '@vitest/browser-playwright';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { cdp } from 'vitest/browser';

import { LoadingItemComponent } from '../loading-item/loading-item.component';
import { SpinnerComponent } from './spinner.component';

const CASES: readonly { readonly name: string; readonly component: Type<unknown> }[] = [
  { name: 'The ring of dots', component: SpinnerComponent },
  { name: 'The turning circle', component: LoadingItemComponent },
];

describe.each(CASES)('$name', ({ component }) => {
  const lessMotion = (value: 'reduce' | '') =>
    cdp().send('Emulation.setEmulatedMedia', {
      features: [{ name: 'prefers-reduced-motion', value }],
    });

  // The emulation belongs to the browser page, not to TestBed, so it would otherwise last into the
  // next test.
  afterEach(() => lessMotion(''));

  it('goes on at its own pace for people who want less motion', async () => {
    await lessMotion('reduce');
    expect(matchMedia('(prefers-reduced-motion: reduce)').matches).toBe(true);
    await TestBed.createComponent(component).whenStable();

    const timings = document.getAnimations().map(({ effect }) => effect!.getTiming());
    // Without an animation the loop below would check nothing and pass.
    expect(timings).not.toHaveLength(0);
    for (const { duration, iterations } of timings) {
      expect(duration).toBeGreaterThan(1000);
      expect(iterations).toBe(Infinity);
    }
  });
});
