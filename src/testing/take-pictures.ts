import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, server } from 'vitest/browser';

import { StyleDefaults } from '../app/core/server-settings.model';
import { TranslateService } from '../app/core/translate.service';

const SCREENS = [
  [390, 844],
  [1280, 800],
] as const;
/** What loads and fades in is there after it. */
const ARRIVAL_TIME = 400;

/** Shows the component as on a phone and on a desktop, and keeps a picture of each in `screenshots/`. */
export async function takePictures(
  name: string,
  component: Type<unknown>,
  inputs: Readonly<Record<string, unknown>> = {},
): Promise<void> {
  for (const { key, content } of StyleDefaults.styles) {
    document.body.style.setProperty(`--${key.toLowerCase()}`, content);
  }
  TestBed.inject(TranslateService).use('en');
  const fixture = TestBed.createComponent(component);
  for (const [input, value] of Object.entries(inputs)) {
    fixture.componentRef.setInput(input, value);
  }
  for (const [width, height] of SCREENS) {
    await page.viewport(width, height);
    await fixture.whenStable();
    await new Promise((resolve) => setTimeout(resolve, ARRIVAL_TIME));
    await page.screenshot({ path: `${server.config.root}/screenshots/${name}-${width}.png` });
  }
}
