/*
 * Checks what the page shows when it cannot know whether a change was saved: replies are lost,
 * held or cut off after the demo may already have acted. In such a case the page has to load the
 * folder again and go by that, without reporting a plain success or failure. The tests arrange the
 * trouble on the line before the click that sends the request, then compare the list with what
 * really happened. The Android group does the same for the way back, which must not lead into
 * folders that were deleted or never finished loading.
 */
import { docsOf } from '../../demo/docs/story.ts';
import { pressBack, useAndroid } from '../android.ts';
import { holdBack, holdReply, loseReplies, loseReply } from '../line.ts';
import { chooseFiles, textFile } from '../files.ts';
import { answer, button, expect, test } from '../road.ts';
import { enter, folderOf, names, row, start, title } from './steps.ts';

test('the folder shows what was done to it without a reply', async ({ demo, page }) => {
  await start(page, demo, 'anna');
  await loseReplies(page, /docs\/files\//, { method: 'PUT' });
  await button(page, 'Information: anfahrt.txt').click();
  await page.getByLabel('Dateiname bearbeiten').fill('Bus.txt');
  await button(page, 'Save changes').click();
  await expect(page.getByRole('alert')).toContainText('may have been saved');

  // The new name can only come from loading the folder again, as the reply to the change was lost.
  // The row need not be visible, only present, while the panel stays open with the typed name.
  await expect(row(page, 'Bus.txt')).toBeAttached();
  await expect(page.getByLabel('Dateiname bearbeiten')).toHaveValue('Bus.txt');
});

test('a deletion without a reply can be repeated', async ({ demo, page }) => {
  await start(page, demo, 'anna');
  // Only one reply is lost, so the second attempt below gets its answer.
  await loseReply(page, /docs\/files\//, 'DELETE');
  await button(page, 'Information: anfahrt.txt').click();
  await button(page, 'Delete file').click();
  await answer(page, 'Delete');
  await expect(page.getByRole('alert')).toContainText('may have been saved');
  await expect(row(page, 'anfahrt.txt')).toHaveCount(0);

  // The file is already gone from the demo by now. Deleting it again must still end in the usual
  // message, since the user has what she wanted.
  await button(page, 'Delete file').click();
  await answer(page, 'Delete');
  await expect(page.getByText("The file 'anfahrt.txt' has been deleted.")).toBeVisible();
});

test('a file that is deleted while the folder loads anew stays deleted', async ({ demo, page }) => {
  await start(page, demo, 'anna');
  await button(page, 'Information: anfahrt.txt').click();
  await page.getByLabel('Dateiname bearbeiten').fill('Bus.txt');
  // The list held here may date from before the second deletion. When it arrives late, it must
  // bring the new name "Bus.txt" but not the deleted "Telefonliste.txt".
  const release = await holdReply(page, /docs\/folders\//);
  await button(page, 'Save changes').click();
  await button(page, 'Information: Telefonliste.txt').click();
  await button(page, 'Delete file').click();
  await answer(page, 'Delete');
  await expect(page.getByText("The file 'Telefonliste.txt' has been deleted.")).toBeVisible();
  release();
  await expect(row(page, 'Bus.txt')).toBeVisible();
  await expect(row(page, 'Telefonliste.txt')).toHaveCount(0);
});

test('an upload that is cancelled too late shows in its folder', async ({ demo, page }) => {
  await start(page, demo, 'carla', '/documents/7');
  await button(page, 'Create').click();
  await chooseFiles(button(page, 'Add files'), textFile('a.txt'));
  const { promise: saved, resolve } = Promise.withResolvers<void>();
  // `route.fetch` lets the demo store the file, but the route is never fulfilled. The page
  // therefore goes on waiting for an upload that is already done.
  await page.route(/add_files/, async (route) => {
    await route.fetch();
    resolve();
  });
  await button(page, 'Upload files').click();
  // Without this wait, the click on "Cancel" could come before the file is stored, and the test
  // would see an ordinary cancelled upload.
  await saved;
  await button(page, 'Cancel').click();
  // Cancelling cannot undo what was stored, so the folder has to be loaded again to show it.
  await expect(names(page)).toHaveText(['a.txt']);
});

test('what was chosen for a folder that is gone does not get into the top one', async ({
  demo,
  page,
}) => {
  const docs = docsOf(demo.installation());
  const folder = folderOf(demo, 'Löhne');
  await start(page, demo, 'anna', `/documents/${folder.id}`);
  await button(page, 'Create').click();
  await chooseFiles(button(page, 'Add files'), textFile('Lohn.txt'));
  await page.route(/add_files/, (route) => {
    // The folder has to be gone before the request breaks off, because the page looks for it again
    // as soon as the upload fails.
    docs.deleteFolder(folder);
    return route.abort();
  });
  await button(page, 'Upload files').click();

  await expect(page.getByText('This folder does not exist any more')).toBeVisible();
  await expect(row(page, 'Hausordnung.pdf')).toBeVisible();
  // The panel must close along with its folder. If it stayed open over the top one, the next click
  // would upload "Lohn.txt" to where others can read it.
  await expect(button(page, 'Upload files')).toBeHidden();
  // Nothing holds the page any more.
  await button(page, 'Create').click();
  await expect(button(page, 'Add files')).toBeVisible();
});

test.describe('on Android', () => {
  useAndroid();

  test('the back button closes a panel first, and passes over a deleted folder', async ({
    demo,
    page,
  }) => {
    await start(page, demo, 'anna', '/documents/5');
    await expect(title(page)).toHaveText('Sicherheitsblätter');
    await title(page).click();
    await expect(button(page, 'Delete folder')).toBeVisible();
    // The open panel takes the first press, and the folder beneath it stays.
    await pressBack(page);
    await expect(button(page, 'Delete folder')).toBeHidden();
    await expect(title(page)).toHaveText('Sicherheitsblätter');

    await title(page).click();
    await button(page, 'Delete folder').click();
    await answer(page, 'Delete');
    await expect(page.getByText("The folder 'Sicherheitsblätter' has been deleted.")).toBeVisible();
    await expect(title(page)).toHaveText('Handbuch');
    await page.goto('/#/contacts');
    // Going back only makes sense once the other page is really there, so its first entry is
    // awaited.
    await expect(page.locator('zen-base-contact-list-item').first()).toBeVisible();
    await pressBack(page);
    await expect(title(page)).toHaveText('Handbuch');
    // An alert would mean that the way back had tried the deleted folder first.
    await expect(page.getByRole('alert')).toBeHidden();
  });

  test('the back button calls off a folder that is still loaded', async ({ demo, page }) => {
    await start(page, demo, 'anna', '/contacts');
    await expect(page.locator('zen-base-contact-list-item').first()).toBeVisible();
    await page.goto('/#/documents');
    await enter(page, 'Handbuch');
    // The function that would let the load go on is not kept, so this request stays open to the
    // end of the test.
    await holdBack(page, /docs\/folders\/5\//);
    const request = page.waitForRequest(/docs\/folders\/5\//);
    await row(page, 'Sicherheitsblätter').click();
    // The press must fall into a running load, so the test waits until the request is on its way.
    await request;
    await pressBack(page);
    await expect(page.locator('[aria-busy="true"]')).toHaveCount(0);
    await expect(title(page)).toHaveText('Handbuch');

    // The folder that was called off must not count as a step: one press leads from "Handbuch" to
    // the top, which has no title, and not yet to the contacts.
    await pressBack(page);
    await expect(title(page)).toHaveCount(0);
    await expect(page).toHaveURL(/documents/);
  });

  test('the back button leads past a folder that was deleted from the list', async ({
    demo,
    page,
  }) => {
    await start(page, demo, 'anna', '/contacts');
    await expect(page.locator('zen-base-contact-list-item').first()).toBeVisible();
    await page.goto('/#/documents');
    await enter(page, 'Dienstpläne');
    await row(page, 'Entwürfe').click();
    await expect(title(page)).toContainText('Entwürfe');
    await page.locator('zen-docs-folder-header .back').click();
    await expect(title(page)).toHaveText('Dienstpläne');
    await page.locator('zen-docs-folder-header .back').click();
    // Only the third name matters. The seven entries show that the full top list is there, as Anna
    // also sees "Löhne", which is missing from the six of `TOP`.
    await expect(names(page)).toHaveText([/./, /./, 'Löhne', /./, /./, /./, /./]);
    await button(page, 'Information: Dienstpläne').click();
    await button(page, 'Delete folder').click();
    await answer(page, 'Delete');
    await expect(row(page, 'Dienstpläne')).toBeHidden();

    // Both the deleted folder and the one inside it were visited on the way. One press has to pass
    // over them and reach the page from before the documents.
    await pressBack(page);
    await expect(page).toHaveURL(/contacts/);
  });
});
