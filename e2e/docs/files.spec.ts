/*
 * Uploads, renames, deletes and opens files through the page, and checks both the list and what
 * the demo has stored. The tests put a request into trouble first, by a failure, a delay, a hang
 * or a held answer, and then check that the page keeps what was chosen and can go on. Uploads go
 * into a folder that starts empty, so the names in the list are exactly those that were sent. The
 * last test leaves the app's pages aside and opens stored files by their own address, to see what
 * the browser lets them do.
 */
import { readFileSync } from 'node:fs';

import { docsOf } from '../../demo/docs/story.ts';
import { chooseFiles, textFile } from '../files.ts';
import { holdBack } from '../line.ts';
import { button, expect, look, test } from '../road.ts';
import { download, folderOf, names, row, search, start, tick } from './steps.ts';

/**
 * Nothing is in this folder at the start, so the lists below can be compared with the uploaded
 * names alone.
 */
const EMPTY_FOLDER = '/documents/7';

test('files are uploaded under new names, after a failure too, and show their progress', async ({
  demo,
  page,
}) => {
  await start(page, demo, 'carla', EMPTY_FOLDER);
  await button(page, 'Create').click();
  await look(page, 'docs-upload');
  await chooseFiles(button(page, 'Add files'), textFile('a.txt'), textFile('b.txt'));
  // A `DataTransfer` exists only in the browser, so it is built there and handed to the drop event
  // as a handle.
  const dataTransfer = await page.evaluateHandle(() => {
    const transfer = new DataTransfer();
    transfer.items.add(new File(['dropped'], 'c.txt'));
    transfer.items.add(new File(['unwanted'], 'd.txt'));
    return transfer;
  });
  await page.getByRole('dialog').dispatchEvent('drop', { dataTransfer });
  await button(page, 'Remove: d.txt').click();
  await page.getByRole('textbox', { name: 'a.txt' }).fill('Plan <Juli>.txt');
  // A blank name is no name: the file keeps its own, which is why "b.txt" is in the list at the
  // end.
  await page.getByRole('textbox', { name: 'b.txt' }).fill(' ');
  await expect(button(page, 'Create')).toBeHidden();
  await look(page, 'docs-upload-files');
  // After the failure the upload is started again without choosing or typing anything, so the
  // panel must have kept the three files and their new names.
  demo.addMishap({ path: 'add_files', status: 500 });
  await button(page, 'Upload files').click();
  await expect(page.getByText('something went wrong')).toBeVisible();

  // The delay holds the upload open long enough for its progress to be seen.
  demo.addMishap({ path: 'add_files', delay: 1500 });
  // The second click falls into the running upload and must not start another one, which would add
  // the files twice.
  await button(page, 'Upload files').dblclick();
  await expect(button(page, /Upload files/)).toContainText('100%');
  await expect(page.getByText('3 new files have been added.')).toBeVisible();
  await expect(names(page)).toHaveText(['Plan <Juli>.txt', 'b.txt', 'c.txt']);
  // The file made by `textFile` contains its first name, so this shows that the new name went to
  // the right bytes.
  expect(String(await download(row(page, 'Plan')))).toBe('a.txt');
});

test('cancelling stops an upload', async ({ demo, page }) => {
  await start(page, demo, 'carla', EMPTY_FOLDER);
  await button(page, 'Create').click();
  await chooseFiles(button(page, 'Add files'), textFile('a.txt'));
  demo.addMishap({ path: 'add_files', hangs: true });
  await button(page, 'Upload files').click();
  // The mishap is used up once the request has reached the demo. Cancelling earlier could stop the
  // upload before it was ever sent, and there would be no failed request to wait for.
  await expect.poll(() => demo.hasMishaps).toBe(false);
  // The listener has to be in place before the click, as the request may fail at once.
  await Promise.all([
    page.waitForEvent('requestfailed', (request) => request.url().includes('add_files')),
    button(page, 'Cancel').click(),
  ]);
  await expect(page.getByRole('dialog')).toBeHidden();

  // The list must end up with "b.txt" alone: neither the cancelled request nor the panel may bring
  // "a.txt" back.
  await button(page, 'Create').click();
  await chooseFiles(button(page, 'Add files'), textFile('b.txt'));
  await button(page, 'Upload files').click();
  await expect(page.getByText('A new file has been added.')).toBeVisible();
  await expect(names(page)).toHaveText(['b.txt']);
});

test.describe('on a small phone that is turned', () => {
  test.use({ viewport: { width: 667, height: 375 } });

  test('the chosen files can be read and taken out', async ({ demo, page }) => {
    await start(page, demo, 'anna', '/documents/7');
    await button(page, 'Create').click();
    await chooseFiles(button(page, 'Add files'), textFile('a.txt'), textFile('b.txt'));
    // The height is only 375 pixels, so the test asks for nine tenths of the field and not just
    // for an edge of it.
    await expect(page.getByRole('textbox', { name: 'a.txt' })).toBeInViewport({ ratio: 0.9 });
  });
});

