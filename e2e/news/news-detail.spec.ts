/*
 * Goes through the page of a single post: likes, swipes to the neighbours, translation, readers
 * and reminders, deletion, and the ways in and out. Most tests pick a post from the demo feed by
 * the property they need and take the expected titles and counts from that same object, so they
 * hold no fixed ids. Listeners, clocks and held requests are set up before the step they watch,
 * since what happens earlier would escape them.
 */
import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import { watchLoading } from '../look.ts';
import { codeWith, holdBack } from '../line.ts';
import {
  button,
  chooseTab,
  expect,
  feedOf,
  look,
  openAs,
  openInEnglish,
  speakEnglish,
  swipe,
  test,
} from '../road.ts';
import { goTo, objectsOf, shown } from '../together/steps.ts';

test('opens a post from its address and likes it', async ({ page, demo }) => {
  // Picks a post whose channel has `like_options`, as the test needs the button. If the feed had
  // none, the destructuring below would throw at once.
  const post = feedOf(demo, 'carla').find(({ content }) => content.channel.like_options);
  const { id, content, likedBy } = post as Post;
  await openAs(page, demo, 'carla', `/news/detail/${id}`);
  await expect(page.getByRole('heading', { name: content.title, level: 2 })).toBeVisible();
  await look(page, 'news-post');

  // Taken as a number before the click, because the set itself may grow with the like. With 3
  // likes the button goes from "Like (3)" to "Like (4)".
  const count = likedBy.size;
  // The waiting begins before the click; begun afterwards, it could miss a quick answer.
  const saved = page.waitForResponse(/\/like\//);
  await page.getByRole('button', { name: `Like (${count})` }).click();
  await expect(page.getByRole('button', { name: `Like (${count + 1})` })).toBeVisible();

  // The new count may show before the server has answered, and a reload would then cut the request
  // off. After the reload the count and the pressed state come from the server.
  await saved;
  await page.reload();
  const like = page.getByRole('button', { name: `Like (${count + 1})` });
  await expect(like).toHaveAttribute('aria-pressed', 'true');
});

test('leads to the neighbours of a post with a swipe', async ({ page, demo }) => {
  // The feed runs from new to old, so places 4, 5 and 6 are the newer neighbour, the post and the
  // older one. Taken from the middle, the post has one on either side.
  const [newer, post, older] = feedOf(demo, 'carla').slice(4, 7) as [Post, Post, Post];
  const loaded = watchLoading(page);
  await page.clock.install();
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  const expectPost = async ({ id, content }: Post) => {
    await expect(page.getByRole('heading', { name: content.title, level: 2 })).toBeVisible();
    await expect(page).toHaveURL(new RegExp(`/news/detail/${id}$`));
    // The next swipe counts once the neighbours are known, and this post has had its time to slide in.
    await loaded();
    await page.clock.runFor(1000);
    // Waits until the article that slid out is gone, so that the next step meets a single post.
    await expect(page.locator('article h2.title')).toHaveCount(1);
  };
  await expectPost(post);

  // A finger moving left, from 300 to 100, leads to the older post; moving right leads to the
  // newer one.
  await swipe(page, 300, 100);
  await expectPost(older);
  await swipe(page, 100, 300);
  await expectPost(post);
  await swipe(page, 100, 300);
  await expectPost(newer);
});

test('translates a post and goes back to its own language', async ({ page, demo }) => {
  const post = feedOf(demo, 'carla').find(({ content }) => content.language === 'fr') as Post;
  await openAs(page, demo, 'carla', `/news/detail/${post.id}`);
  const title = page.locator('article h2.title');
  await expect(title).toHaveText(post.content.title);

  await page.getByRole('combobox').selectOption({ label: 'English' });
  await page.getByRole('button', { name: 'Translate content' }).click();
  await expect(page.getByText('Machine translated content (EN)')).toBeVisible();
  await expect(title).not.toHaveText(post.content.title);
  await look(page, 'news-post-translated');

  await page.getByRole('button', { name: 'Original content' }).click();
  await expect(title).toHaveText(post.content.title);
});

test('tells an editor who has read a post, and reminds the others once', async ({ page, demo }) => {
  speakEnglish(demo, 'anna');
  const post = feedOf(demo, 'anna')[8] as Post;
  // Only receivers of the channel count. Filtering them by `readBy` leaves out readers who don't
  // belong to it.
  const reached = newsOf(demo.installation()).receiversOf(post.content.channel);
  const readers = reached.filter(({ id }) => post.readBy.has(id));
  await openAs(page, demo, 'anna', `/news/detail/${post.id}`);

  await page.getByRole('button', { name: /Receiver/ }).click();
  // With 5 readers among 12 receivers this asks for "Read 5/12", with or without white space after
  // the word. Both ends are anchored, so 5/120 would not pass.
  const counts = new RegExp(`^Read\\s*${readers.length}/${reached.length}$`);
  await expect(page.getByRole('heading', { name: counts })).toBeVisible();
  await look(page, 'news-readers');

  const remind = page.getByRole('button', { name: 'Send reminder' });
  // The same steps run twice: the first reminder is sent, the second is refused because it follows
  // too soon.
  for (const answer of ['Your reminder has been sent', /every 10 minutes/]) {
    // A click opens a question with a second button of the same name, which comes last. A count of
    // one shows that the question of the round before has closed.
    await expect(remind).toHaveCount(1);
    await remind.click();
    await look(page, 'news-reminder');
    await remind.last().click();
    await expect(page.getByText(answer)).toBeVisible();
  }

  await page.getByRole('button', { name: 'Back to the post' }).click();
  await expect(page.getByRole('heading', { name: post.content.title, level: 2 })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Contacts' })).toBeHidden();
});

test('leads back to a page whose code has to come first', async ({ page, demo }) => {
  // Holds back the code of the contacts page, so the test can leave that page before it has ever
  // been drawn.
  const release = await holdBack(page, codeWith('zen-base-contact-overview'));
  await openInEnglish(page, demo, 'carla', '/contacts');
  await goTo(page, objectsOf(demo).post.path);
  await expect(objectsOf(demo).post.sign(page)).toBeVisible();

  await button(page, 'Back').first().click();
  // The post would have led to the tabs by now.
  await page.waitForTimeout(700);
  release();

  // A name from the contacts shows that "Back" waited for the late code and didn't end at the
  // tabs.
  await expect(shown(page, 'Anna Berger')).toBeVisible();
});

test('leads to the tabs when there is no such post', async ({ page, demo }) => {
  await openAs(page, demo, 'carla', '/news/detail/999999');
  await expect(page.getByText('Oops, something went wrong')).toBeVisible();
  await expect(page).toHaveURL(/#\/?$/);
  await expect(page.getByRole('link', { name: 'Contacts' })).toBeVisible();
});

test('shows an editor the bar of a post, and deletes the post after a question', async ({
  page,
  demo,
}) => {
  speakEnglish(demo, 'bruno');
  const post = feedOf(demo, 'bruno').find(({ owner }) => owner?.username === 'bruno') as Post;
  await openAs(page, demo, 'bruno', `/news/detail/${post.id}`);
  const remove = page.getByRole('button', { name: 'Delete', exact: true });
  // The bar fades in; full opacity means that it has arrived before the picture is taken.
  await expect(remove.getByText('Delete')).toHaveCSS('opacity', '1');
  await look(page, 'news-post-editor');

  // Fails one deletion only. The second try further down gets through to the demo.
  demo.addMishap({ path: `/posts/${post.id}/`, method: 'DELETE', status: 500 });
  await remove.click();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await look(page, 'news-post-question');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('Oops, something went wrong')).toBeVisible();

  // The focus has to be back on the button after the error, so that someone using the keyboard can
  // try again with Enter.
  await expect(remove).toBeFocused();
  // What was begun under a post that is gone is no reason to ask.
  await page.getByPlaceholder('Create comment').fill('Half a thought');
  await remove.press('Enter');
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/#\/$/);
  await expect(page.getByRole('status')).toContainText('has been deleted');
  expect(feedOf(demo, 'bruno')).not.toContain(post);
});

test("calls no address that stands for a channel's colour", async ({ page, demo }) => {
  const post = feedOf(demo, 'carla').find(({ content }) => content.channel.name === 'Kantine');
  const { id, content } = post as Post;
  // A CSS `url()` in place of a colour: in a style that accepts images, the browser would fetch
  // it. The channel is changed before the page opens, so the app gets this value from the start.
  Object.assign(content.channel, { color: 'url(/media/spy.svg)' });
  const called: string[] = [];
  // Listens before the app is opened, so that the earliest requests are noted, too.
  page.on('request', (request) => called.push(request.url()));

  await openAs(page, demo, 'carla');
  await chooseTab(page, /^Kantine/);
  await expect(page.getByText(content.title).filter({ visible: true })).toHaveCount(1);
  await page.goto(`/#/news/detail/${id}`);
  await page.getByPlaceholder('Create comment').fill('Yummy');

  // The post has to be drawn before the list of requests is judged, or an empty result would say
  // nothing.
  await expect(page.getByRole('heading', { name: content.title, level: 2 })).toBeVisible();
  expect(called.filter((address) => address.includes('spy'))).toEqual([]);
});
