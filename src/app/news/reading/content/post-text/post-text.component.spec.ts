/*
 * Taps a link inside rendered markup and checks which addresses reach window.open.
 */
import { TestBed } from '@angular/core/testing';

import { PostTextComponent } from './post-text.component';

describe('PostTextComponent', () => {
  it.each([
    { href: 'https://a.example/b', opened: ['https://a.example/b'] },
    { href: 'intent://a.example', opened: [] },
    { href: 'file:///etc/hosts', opened: [] },
  ])('opens web addresses beside the app, and no others: $href', async ({ href, opened }) => {
    // The replacement records the calls and keeps real windows from opening.
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    const fixture = TestBed.createComponent(PostTextComponent);
    fixture.componentRef.setInput('text', `<p>See <a href="${href}"><b>here</b></a></p>`);
    fixture.componentRef.setInput('isMarkup', true);
    await fixture.whenStable();

    // The tap lands on the bold text inside the link, so the link has to be found from a nested
    // element.
    (fixture.nativeElement as HTMLElement).querySelector('b')!.click();

    expect(open.mock.calls.map(([address]) => address)).toEqual(opened);
    // Gives the real function back before the next case spies on it again.
    open.mockRestore();
  });
});
