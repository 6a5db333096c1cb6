/*
 * Checks the class names and the width of the badge for several inputs, among them values that are
 * not in the lists and must fall back.
 */
import { TestBed } from '@angular/core/testing';

import { StateIconComponent } from './state-icon.component';

describe('StateIconComponent', () => {
  it.each([
    { inputs: {}, classes: 'none icon default', units: 50 },
    { inputs: { state: 'in-progress', size: 'big' }, classes: 'in-progress icon big', units: 60 },
    { inputs: { state: 'sleeping', size: 'medium' }, classes: 'none icon default', units: 50 },
    { inputs: { state: null, size: 'small' }, classes: 'none icon small', units: 40 },
    {
      inputs: { state: 'up', pointer: true, inline: true },
      classes: 'up icon default pointer inline-div',
      units: 50,
    },
  ])('draws $inputs as "$classes"', async ({ inputs, classes, units }) => {
    const fixture = TestBed.createComponent(StateIconComponent);
    for (const [name, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(name, value);
    }
    await fixture.whenStable();

    const badge = (fixture.nativeElement as HTMLElement).firstElementChild as HTMLElement;
    // Compares the whole string, so the order of the classes counts too.
    expect(badge.className).toBe(classes);
    // A unit is a 750th of the window's width: 50 units in a 375 pixel window make 25 pixels.
    // offsetWidth is a whole number, hence the rounding.
    expect(badge.offsetWidth).toBe(Math.round((units * innerWidth) / 750));
  });
});
