/*
 * Tests the overlay together with the directive that fills it, through a small page holding both.
 * Signals on that page add and remove two marked pieces, the directive passes them to the service,
 * and the tests look at the layer drawn from it. Some tests also speak to the service directly, to
 * listen for taps or to set and clear a piece by hand.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { ModalOverlayDirective } from './modal-overlay.directive';
import { OverlayComponent } from './overlay.component';
import { OverlayMode, OverlayService } from './overlay.service';

@Component({
  imports: [ModalOverlayDirective, OverlayComponent],
  template: `
    <zen-base-overlay />
    @if (first()) {
      <p *modalOverlay="mode()">first</p>
    }
    @if (second()) {
      <p *modalOverlay="'white'">second</p>
    }
  `,
})
class PageComponent {
  /**
   * Typed as unknown, like the directive's input, so that tests can pass values that are no mode
   * at all.
   */
  readonly mode = signal<unknown>('white blurry');
  readonly first = signal(true);
  readonly second = signal(false);
}

describe('OverlayComponent', () => {
  async function show(mode: unknown = 'white blurry') {
    const fixture = TestBed.createComponent(PageComponent);
    const { first, second } = fixture.componentInstance;
    fixture.componentInstance.mode.set(mode);
    const settle = async () => {
      await fixture.whenStable();
      await new Promise((resolve) => setTimeout(resolve, 300));
      await fixture.whenStable();
    };
    await settle();
    const element = fixture.nativeElement as HTMLElement;
    // A function rather than an element, because the layer can be replaced or vanish between two
    // looks.
    return { element, first, second, settle, layer: () => element.querySelector('.layer') };
  }

  // 'pink' and null are not among the modes, so the directive falls back to black. The space in
  // 'white blurry' becomes a hyphen in the class name.
  it.each([
    { mode: 'white blurry', look: 'white-blurry' },
    { mode: 'pink', look: 'black' },
    { mode: null, look: 'black' },
  ])('shows what a page hands over on $look', async ({ mode, look }) => {
    const { layer } = await show(mode);
    expect(layer()?.textContent).toBe('first');
    expect(layer()?.classList).toContain(look);
  });

  // When the first piece goes, the service already holds the template of the second, so the
  // directive leaves the overlay alone. Only the removal of the second clears it.
  it('stays when the page drops an older piece', async () => {
    const { first, layer, second, settle } = await show();
    second.set(true);
    await settle();
    first.set(false);
    await settle();
    expect(layer()?.textContent).toBe('second');

    second.set(false);
    await settle();
    expect(layer()).toBeNull();
  });

  it('reports a tap beside the content only', async () => {
    const { element } = await show();
    const taps = vi.fn();
    TestBed.inject(OverlayService).overlayClicked$.subscribe(taps);
    element.querySelector('p')?.click();
    expect(taps).not.toHaveBeenCalled();
    element.querySelector<HTMLElement>('.backdrop')?.click();
    expect(taps).toHaveBeenCalledExactlyOnceWith(true);
  });

  it('never makes a content that is cleared at once', async () => {
    const { element, first, settle } = await show();
    const service = TestBed.inject(OverlayService);
    // Kept before the page drops the piece, since its directive then clears the service's value.
    const state = service.overlay$.value;
    first.set(false);
    await settle();

    // Nothing is awaited between these two calls, so the overlay gets no chance to draw the piece
    // in between.
    service.setOverlay(state!.ref, OverlayMode.black);
    service.clearOverlay();
    await settle();

    expect(element.textContent).not.toContain('first');
  });
});
