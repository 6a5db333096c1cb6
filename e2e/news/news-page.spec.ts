/*
 * Tests the news page as a whole: tabs, menu, search, channel settings, new posts arriving, and
 * the way into a post and out again. Posts with telling titles are put into the demo, and the
 * tests follow these titles from tab to tab. Since several lists are in the page at the same time,
 * the helpers look only at what is visible, while a test that measures scrolling holds on to one
 * list by its place. Most posts have to be added before the app opens; one is added later on
 * purpose, to see it arrive.
 */
import type { Page } from '@playwright/test';

import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { expect, look, openAs, swipe, test } from '../road.ts';

/**
 * Ids of channels in the demo data. Posts with the id 9 show up under the tab "Freizeit".
 */
const CANTEEN = 3;
const LEISURE = 9;

/** Lets a colleague post something under that title. */
function addPost(demo: DemoServer, title: string, channelId = LEISURE): Post {
  const news = newsOf(demo.installation());
  // Takes content and owner from a freshly added colleague's post and adds a second one made from
  // them, so one call leaves two new posts.
  const { content, owner } = news.addColleaguePost();
  const channel = news.channels.find(({ id }) => id === channelId)!;
  // The text begins with the title but goes on, so "Swimming at noon: all about it" tells the
  // opened post from its card.
  return news.add({ ...content, title, channel, content_raw: `${title}: all about it` }, owner);
}

/** What of the text is in sight; the lists of other tabs may hold it, too. */
function seen(page: Page, text: string) {
  // With nothing visible the locator finds no element, which `toBeHidden` accepts, even if a
  // hidden list still holds the text.
  return page.getByText(text).filter({ visible: true }).first();
}

function card(page: Page, title: string) {
  return page.getByRole('button', { name: title }).filter({ visible: true }).first();
}

/**
 * Looks only in the bar, because the menu can have a button with the same channel name.
 */
function tab(page: Page, name: string) {
  return page.locator('zen-base-channel-bar').getByRole('button', { name });
}

async function openMenu(page: Page): Promise<void> {
  await page.locator('zen-base-top-menu-icon').click();
  await expect(page.locator('zen-base-top-menu')).toBeVisible();
}

test('leads from tab to tab, and finds each list as it was left', async ({ page, demo }) => {
  addPost(demo, 'Swimming at noon');
  addPost(demo, 'Soup of the day', CANTEEN);
  await openAs(page, demo, 'carla');
  await expect(seen(page, 'Soup of the day')).toBeVisible();
  await look(page, 'news-feed');

  await swipe(page, 300, 100);
  await expect(tab(page, 'Unread')).toHaveAttribute('aria-current', 'true');
  // Gives the tabs time to come to rest before the next swipe.
  await page.waitForTimeout(500);
  await swipe(page, 100, 300);
  await expect(tab(page, 'All')).toHaveAttribute('aria-current', 'true');

  // The first list is that of "All". Taken by its place and not by being visible, it stays the
  // same one while another tab is open.
  const list = page.locator('zen-base-channel-item-list').first();
  await list.evaluate((element) => (element.scrollTop = 300));
  await tab(page, 'Freizeit').click();
  await expect(seen(page, 'Swimming at noon')).toBeVisible();
  await expect(seen(page, 'Soup of the day')).toBeHidden();
  await tab(page, 'All').click();
  // Waits until the list has almost fully slid back before its position is read, as that is read
  // just once.
  await expect(list).toBeInViewport({ ratio: 0.95 });
  expect(await list.evaluate((element) => element.scrollTop)).toBe(300);
});

test('hides the posts of a channel, and shows them again', async ({ page, demo }) => {
  addPost(demo, 'Swimming at noon');
  await openAs(page, demo, 'carla');
  const post = seen(page, 'Swimming at noon');
  await expect(post).toBeVisible();
  // Opens the menu anew for each choice and ends when the settings have closed, so the checks that
  // follow look at the page itself.
  const choose = async (choice: string) => {
    await openMenu(page);
    await page.getByRole('button', { name: 'Settings' }).filter({ visible: true }).click();
    await page.getByRole('group', { name: 'Freizeit' }).getByLabel(choice).check();
    await look(page, 'news-channel-settings');
    await page.getByRole('button', { name: 'Save Changes' }).click();
    await expect(page.locator('zen-base-channel-settings')).toBeHidden();
  };

  await choose('Hide');
  await expect(post).toBeHidden();
  // A hidden channel keeps its tab, but at the end of the bar.
  await expect(page.locator('zen-base-channel-bar button').last()).toHaveText(/Freizeit/);

  await choose('Show');
  await expect(post).toBeVisible();
});

test('searches in a tab, and goes back to all its posts', async ({ page, demo }) => {
  addPost(demo, 'Swimming at noon');
  addPost(demo, 'Chess at noon');
  await openAs(page, demo, 'carla');
  await tab(page, 'Freizeit').click();
  await openMenu(page);
  await look(page, 'news-menu');
  await page.getByRole('searchbox').fill('swimming');
  await page.getByRole('searchbox').press('Enter');

  // The page repeats the search in capitals. Only one result may come, as "Chess at noon" is in
  // the same channel but doesn't match.
  await expect(page.getByText('Your search for "SWIMMING" returned 1 results')).toBeVisible();
  await look(page, 'news-search');
  await expect(seen(page, 'Swimming at noon')).toBeVisible();
  await expect(seen(page, 'Chess at noon')).toBeHidden();

  // The search belongs to its tab: "All" doesn't show it, and back in "Freizeit" it is still there
  // to be reset.
  await tab(page, 'All').click();
  await expect(page.getByText('Your search')).toBeHidden();
  await tab(page, 'Freizeit').click();
  await page.getByRole('button', { name: 'Reset search' }).click();
  await expect(seen(page, 'Chess at noon')).toBeVisible();
});

