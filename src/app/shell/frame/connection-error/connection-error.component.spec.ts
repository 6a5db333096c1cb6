/*
 * Checks which texts the connection message shows and how it takes and returns the focus. Both
 * tests go through one helper that selects English and waits until the component is stable, so
 * they read finished markup.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { ConnectionService } from '@core/server/connection.service';
import { useServer } from '@testing/core-testing';
import { ConnectionErrorComponent } from './connection-error.component';

describe('ConnectionErrorComponent', () => {
  async function show(infoText?: string): Promise<HTMLElement> {
    useServer({ apiUrl: null });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ConnectionErrorComponent);
    fixture.componentRef.setInput('infoText', infoText);
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  }

  // "constructor" is a name that every plain object inherits. It must find no texts, just like any
  // other unknown key, so both elements are absent and the optional chaining gives undefined.
  it.each([
    ['infoTextNoWifi', 'Offline', "Sorry, it seems there's a connection issue."],
    ['infoTextApiOff', 'Offline API', 'Sorry, it seems the data failed to load.'],
    ['constructor', undefined, undefined],
  ])('shows the texts of %s', async (infoText, title, firstParagraph) => {
    const page = await show(infoText);

    expect(page.querySelector('h2')?.textContent).toBe(title);
    expect(page.querySelector('p')?.textContent).toBe(firstParagraph);
  });

  it('is closed by its cross, and gives the keyboard back to the field that had it', async () => {
    // Must have the focus before the component is created, because its constructor remembers the
    // active element.
    const field = document.createElement('input');
    document.body.append(field);
    field.focus();
    const page = await show('infoTextNoWifi');
    const cross = page.querySelector('button');
    expect(document.activeElement).toBe(cross);

    cross?.click();
    expect(TestBed.inject(ConnectionService).offlineMessageClosed).toBe(true);

    // Destroys the component, which is when the focus returns. The click alone only sets the flag.
    TestBed.resetTestingModule();
    expect(document.activeElement).toBe(field);
    field.remove();
  });
});
