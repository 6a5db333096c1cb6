/*
 * Moves through the documents area as several members and checks what they get to see: the tree
 * and its addresses, the sorting, the search, failed loads and the back button. The tests open the
 * app with `start`, walk with `enter` or by address, and compare the listed names, at the top
 * level with the shared `TOP`. Failures are ordered from the demo before the step that is to meet
 * them, and one is used up by one request, so that a second try succeeds. The groups at the end
 * run with another setup, such as an Android phone or a large installation.
 */
import { ARCHIVE_ID } from '../../demo/docs/story.ts';
import { pressBack, useAndroid } from '../android.ts';
import { button, expect, look, test } from '../road.ts';
import { download, enter, folderOf, names, row, search, start, tick, title, TOP } from './steps.ts';

test('a member walks down and up the tree, also by address, and reads where she may not write', async ({
  demo,
  page,
}) => {
  await start(page, demo, 'carla');
  await expect(names(page)).toHaveText(TOP);
  await look(page, 'docs-top');
  await enter(page, 'Handbuch');
  await enter(page, 'Sicherheitsblätter');
  await expect(page.locator('zen-docs-folder-header')).toContainText('3 Documents, 1.34 MB');
  await expect(names(page)).toHaveText(['Akkus lagern.pdf', 'Gefahrstoffe.txt', 'Kettenöl.pdf']);
  // Joining both locators lets one count of zero rule out the marks as well as the button.
  await expect(page.getByRole('checkbox').or(button(page, 'Create'))).toHaveCount(0);
  await look(page, 'docs-read-only');
  await title(page).click();
  await expect(page.getByRole('dialog')).toContainText('Created by: Anna Berger');
  await expect(page.getByRole('dialog').getByRole('button')).toHaveCount(0);
  await look(page, 'docs-folder-facts');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toBeHidden();
  await button(page, 'Back').click();
  await expect(title(page)).toHaveText('Handbuch');

  await page.goto('/#/documents/7/folder_info');
  await expect(title(page)).toHaveText('Entwürfe <Sommer> & ...');
  await expect(page.getByText('This folder is empty.')).toBeVisible();
  await look(page, 'docs-empty');
  // A refused folder must not leave an empty page: the reader is told why and gets the top folder
  // instead.
  await page.goto(`/#/documents/${folderOf(demo, 'Löhne').id}`);
  await expect(page.getByRole('alert')).toContainText('you may not open it');
  await expect(names(page)).toHaveText(TOP);
});

test('a folder that could not be loaded can be tried again', async ({ demo, page }) => {
  // Folder 1 is the top one, so the very first load fails and there is no older list to fall back
  // on.
  demo.addMishap({ path: '/docs/folders/1/', status: 500 });
  await start(page, demo, 'carla');
  await button(page, 'Refresh').click();
  await expect(names(page)).toHaveText(TOP);
  // This path stops before the number, so it hits whichever folder is loaded next, here
  // "Handbuch". The list that was there must stay, so that the row can be tapped again.
  demo.addMishap({ path: '/docs/folders/', status: 500 });
  await row(page, 'Handbuch').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await expect(names(page)).toHaveText(TOP);
  await enter(page, 'Handbuch');
});

test('folders stay first in every order, and a file gives its bytes', async ({ demo, page }) => {
  await start(page, demo, 'carla');
  await button(page, 'Descending').click();
  // `TOP` has three folders and then three files. Each part is reversed on its own, so the entries
  // 1 2 3 4 5 6 come as 3 2 1 6 5 4; reversing the whole would put the files first.
  await expect(names(page)).toHaveText([...TOP.slice(0, 3).reverse(), ...TOP.slice(3).reverse()]);
  await button(page, 'Sort by: Name A-Z').click();
  await look(page, 'docs-ordering');
  await button(page, 'File size').click();
  await expect(names(page)).toHaveText([
    'Handbuch',
    'Vorlagen',
    'Dienstpläne',
    'Telefonliste.txt',
    'anfahrt.txt',
    'Hausordnung.pdf',
  ]);
  // The button names the order that a click brings, as "Descending" did at the start. "Ascending"
  // therefore means that the list still runs downwards after the change to file size.
  await expect(button(page, 'Ascending')).toBeVisible();

  // One line has 21 characters with its line break, so the whole file comes to 4,200 bytes.
  // Comparing all of it would show a download that was cut short.
  expect(String(await download(row(page, 'anfahrt.txt')))).toBe(
    'Bus 31 bis Seeblick.\n'.repeat(200),
  );
});

