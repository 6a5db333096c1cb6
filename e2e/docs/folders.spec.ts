/*
 * Creates, restricts, renames, moves and deletes folders through the page, and compares the
 * outcome with the demo's state, with the request that was sent, or with what other members see.
 * People are chosen through one shared helper, and folders through the same picker that attaches
 * documents. Several tests change the demo behind the page's back or hold a reply, because the
 * list may be out of date at the moment of a tap.
 */
import type { Page } from '@playwright/test';

import { docsOf } from '../../demo/docs/story.ts';
import { pressBack, useAndroid } from '../android.ts';
import { holdBack } from '../line.ts';
import { button, expect, look, test } from '../road.ts';
import { enter, folderOf, names, row, start, tick, title, TOP } from './steps.ts';

async function pickPerson(page: Page, name: string): Promise<void> {
  // The bar for searching documents is built from the same input and can be on the page too, so
  // the one inside it is left out.
  const field = page.locator('zen-base-search-input:not(zen-docs-search-bar *) input');
  await field.fill(name);
  await field.press('Enter');
  // This toggles: a person who was already chosen is taken out.
  await tick(page, name).click();
}

test('a restricted folder is missed by all but those who were chosen', async ({
  demo,
  openWindow,
  page,
}) => {
  await start(page, demo, 'anna');
  await button(page, 'Create').click();
  await page.getByRole('link', { name: 'Create a subfolder' }).click();
  await expect(page.getByText('In the folder: Documents')).toBeVisible();
  await page.getByLabel('Folder name').fill('Kader');
  // The keyboard of a phone covers the rights, so this must not create it yet.
  await page.getByLabel('Folder name').press('Enter');
  await expect(button(page, /Restrict read/)).toBeHidden();
  // Without `exact`, "No" would match any text that contains these letters, such as "No write
  // restrictions".
  await page.getByText('No', { exact: true }).click();
  await button(page, /Restrict write/).click();
  await pickPerson(page, 'Rossi');
  // Going back without applying drops the choice, so Rossi must not turn up among the rights of
  // the new folder.
  await button(page, 'Back').click();
  await button(page, /Restrict read/).click();
  await expect(button(page, 'Apply to users')).toBeHidden();
  await pickPerson(page, 'Favre');
  await look(page, 'docs-create-people');
  await button(page, 'Apply to users').click();
  await expect(button(page, /Restrict read/)).toContainText('1 User');
  await look(page, 'docs-create');
  demo.addMishap({ path: 'add_folder', status: 500 });
  await button(page, 'Create folder').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await button(page, 'Create folder').click();

  await expect(row(page, 'Kader')).toBeVisible();
  // Only Favre was applied, and only for reading; `write` is empty because the choice of Rossi was
  // given up.
  expect(folderOf(demo, 'Kader')).toMatchObject({ is_public: false, read: [2], write: [] });
  // Bruno, who was chosen, sees the new folder, while Carla's list is the same as before.
  await expect(row(await openWindow('bruno', '/documents'), 'Kader')).toBeVisible();
  await expect(names(await openWindow('carla', '/documents'))).toHaveText(TOP);
});

test('rights are sent only once they were chosen from a list that has loaded', async ({
  demo,
  page,
}) => {
  await start(page, demo, 'anna', '/documents/4');
  await title(page).click();
  await look(page, 'docs-folder-info');
  // An empty choice means no restriction at all. If it could be applied while the list is missing,
  // a failed load might open the folder to everybody.
  demo.addMishap({ path: 'user_ids', status: 500 });
  await button(page, /Edit write permissions/).click();
  await expect(button(page, /Apply/)).toBeDisabled();
  await button(page, 'Refresh').click();
  // Both had the right to write, so these two clicks take them out. That leaves the empty list
  // which the request has to contain.
  await pickPerson(page, 'Favre');
  await pickPerson(page, 'Berger');
  await look(page, 'docs-folder-rights');
  await page.getByLabel('Choice').selectOption({ label: 'Department' });
  await page.locator('zen-base-select-field').nth(1).getByLabel('Choice').first().click();
  // A department stands for its members, and these have to be loaded before the choice can count.
  // Until then the button stays closed.
  demo.addMishap({ path: 'department_ids', status: 500 });
  await page.getByRole('option', { name: 'Büro' }).click();
  await expect(button(page, /Apply/)).toBeDisabled();
  await expect(button(page, 'Refresh')).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByLabel('Choice').first().selectOption('');
  await button(page, /Apply/).click();
  await expect(button(page, /Restrict write/)).toContainText('No write restrictions');
  await expect(page.getByPlaceholder('Documents')).toBeVisible();

  await page.locator('zen-base-header-close-button').click();
  // "No" keeps the panel open with the rights that were applied but not yet saved.
  await button(page.locator('zen-base-dialog'), 'No').click();
  // Not awaited here, because the request is only sent by the click that follows.
  const request = page.waitForRequest((one) => one.method() === 'PUT');
  await button(page, 'Save changes').click();
  // The whole body is compared, so a list that was not touched, such as the one for reading, must
  // not be sent along.
  expect((await request).postDataJSON()).toEqual({
    name: 'Handbuch',
    is_public: true,
    restriction_write_user_ids: [],
  });
  await expect(page.getByText("The changes to folder 'Handbuch' have been saved.")).toBeVisible();
});

