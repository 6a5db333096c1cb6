/*
 * Follows push messages, the entries of the notification menu and the unread badges from the demo
 * to the page that the user ends up on. The objects come with a message to tap and a sign that
 * shows when they are open, and most tests are built from this pair. Messages arrive while the app
 * is running, before it starts, and while something unsaved is open. The badges are compared with
 * one another, so the tests need no fixed numbers.
 */
import { notify, type Occasion } from '../../demo/notifications/state.ts';
import { settingsOf } from '../../demo/system/settings.ts';
import { useAndroid, iconBadge, pressBack, startByMessage, tapMessage } from '../android.ts';
import { directChatOf, say } from '../chat/steps.ts';
import { chooseFiles, picture } from '../files.ts';
import { button, expect, openAs, personOf, test } from '../road.ts';
import { goTo, navigationItem, objectsOf, shown } from './steps.ts';

useAndroid();

test('a push message of each kind opens its object, anew if it is open', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/contacts');
  await expect(navigationItem(page, 'More')).toBeVisible();
  for (const [kind, { message, sign }] of Object.entries(objectsOf(demo))) {
    await test.step(kind, async () => {
      await tapMessage(page, message);
      await expect(sign(page)).toBeVisible();
      // A handle to this very element and not a search that would find its successor.
      const first = await sign(page).elementHandle();

      await tapMessage(page, message);

      // The old element has to leave the document, which shows that the page was built anew.
      // Checking for the sign alone would also pass if the second tap did nothing.
      await expect.poll(() => first?.evaluate(({ isConnected }) => isConnected)).toBe(false);
      await expect(sign(page)).toBeVisible();
    });
  }
});

test('the back button leads from a push message to the page before', async ({ page, demo }) => {
  const { message, sign } = objectsOf(demo).chat;
  await openAs(page, demo, 'carla', '/contacts');
  await expect(shown(page, 'Bruno Favre')).toBeVisible();
  await tapMessage(page, message);
  await expect(sign(page)).toBeVisible();

  await pressBack(page);

  await expect(page.locator('zen-base-contact-overview')).toBeVisible();
});

for (const kind of ['post', 'chat', 'poll', 'fill', 'timeslot'] as const) {
  test(`a push message starts the app at its ${kind}, which has a way on`, async ({
    page,
    demo,
  }) => {
    const { message, sign } = objectsOf(demo)[kind];
    // Arranged before the app opens, so the message is what starts it. No path is given to the
    // next call for the same reason.
    await startByMessage(page, message);
    await openAs(page, demo, 'carla');
    await expect(sign(page)).toBeVisible();

    // As in a phone's shell, where nothing lies before the app.
    await (await page.context().newCDPSession(page)).send('Page.resetNavigationHistory');
    // The pages name their way out differently, so either word will do. With the history emptied,
    // the button can't rely on going back and has to lead to a page of the app.
    await page
      .getByRole('button', { name: /^(Back|Close)$/ })
      .first()
      .click();

    await expect(sign(page)).toBeHidden();
    await expect(page.getByRole('link', { name: 'Contacts' })).toBeVisible();
  });
}

test('a push message of a feature that is off leaves no empty page', async ({ page, demo }) => {
  // Switched off before the app starts, so the message points to a feature that the app never
  // offers in this run.
  settingsOf(demo.installation()).set('EXTENSIONS_ZENTORY_POLL', '0');
  await startByMessage(page, objectsOf(demo).poll.message);
  await openAs(page, demo, 'carla');
  await expect(shown(page, 'Kantine')).toBeVisible();
});

test('a push message asks once before it takes the place of a begun post', async ({
  page,
  demo,
}) => {
  const { message, sign } = objectsOf(demo).chat;
  // Lets the test move time forward below instead of waiting.
  await page.clock.install();
  await openAs(page, demo, 'carla', '/news/create-post');
  await page.getByLabel('Create title here').fill('Half a thought');

  await tapMessage(page, message);
  await button(page, 'No').click();
  // Gives a question that comes back by itself a second of the page's time to do so. The field can
  // then be filled again, which shows that the refusal has kept the editor open.
  await page.clock.runFor(1000);
  await page.getByLabel('Create title here').fill('A whole thought');
  await expect(page.getByRole('alertdialog')).toBeHidden();

  await tapMessage(page, message);
  await button(page, 'Yes').click();
  await expect(sign(page)).toBeVisible();
});

