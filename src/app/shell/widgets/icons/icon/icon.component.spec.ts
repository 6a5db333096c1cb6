/*
 * Renders icons by name and reads the computed colours of their first path, for a filled, a
 * stroked and an uncoloured case.
 */
import { TestBed } from '@angular/core/testing';

import { IconComponent } from './icon.component';

describe('IconComponent', () => {
  it.each([
    { icon: 'play', color: 'red', fill: 'rgb(255, 0, 0)', stroke: 'none' },
    { icon: 'arrow_down', color: 'red', fill: 'none', stroke: 'rgb(255, 0, 0)' },
    { icon: 'pause', color: undefined, fill: 'rgb(255, 255, 255)', stroke: 'none' },
  ])('draws "$icon" in the colour $color', async ({ icon, color, fill, stroke }) => {
    const fixture = TestBed.createComponent(IconComponent);
    fixture.componentRef.setInput('icon', icon);
    // Left unset, the input keeps its default, so the third case expects white.
    if (color) {
      fixture.componentRef.setInput('color', color);
    }
    await fixture.whenStable();

    const shape = (fixture.nativeElement as HTMLElement).querySelector('path')!;
    expect(getComputedStyle(shape)).toMatchObject({ fill, stroke });

    // A valid name without a drawing: the earlier one must go.
    fixture.componentRef.setInput('icon', 'close');
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).childElementCount).toBe(0);
  });
});