test('brings a new post within a minute, and leaves in place what one reads', async ({
  page,
  demo,
}) => {
  addPost(demo, 'Swimming at noon');
  await page.clock.install();
  await openAs(page, demo, 'carla');
  await expect(seen(page, 'Swimming at noon')).toBeVisible();

  const list = page.locator('zen-base-channel-item-list').first();
  await list.evaluate((element) => (element.scrollTop = 400));
  // A handle stays with this one element, whereas a locator would look again and might find
  // another after the new post has come in.
  const read = await page.evaluateHandle(() => document.elementFromPoint(195, 400)!);
  // Measured from the top of the list: the app takes the jump of the clock for a lost connection,
  // and its warning moves the whole list.
  const place = async () =>
    ((await read.asElement().boundingBox())?.y ?? 0) - ((await list.boundingBox())?.y ?? 0);
  const before = await place();

  addPost(demo, 'Chess at noon');
  // Waits from before the clock moves, since the request goes out while it runs.
  const newerPosts = page.waitForResponse(/newer_posts/);
  // `runFor` fires the timers that fall due on the way, so the app asks for newer posts as it
  // would in a real minute.
  await page.clock.runFor(60_000);
  await (await newerPosts).finished();
  // A further second lets timers run that the answer may have started, before the place is
  // measured again.
  await page.clock.runFor(1000);

  // The new post goes in above what is being read. Less than 2 pixels of movement means that the
  // list made up for its height.
  expect(Math.abs((await place()) - before)).toBeLessThan(2);
  await list.evaluate((element) => (element.scrollTop = 0));
  await expect(seen(page, 'Chess at noon')).toBeVisible();
});

test('opens a post from its address, and leaves it for the tabs', async ({ page, demo }) => {
  const { id } = addPost(demo, 'Swimming at noon');
  await openAs(page, demo, 'carla', `/news/detail/${id}`);
  const content = seen(page, 'Swimming at noon: all about it');
  await expect(content).toBeVisible();
  await expect(tab(page, 'All')).toBeHidden();

  await page.locator('zen-base-header-close-button').click();

  await expect(content).toBeHidden();
  await expect(page).toHaveURL(/#\/$/);
  await expect(page.locator('zen-base-top-menu-icon')).toBeVisible();
  // After the way by the address, the same post has to open from its card, too.
  await card(page, 'Swimming at noon').click();
  await expect(content).toBeVisible();
});

test('shows the tabs when the post of an address is gone', async ({ page, demo }) => {
  addPost(demo, 'Swimming at noon');
  await openAs(page, demo, 'carla', '/news/detail/99999');
  await expect(page.getByText('Oops, something went wrong')).toBeVisible();
  // The failed address is replaced by that of the tabs, and the feed still loads despite the
  // error.
  await expect(page).toHaveURL(/#\/$/);
  await expect(seen(page, 'Swimming at noon')).toBeVisible();
  await look(page, 'frame-failure');
});

test('shows an administrator who reads a channel, and closes the menu on Escape', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, 'anna');
  await tab(page, 'Freizeit').click();
  await look(page, 'news-feed-admin');
  await openMenu(page);
  await page.locator('zen-base-top-menu').getByRole('button', { name: 'Freizeit' }).click();
  // Asks only that the name is in the page, not that it can be seen.
  await expect(page.locator('zen-base-channel-infos').getByText('Carla')).toBeAttached();
  await look(page, 'news-channel-members');

  await page.keyboard.press('Escape');

  await expect(page.locator('zen-base-channel-infos')).toBeHidden();
  // Closing with Escape gives the focus back to the button that opened the menu.
  await expect(page.locator('zen-base-top-menu-icon button')).toBeFocused();
});

test("keeps a channel's members when a tap closes the profile of one", async ({ page, demo }) => {
  await openAs(page, demo, 'anna');
  await tab(page, 'Freizeit').click();
  await openMenu(page);
  await page.locator('zen-base-top-menu').getByRole('button', { name: 'Freizeit' }).click();
  const member = page.locator('zen-base-channel-infos').getByText('Carla');
  const profile = page.locator('zen-base-contact-detail-overlay');
  await member.click();
  await expect(profile).toBeVisible();

  // Sends the click straight to the backdrop, without Playwright's checks of whether something
  // else lies over that point.
  await page.locator('.modal-backdrop').dispatchEvent('click');

  await expect(profile).toHaveCount(0);
  // The tap closes only the profile. The menu beneath must not take it for a tap outside itself,
  // so it stays expanded with the member in sight.
  await expect(page.locator('zen-base-top-menu-icon button')).toHaveAttribute(
    'aria-expanded',
    'true',
  );
  await expect(member).toBeVisible();
});

test('counts the unread posts when the app begins on another page', async ({ page, demo }) => {
  // Begins in the settings, so the count has to be there without the list of posts having been
  // opened.
  await openAs(page, demo, 'carla', '/settings');
  // Asks for a number that doesn't begin with zero and leaves open which one, as that depends on
  // the demo data.
  await expect(page.getByRole('link', { name: 'Start' }).locator('.badge')).toHaveText(/^\s*[1-9]/);
});