test('several files are deleted; the marks outlast a failure, and the reply is counted', async ({
  demo,
  page,
}) => {
  await start(page, demo, 'bruno', '/documents/3');
  for (const name of ['Protokoll', 'Brief', 'Offerte']) {
    await tick(page, name).click();
  }
  await look(page, 'docs-marked');
  await button(page, 'Delete').click();
  await expect(page.getByRole('dialog')).toContainText('delete the 3 files?');
  await look(page, 'docs-delete');
  demo.addMishap({ path: 'remove_files', status: 500 });
  // The load that follows the failed deletion fails as well. The marks must survive both, since
  // the user still wants these three files gone.
  demo.addMishap({ path: '/docs/folders/3/', method: 'GET', status: 500 });
  await button(page, 'Delete files').click();
  await expect(page.getByText('No file has been deleted')).toBeVisible();
  await expect(button(page, 'Refresh')).toBeVisible();
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(3);
  await look(page, 'docs-reload-failed');
  // The end of the pattern leaves out longer addresses below this folder. Waiting for the reply
  // makes sure that the file is taken away only after the list was loaded.
  await Promise.all([page.waitForResponse(/folders\/3\/$/), button(page, 'Refresh').click()]);

  const { files } = docsOf(demo.installation());
  // The page still lists and marks this file, so it asks for three deletions while only two can
  // happen. The message has to take its number from the reply: 2, not 3.
  files.delete([...files.values()].find(({ name }) => name === 'Protokoll.txt')?.id ?? 0);
  await button(page, 'Delete').click();
  await button(page, 'Delete files').click();
  await expect(page.getByText('2 files has been deleted')).toBeVisible();
  await expect(names(page)).toHaveCount(0);
  await expect(button(page, 'Delete')).toBeHidden();
});

test('a late search leaves the question about deleting open', async ({ demo, page }) => {
  await start(page, demo, 'bruno', '/documents/3');
  await tick(page, 'Protokoll').click();
  const answer = await holdBack(page, /docs\/search/);
  await search(page, 'Plan');
  await button(page, 'Delete').click();
  answer();
  // The open question hides the search bar from the accessibility tree, so hidden elements are
  // included. Once it is no longer busy, the late answer has arrived and can do no more to the
  // dialog.
  await expect(page.getByRole('search', { includeHidden: true })).toHaveAttribute(
    'aria-busy',
    'false',
  );

  await button(page, 'Delete files').click();
  await expect(page.getByText('One file has been deleted')).toBeVisible();
});

test('no upload begins in a folder that is being left', async ({ demo, page }) => {
  await start(page, demo, 'anna');
  // The load never ends, so the page stays between the two folders while "Create" is clicked.
  demo.addMishap({ path: `/docs/folders/${folderOf(demo, 'Handbuch').id}/`, hangs: true });
  await row(page, 'Handbuch').click();
  await button(page, 'Create').click();

  // An open panel would cover it.
  await button(page, /Sort by/).click();
  await expect(button(page, 'File size')).toBeVisible();
});

test('a file is renamed and deleted through its information', async ({ demo, page }) => {
  await start(page, demo, 'bruno', '/documents/3');
  await button(page, 'Information: Protokoll.txt').click();
  // The tag in the name must show up as plain text in the messages and in the list.
  await page.getByRole('textbox').fill('<b>Notiz.txt');
  await expect(page.locator('zen-base-header-close-button')).toBeHidden();
  await look(page, 'docs-file-info');
  // Cancelling asks first when something was typed. "No" goes back to the panel, where the name is
  // still there to be saved.
  await button(page, 'Cancel').click();
  await button(page, 'No').click();
  demo.addMishap({ path: '/docs/files/', status: 500 });
  await button(page, 'Save changes').click();
  await expect(page.getByText('something went wrong')).toBeVisible();
  await button(page, 'Save changes').click();
  await expect(page.getByText("The file '<b>Notiz.txt' has been changed.")).toBeVisible();

  // The mark is set on the very file that is deleted next. It has to go with the file, or the
  // button for deleting would stay with nothing to delete.
  await tick(page, 'Notiz').click();
  await button(page, 'Information: <b>Notiz.txt').click();
  await button(page, 'Delete file').click();
  await button(page.locator('zen-base-dialog'), 'Delete').click();
  await expect(page.getByText("The file '<b>Notiz.txt' has been deleted.")).toBeVisible();
  await expect(names(page)).toHaveText(['Briefpapier.pdf', 'Offerte <neu> & Rechnun...']);
  await expect(page.locator('zen-docs-navigation-button-delete')).toBeHidden();
  await expect(page.locator('zen-docs-folder-header')).toContainText('2 Documents');
});

test('an uploaded page or drawing has no hold of the login, and PDFs and videos still open', async ({
  demo,
  page,
  request,
}) => {
  // Stores a file in the demo and hands back the address at which it can be opened.
  const keep = (name: string, type: string, content: string | Buffer) =>
    demo.installation().keepFile({ name, type, content: Buffer.from(content) });
  // If this script could reach the login, the page's title would become "secret". The title stays
  // empty when the script does not run, and also when the browser refuses it the storage.
  const script = '<script>document.title = localStorage.login</script>';
  const menu = keep('menu.html', 'text/html', script);
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg">${script}</svg>`;
  // Storage belongs to an origin, so a page of the app has to be open before the login is written.
  await page.goto('/');
  await page.evaluate(() => localStorage.setItem('login', 'secret'));
  for (const address of [menu, keep('menu.svg', 'image/svg+xml', drawing)]) {
    await page.goto(address);
    expect(await page.title()).toBe('');
  }

  const film = readFileSync('demo/news/story/videos/lager.mp4');
  await page.goto(keep('film.mp4', 'video/mp4', film));
  await expect(page.locator('video')).toHaveJSProperty('error', null);
  // A video without an error may simply not have begun to load. A `readyState` other than 0 means
  // that the browser has read at least its metadata.
  await expect(page.locator('video')).not.toHaveJSProperty('readyState', 0);
  // Chromium's viewer refuses a PDF that is in a sandbox; the small browser has none to try it.
  const plan = await request.get(keep('plan.pdf', 'application/pdf', '%PDF'));
  // A sandbox for a file opened by its address would come with this header, so a PDF has to be
  // sent without it.
  expect(plan.headers()).not.toHaveProperty('content-security-policy');
});