test('a question over the crop of a photo is read below the camera', async ({ page, demo }) => {
  const phone = await page.context().newCDPSession(page);
  // Pretends that the top 59 pixels belong to the phone's camera.
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 59 } });
  await openAs(page, demo, 'carla', '/news/create-post');
  await page.getByLabel('Create title here').fill('Half a thought');
  await chooseFiles(button(page, 'Photos'), await picture(page, 'team.png'));
  await button(page, 'Crop: Photo 1').click();
  await expect(page.locator('zen-base-edit-image')).toBeVisible();

  await tapMessage(page, objectsOf(demo).chat.message);

  const question = page.getByText('Do you want to discard your changes?');
  // A trial click runs all the checks of a real one without pressing. It fails if the crop view
  // covers the question.
  await question.click({ trial: true });
  // The upper edge has to lie below the 59 pixels. Without a box the value is undefined and the
  // check fails too.
  expect((await question.boundingBox())?.y).toBeGreaterThan(59);
});

// The number says from which kind on the list below is used: the news start at 0 and take all
// five, the timeline starts at 2 and leaves out the two that lead to a post.
for (const { place, path, first } of [
  { place: 'the news', path: '/', first: 0 },
  // Only the news open a post.
  { place: 'the timeline', path: '/timeline', first: 2 },
]) {
  test(`a notification of each kind opens its object from the menu of ${place}`, async ({
    page,
    demo,
  }) => {
    const { post, fill, timeslot } = objectsOf(demo);
    const additional_data = { form_id: fill.message.form_id, fill_id: fill.message.id };
    const kinds = [
      { category: 'news_comment', type: 'post', object: post },
      { category: 'comment_comment', type: 'post', object: post },
      { category: 'form_fill_comment', type: 'formfill', object: fill },
      { category: 'form_fill_comment_comment', type: 'formfill', object: fill },
      { category: 'timeslot_reminder', type: 'timeslot', object: timeslot },
    ] as const;
    for (const { category, type, object } of kinds) {
      // The category stands in brackets so that the search by text stays exact:
      // "(form_fill_comment)" is not a part of "(form_fill_comment_comment)", which the bare words
      // would be.
      const occasion: Occasion = {
        category,
        additional_title: `(${category})`,
        additional_data,
        routing_obj_type: type,
        routing_obj_id: object.message.id ?? 0,
      };
      // All occasions are recorded before the app opens, so the menu has them from the start.
      notify(demo.installation(), personOf(demo, 'carla'), occasion);
    }
    await openAs(page, demo, 'carla', path);

    for (const { category, object } of kinds.slice(first)) {
      await test.step(category, async () => {
        await page.locator('header zen-base-top-menu-icon button').click();
        await page.getByRole('button', { name: 'Notifications' }).click();
        await page.getByText(`(${category})`).click();
        await expect(object.sign(page)).toBeVisible();
        // The opened object may lack the header with the menu, so each round returns by way of the
        // contacts. Waiting for these to vanish keeps the next click from landing on the page that
        // is just leaving.
        await goTo(page, '/contacts');
        await navigationItem(page, path === '/' ? 'Start' : 'Timeline').click();
        await expect(page.locator('zen-base-contact-overview')).toBeHidden();
      });
    }
  });
}

test("the badges add up on 'More' and on the app's icon, and end with the login", async ({
  page,
  demo,
}) => {
  // Leaves one unread message, which is read further down to see the sum fall.
  say(demo, directChatOf(demo, 'carla', 'bruno'), 'bruno', 'Salut');
  await openAs(page, demo, 'carla');
  const countOf = async (label: string) =>
    Number(await navigationItem(page, label).locator('.badge').last().textContent());
  // The badges and the icon may change at different moments, so the whole sum is tried again until
  // it is right.
  const expectSums = () =>
    expect(async () => {
      const folded = (await countOf('Polls')) + (await countOf('Forms'));
      // With 2 polls and 1 form, More has to show 3. If Start has 4 and Chat 1, the icon shows 3 +
      // 4 + 1 = 8, so the folded entries are counted once and not again through More.
      expect(await countOf('More')).toBe(folded);
      expect(await iconBadge(page)).toBe(
        folded + (await countOf('Start')) + (await countOf('Chat')),
      );
    }).toPass();
  await expectSums();
  const before = (await iconBadge(page)) ?? 0;

  await navigationItem(page, 'Chat').click();
  await page.getByText('Salut').click();
  // Reading the single message takes exactly one off the icon, measured against the number before
  // and not against a fixed one.
  await expect.poll(() => iconBadge(page)).toBe(before - 1);
  await pressBack(page);
  await expectSums();

  await goTo(page, '/user/logout');
  // Nobody is signed in any more, so the icon must not go on showing the count of the last user.
  await expect.poll(() => iconBadge(page)).toBe(0);
});