test('a search finds in all folders, with the rights of each, and leads there', async ({
  demo,
  page,
}) => {
  await start(page, demo, 'carla', '/documents/3');
  // Marked before the search, to see further down that the mark is still there when the search is
  // closed.
  await tick(page, 'Protokoll.txt').click();
  demo.addMishap({ path: '/docs/search', status: 500 });
  await search(page, 'han');
  await expect(page.getByText('something went wrong')).toBeVisible();
  const hits = await search(page, 'han');
  await expect(hits.locator('.name')).toHaveText(['Handbuch', 'Personalhandbuch.pdf']);
  await look(page, 'docs-search');
  await button(hits, 'Information: Personalhandbuch.pdf').click();
  await expect(page.getByRole('heading', { name: 'Personalhandbuch.pdf' })).toBeVisible();
  // She may mark files in the folder that is open, but a hit goes by its own rights and not by
  // those of the folder behind the search.
  await expect(button(page, 'Delete file')).toBeHidden();
  await page.locator('zen-base-header-close-button').click();
  await expect(page.getByPlaceholder('Documents')).toHaveValue('');
  await expect(tick(page, 'Protokoll.txt')).toBeChecked();

  await search(page, 'han');
  await row(hits, 'Handbuch (').first().click();
  await expect(title(page)).toHaveText('Handbuch');
  // The address is still that of the hit's folder.
  await search(page, '> & Rech');
  // A link to the address that is already shown fires no `hashchange` event, so the page has to
  // leave "Handbuch" without the browser's help.
  await hits.getByRole('link', { name: 'Go to folder "Vorlagen"' }).click();
  await expect(title(page)).toHaveText('Vorlagen');
  await search(page, 'Akkus');
  await hits.getByRole('link').click();
  await expect(title(page)).toHaveText('Sicherheitsblätter');
});

test.describe('on an Android phone', () => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/140.0 Mobile' });

  test('the back button takes the steps back, but asks before it drops a typed name', async ({
    demo,
    page,
  }) => {
    // Init scripts run before the page's own scripts, so the app finds the bridge when it starts.
    // They only apply to later navigations, which is why this comes before `start`.
    await page.addInitScript(() => {
      window.nativeBridge = { platformId: 'android', device: { uuid: '1', platform: 'Android' } };
      document.addEventListener('DOMContentLoaded', () =>
        document.dispatchEvent(new Event('deviceready')),
      );
    });
    const back = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
    await start(page, demo, 'bruno');
    await enter(page, 'Handbuch');
    await enter(page, 'Sicherheitsblätter');
    await page.locator('zen-docs-folder-header .back').click();
    await expect(title(page)).toHaveText('Handbuch');
    // The step up through the header must not count as a new visit, or the button would lead down
    // into "Sicherheitsblätter" again.
    await back();
    await expect(names(page)).toHaveText(TOP);

    await enter(page, 'Handbuch');
    await enter(page, 'Sicherheitsblätter');
    await button(page, 'Information: Kettenöl.pdf').click();
    await page.getByRole('textbox').fill('Öl.pdf');
    await expect(button(page, 'Save changes')).toBeVisible();
    // With a changed name, the button only raises a question. "No" keeps the text and the panel;
    // "Yes" closes the panel but stays in the folder, so it takes another press to go up.
    await back();
    await button(page, 'No').click();
    await expect(page.getByRole('textbox')).toHaveValue('Öl.pdf');
    await expect(button(page, 'No')).toBeHidden();
    await back();
    await button(page, 'Yes').click();
    await expect(page.getByRole('textbox', { name: 'Dateiname bearbeiten' })).toBeHidden();
    await expect(title(page)).toHaveText('Sicherheitsblätter');
    await back();
    await expect(title(page)).toHaveText('Handbuch');
    await back();
    await expect(names(page)).toHaveText(TOP);
  });
});

test.describe('in a large company', () => {
  test.use({ isLarge: true });

  test('a folder shows all of its 2,000 files', async ({ demo, page }) => {
    await start(page, demo, 'anna', `/documents/${ARCHIVE_ID}`);
    await expect(names(page)).toHaveCount(2000);
    await names(page).last().scrollIntoViewIfNeeded();
    // The list is now scrolled to its end, so the button is only in view if the bar above the list
    // stays in place.
    await expect(button(page, 'Descending')).toBeInViewport();
    await page.locator('zen-docs-folder-header .back').click();
    // The way back has to bring the folder that was just left into view, not merely the start of
    // the list.
    await expect(row(page, 'Archiv')).toBeInViewport();
  });
});

test.describe('a folder that was deleted since it was visited', () => {
  useAndroid();

  test('gives way to the top folder when the back button leads to it', async ({ demo, page }) => {
    await start(page, demo, 'bruno');
    await enter(page, 'Handbuch');
    await enter(page, 'Sicherheitsblätter');
    // The demo keeps the folder and only answers its next load as if it were gone. That load comes
    // from the back button, since both folders have been visited by now.
    demo.addMishap({ path: `/${folderOf(demo, 'Handbuch').id}/`, status: 404 });

    await pressBack(page);

    await expect(page.getByRole('alert')).toContainText('This folder does not exist any more');
    await expect(names(page)).toHaveText(TOP);
    // The top folder must be usable after the alert, not just visible.
    await enter(page, 'Vorlagen');
  });
});
