import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, server } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { StyleDefaults } from '@core/settings/server-settings.model';

const SCREENS = [
  { screen: 'phone', width: 390, height: 844 },
  { screen: 'desktop', width: 1280, height: 800 },
];

/** What fades or slides in is there after it. */
const ARRIVAL_TIME = 400;

/** The colours of a company that chose them for readability. */
const COLORS: Readonly<Record<string, string>> = {
  STYLE_BTN_COLORED_BG: '#2f7d6b',
  STYLE_BTN_GREY_BG: '#5d676e',
  STYLE_NEWS_CHANNEL_COLOR_ALL: '#2f7d6b',
};

/**
 * Draws a page of widgets on a phone and on a desktop, into `screenshots/` for people to look at, and
 * finds what no picture may show: a page wider than the screen, or a button without a name.
 */
export function itLooksRight(
  name: string,
  gallery: Type<unknown>,
  inputs: Readonly<Record<string, unknown>> = {},
): void {
  it.each(SCREENS)('looks right on a $screen', async ({ screen, width, height }) => {
    await page.viewport(width, height);
    for (const { key, content } of StyleDefaults.styles) {
      document.body.style.setProperty(`--${key.toLowerCase()}`, COLORS[key] ?? content);
    }
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(gallery);
    const element = fixture.nativeElement as HTMLElement;
    for (const [input, value] of Object.entries(inputs)) {
      fixture.componentRef.setInput(input, value);
    }
    await fixture.whenStable();
    element.querySelector<HTMLElement>('.focused button')?.focus();
    const images = [...element.querySelectorAll('img')];
    await Promise.all(images.map((image) => image.decode().catch(() => undefined)));
    await new Promise((resolve) => setTimeout(resolve, ARRIVAL_TIME));

    await page.screenshot({ path: `${server.config.root}/screenshots/${name}-${screen}.png` });

    expect(document.documentElement.scrollWidth).toBe(width);
    const nameless = [...element.querySelectorAll('button')].filter(
      ({ ariaLabel, textContent, title }) => !ariaLabel && !textContent.trim() && !title,
    );
    expect(nameless).toEqual([]);
  });
}
