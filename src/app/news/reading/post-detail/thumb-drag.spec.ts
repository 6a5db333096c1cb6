/*
 * Checks that a page follows the finger, slides back when let go, and turns after a long sideways
 * drag towards a neighbour. Each case drags between two marks, reads the place of the page while
 * the finger is still down, then lets go and waits until the page is back.
 */
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { Hand } from '@testing/hand';
import { ThumbDrag } from './thumb-drag';

describe('ThumbDrag', () => {
  it.each([
    { way: 'far', to: 'far', hasNeighbour: true, place: -180, turns: ['prev'] },
    { way: 'a little', to: 'near', hasNeighbour: true, place: -60, turns: [] },
    { way: 'where no page follows', to: 'far', hasNeighbour: false, place: -45, turns: [] },
    { way: 'down', to: 'below', hasNeighbour: true, place: 0, turns: [] },
  ])('moves a page with the thumb that drags it $way', async (drag) => {
    // The width sets the turning point: 40% of 300 is 120 pixels, so a drag of 180 turns the page
    // and one of 60 doesn't. Without a neighbour, a quarter of the way is left: 180 * 0.25 = 45.
    await page.viewport(300, 400);
    // Points on the way of the thumb, 60 pixels wide.
    document.body.innerHTML = `
      <div id="pages" style="position: fixed; inset: 0; touch-action: pan-y">
        <div id="page" style="height: 100%"></div>
      </div>
      <i id="start" style="left: 240px; top: 100px"></i>
      <i id="near" style="left: 180px; top: 110px"></i>
      <i id="far" style="left: 60px; top: 110px"></i>
      <i id="below" style="left: 220px; top: 300px"></i>
      <style>i { position: fixed; width: 60px; height: 20px; pointer-events: none }</style>`;
    const element = (id: string) => document.getElementById(id)!;
    const place = () => Math.round(element('page').getBoundingClientRect().x);
    const turns: string[] = [];
    const reveal = vi.fn(() => drag.hasNeighbour);
    const conceal = vi.fn();
    TestBed.runInInjectionContext(
      () =>
        new ThumbDrag(element('pages'), {
          canDrag: () => true,
          reveal,
          conceal,
          turn: (step) => turns.push(step),
        }),
    );

    const hand = new Hand('finger');
    await hand.press(element('start'));
    await hand.moveTo(element(drag.to));
    await vi.waitFor(() => expect(place()).toBe(drag.place));

    await hand.release();
    expect(turns).toEqual(drag.turns);
    // The vertical drag is given up before a step is chosen, so neither callback runs. Otherwise
    // `conceal` comes after the slide back of 250 ms, when the transform is already cleared.
    const times = drag.place ? 1 : 0;
    expect(reveal).toHaveBeenCalledTimes(times);
    await vi.waitFor(() => expect(conceal).toHaveBeenCalledTimes(times));
    expect(place()).toBe(0);
    document.body.innerHTML = '';
  });
});
