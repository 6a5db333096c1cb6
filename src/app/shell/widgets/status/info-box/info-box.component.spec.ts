/*
 * Drives the info box through a host whose signals stand for the inputs a page would bind. One
 * test folds and unfolds long content and checks whether its last link can be reached; the other
 * changes the inputs after the first rendering.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { InfoBoxComponent } from './info-box.component';

@Component({
  selector: 'zen-info-box-host',
  imports: [InfoBoxComponent],
  template: `
    <zen-base-info-box [errorStyle]="isError()" [header]="header()">
      @for (line of LINES; track line) {
        <p>{{ line }}</p>
      }
      <a href="#">Last line</a>
    </zen-base-info-box>
  `,
})
class HostComponent {
  readonly header = signal<string | null>('Opening hours');
  readonly isError = signal(false);
  /**
   * Sixty paragraphs make the content far taller than the box may grow, so that the link at the
   * end has to be scrolled to.
   */
  protected readonly LINES = Array.from({ length: 60 }, (_, index) => index);
}

describe('InfoBoxComponent', () => {
  it('folds its content away and back, and lets one reach the end of a long one', async () => {
    const fixture = TestBed.createComponent(HostComponent);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const heading = element.querySelector('button')!;
    const link = element.querySelector('a')!;
    // Focusing scrolls the link into view if it can take the focus at all. The hit test at its top
    // left corner then fails where the link is clipped or covered.
    const canReachLink = () => {
      link.focus();
      const { x, y } = link.getBoundingClientRect();
      return document.activeElement === link && document.elementFromPoint(x, y) === link;
    };
    expect(canReachLink()).toBe(true);
    expect(element.offsetHeight).toBeLessThan(0.65 * innerHeight);

    // Without this the link would still hold the focus from the check above.
    link.blur();
    heading.click();
    await vi.waitFor(() => expect(element.offsetHeight).toBeLessThan(80));
    expect(heading.ariaExpanded).toBe('false');
    expect(canReachLink()).toBe(false);

    heading.click();
    await vi.waitFor(() => expect(canReachLink()).toBe(true));
  });

  it('keeps the look that it began with', async () => {
    const fixture = TestBed.createComponent(HostComponent);
    await fixture.whenStable();
    const box = (fixture.nativeElement as HTMLElement).firstElementChild as HTMLElement;
    const { color } = getComputedStyle(box);

    // Both inputs change in one go: the heading that disappears proves that the update was
    // rendered, so an unchanged colour means that errorStyle was read just once.
    fixture.componentInstance.isError.set(true);
    fixture.componentInstance.header.set(null);
    await fixture.whenStable();

    expect(getComputedStyle(box).color).toBe(color);
    expect(box.querySelector('button')).toBeNull();
  });
});
