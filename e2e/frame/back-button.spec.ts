/*
 * Checks that Android's back button closes only the topmost layer over a post that is being
 * written. Each row of LAYERS opens one such layer, and the same test runs for each: type a title,
 * open the layer, press back, and find the title unchanged.
 */
import type { Page } from '@playwright/test';

import { pressBack, useAndroid } from '../android.ts';
import { chooseFiles, picture } from '../files.ts';
import { button, expect, openInEnglish, test } from '../road.ts';

useAndroid();

const LAYERS = [
  {
    name: 'the crop of a photo',
    open: async (page: Page) => {
      await chooseFiles(button(page, 'Photos'), await picture(page, 'team.png'));
      await button(page, 'Crop: Photo 1').click();
    },
    layer: 'zen-base-edit-image',
  },
  {
    name: 'a picker',
    open: (page: Page) => button(page, 'Documents').click(),
    layer: 'zen-base-attachment-picker',
  },
  {
    name: 'a question',
    open: (page: Page) => button(page, 'Cancel').click(),
    layer: '[role=alertdialog]',
  },
];

for (const { name, open, layer } of LAYERS) {
  test(`the back button closes ${name} and keeps the post`, async ({ page, demo }) => {
    await openInEnglish(page, demo, 'anna');
    await button(page, 'Create').click();
    await page.getByLabel('Create title here').fill('Half a thought');
    await open(page);
    await expect(page.locator(layer)).toBeVisible();

    await pressBack(page);

    await expect(page.locator(layer)).toBeHidden();
    // Pressing back must not bring up the question whether to drop the post either, which "Cancel"
    // asks.
    await expect(page.getByRole('alertdialog')).toBeHidden();
    await expect(page.getByLabel('Create title here')).toHaveValue('Half a thought');
  });
}