test('a folder is renamed, moved where it may go, and deleted', async ({ demo, page }) => {
  const picker = page.locator('zen-base-attachment-picker');
  const choose = async (name: string) => {
    await tick(picker, name).click();
    await button(picker, /Move to folder/).click();
  };
  await start(page, demo, 'carla');
  await button(page, 'Information: Vorlagen').click();
  await page.getByLabel('Edit folder name').fill('Muster');
  await button(page, 'Move folder').click();
  // Only folders can be a target, so the picker leaves out the three files of the top level.
  await expect(picker.locator('.name')).toHaveText(TOP.slice(0, 3));
  demo.addMishap({ path: '/docs/folders/', status: 500 });
  await row(picker, 'Handbuch').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await row(picker, 'Handbuch').click();
  await button(picker, /Back to/).click();
  await tick(picker, 'Vorlagen').click();
  await look(page, 'docs-move');
  // Each of these can be ticked but is refused: the level where the folder already is, a folder
  // she may not write to, and the folder itself. The picker has to stay open after each, or the
  // next choice would find nothing. The last is still called "Vorlagen", as the new name is not
  // saved yet.
  for (const [target, refusal] of [
    ['Select this level', "can't be moved here"],
    ['Handbuch', "don't have write permission"],
    ['Vorlagen', "can't be moved here"],
  ] as const) {
    await choose(target);
    await expect(page.getByText(refusal)).toBeVisible();
  }
  await choose('Dienstpläne');
  await expect(button(page, /Move folder/)).toContainText('New location: Dienstpläne');
  demo.addMishap({ path: '/docs/folders/', method: 'PUT', status: 500 });
  await button(page, 'Save changes').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  // The second try sends the new name and the new place together, so both must have outlasted the
  // failure.
  await button(page, 'Save changes').click();
  await expect(row(page, 'Vorlagen')).toBeHidden();

  await enter(page, 'Dienstpläne');
  await enter(page, 'Muster');
  await title(page).click();
  await button(page, 'Delete folder').click();
  await button(page.locator('zen-base-dialog'), 'Delete').click();
  await expect(page.getByText("The folder 'Muster' has been deleted.")).toBeVisible();
  // With the open folder gone, the page shows the one that contained it.
  await expect(title(page)).toHaveText('Dienstpläne');
  await expect(names(page)).toHaveText([/Entwürfe/, /Verkauf/, /Werkstat/]);
});

test('a tap on a folder counts while the list around it is loaded anew', async ({ demo, page }) => {
  await start(page, demo, 'anna');
  await button(page, 'Information: anfahrt.txt').click();
  await page.getByLabel('Dateiname bearbeiten').fill('Bus.txt');
  // Folder 1 is the top one. Saving the file makes the page load it again, and that load is held
  // back until the tap is over.
  const release = await holdBack(page, /docs\/folders\/1\//);
  await button(page, 'Save changes').click();
  await expect(page.getByText("The file 'Bus.txt' has been changed.")).toBeVisible();
  // The error message is the proof that the tap sent a request of its own, even though the list
  // was still loading.
  demo.addMishap({ path: `/docs/folders/${folderOf(demo, 'Handbuch').id}/`, status: 500 });
  await row(page, 'Handbuch').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  // The held load must still count afterwards, or the list would go on showing the old name.
  release();
  await expect(row(page, 'Bus.txt')).toBeVisible();
});

test('the row of a folder that a colleague has deleted goes', async ({ demo, page }) => {
  await start(page, demo, 'carla');
  await expect(names(page)).toHaveText(TOP);
  const { folders } = docsOf(demo.installation());
  // There are two ways into a folder from its row, by the row and by its information, and both
  // have to notice that it is gone.
  for (const [name, spot] of [
    ['Vorlagen', row(page, 'Vorlagen')],
    ['Handbuch', button(page, 'Information: Handbuch')],
  ] as const) {
    folders.delete(folderOf(demo, name).id);
    await spot.click();
    await expect(page.getByText('This folder does not exist any more')).toBeVisible();
    await expect(row(page, name)).toHaveCount(0);
  }
});

test.describe('on Android', () => {
  useAndroid();

  test('the back button closes the choice of people, and leaves the new folder open', async ({
    demo,
    page,
  }) => {
    await start(page, demo, 'anna', '/documents/1/folder_create');
    await page.getByLabel('Folder name').fill('Kader');
    await button(page, /Restrict write/).click();
    // Ticked but not applied: the back button gives up this choice, not the form beneath it.
    await tick(page, /Favre/).click();
    await pressBack(page);
    await expect(page.getByLabel('Folder name')).toHaveValue('Kader');
  });
});
