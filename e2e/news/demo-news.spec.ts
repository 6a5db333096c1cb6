/*
 * Checks the demo server's news interface with plain HTTP requests, without opening a page. A
 * `Visitor` stands for one logged-in person and sends requests with that person's token; tests use
 * several of them to compare what different people may see and do. Some tests also reach into
 * `demo` directly, to add a colleague's post or to set how conversion behaves. The order of
 * requests matters in most of them, since posts, reminders and hidden channels stay in the
 * installation from one request to the next.
 */
import type { APIRequestContext, APIResponse } from '@playwright/test';

import { newsOf } from '../../demo/news/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { expect, test } from '../road.ts';

/**
 * Replies are cast to this shape and not checked against it, so a field that the server leaves out
 * shows up as undefined in an expectation.
 */
interface Post {
  readonly id: number;
  readonly created_at: string;
  readonly channel: number;
  readonly published: boolean;
  readonly is_unread?: boolean;
  readonly images: readonly { readonly id: number; readonly url: string }[];
  readonly videos: readonly { readonly video: string; readonly is_transcoded: boolean }[];
  readonly attachements: readonly { readonly path: string }[];
}

/** Asks the installation as that person, in the way of the app. */
class Visitor {
  private readonly _request: APIRequestContext;
  private readonly _headers: Record<string, string>;

  /**
   * Logs in on the installation object itself, without a request, and keeps the token for the
   * visitor's whole life. An unknown user name throws at once instead of leading to puzzling
   * refusals later.
   */
  constructor(demo: DemoServer, request: APIRequestContext, username: string) {
    const installation = demo.installation();
    const person = installation.people.find((other) => other.username === username);
    if (!person) {
      throw new Error(`nobody is called ${username}`);
    }
    this._request = request;
    this._headers = { Authorization: `Bearer ${installation.logIn(person).access_token}` };
  }

  /**
   * Fails the test on any status but 200. Where a refusal is expected, use `send` and look at the
   * status.
   */
  async get<T = Post[]>(path: string): Promise<T> {
    const reply = await this.send('GET', path);
    expect(reply.status(), path).toBe(200);
    return (await reply.json()) as T;
  }

  /** Names JSON as its type even where it sends nothing. */
  send(method: string, path: string, data?: unknown): Promise<APIResponse> {
    const headers = { ...this._headers, 'Content-Type': 'application/json' };
    return this._request.fetch(`/api${path}`, { method, headers, data });
  }

  /**
   * Sets no Content-Type, unlike `send`: the type of a multipart body has to name the boundary
   * between its parts, which is known only when the body is built.
   */
  sendForm(
    method: string,
    path: string,
    multipart: Record<string, string> | FormData,
  ): Promise<APIResponse> {
    return this._request.fetch(`/api${path}`, { method, headers: this._headers, multipart });
  }

  /**
   * Meant for posts that the person may make, as it returns the reply's JSON without looking at
   * the status.
   */
  async post(form: Record<string, string> | FormData): Promise<Post> {
    return (await (await this.sendForm('POST', '/news/posts/', form)).json()) as Post;
  }
}

/**
 * The channels are strings because form fields are text. Carla may post in 9 but not in 1 or 5;
 * Bruno may post in 1, and Anna in 1 and 5.
 */
const IN_LEISURE = { title: 'Grillfest', content: 'Am Freitag.', channel: '9' };
const IN_NEWS = { ...IN_LEISURE, channel: '1' };
const FOR_WORKSHOP = { ...IN_LEISURE, channel: '5' };

test('lets people post where they may, and as they may', async ({ demo, request }) => {
  for (const { username, form, status } of [
    { username: 'carla', form: IN_LEISURE, status: 200 },
    { username: 'carla', form: { ...IN_LEISURE, is_important_state: '1' }, status: 403 },
    { username: 'carla', form: { ...IN_LEISURE, title: ' ' }, status: 400 },
    { username: 'carla', form: IN_NEWS, status: 403 },
    { username: 'carla', form: FOR_WORKSHOP, status: 403 },
    { username: 'bruno', form: { ...IN_NEWS, is_important_state: '1' }, status: 200 },
    { username: 'anna', form: FOR_WORKSHOP, status: 200 },
  ]) {
    const reply = await new Visitor(demo, request, username).sendForm('POST', '/news/posts/', form);
    // `soft` lets the loop go on after a mismatch, so one run reports each wrong case; the message
    // tells which one it was.
    expect.soft(reply.status(), `${username}: ${JSON.stringify(form)}`).toBe(status);
  }
});

test('shows and changes a post only for those who may', async ({ demo, request }) => {
  const anna = new Visitor(demo, request, 'anna');
  const inNews = await anna.post(IN_NEWS);
  const forWorkshop = await anna.post(FOR_WORKSHOP);
  // The rows run in order on the same two posts, so Anna's DELETE has to come after the others
  // have read `inNews`, and her last GET shows that it is gone. Carla gets 404 for the workshop's
  // post, as if there were none, but 403 for forbidden actions on a post that she can see.
  for (const { username, method, path, status } of [
    { username: 'carla', method: 'GET', path: `${inNews.id}/`, status: 200 },
    { username: 'carla', method: 'GET', path: `${forWorkshop.id}/`, status: 404 },
    { username: 'carla', method: 'GET', path: `${inNews.id}/read_info/`, status: 403 },
    { username: 'carla', method: 'DELETE', path: `${inNews.id}/`, status: 403 },
    { username: 'bruno', method: 'GET', path: `${inNews.id}/read_info/`, status: 200 },
    { username: 'bruno', method: 'DELETE', path: `${inNews.id}/`, status: 403 },
    { username: 'anna', method: 'DELETE', path: `${inNews.id}/`, status: 204 },
    { username: 'anna', method: 'GET', path: `${inNews.id}/`, status: 404 },
  ]) {
    const reply = await new Visitor(demo, request, username).send(method, `/news/posts/${path}`);
    expect.soft(reply.status(), `${username}: ${method} ${path}`).toBe(status);
  }
});

test('pages through every post once, the newest first', async ({ demo, request }) => {
  const anna = new Visitor(demo, request, 'anna');
  const posts = await anna.get('/news/posts/');
  // A page of fewer than five posts is the last. The update runs after the body, when `page` is
  // already the next page: with 12 posts in pages of five, `posts` grows from 5 to 10 to 12, and
  // the page of 2 ends the loop.
  for (let page = posts; page.length >= 5; posts.push(...page)) {
    const { id } = posts.at(-1) as Post;
    // A post that goes while somebody's app holds it must not end their feed.
    await anna.send('DELETE', `/news/posts/${id}/`);
    page = await anna.get(`/news/posts/${id}/older_posts/`);
  }

  const times = posts.map(({ created_at }) => created_at);
  // Sorts the times as text, which agrees with their order in time as long as they share one ISO
  // format.
  expect(times).toEqual([...times].sort().reverse());
  // The posts deleted on the way were collected before they went, so they count here too.
  expect(new Set(posts.map(({ id }) => id)).size).toBe(demo.installation().postCount);
});

test('answers for as many posts as an app may hold', async ({ demo, request }) => {
  const anna = new Visitor(demo, request, 'anna');
  const [newest] = await anna.get('/news/posts/');
  // Repeats one id 3000 times, which makes a query of more than 30,000 characters. The reply must
  // have an entry for each repetition, not one for each different post.
  const ids = Array.from({ length: 3000 }, () => `post_ids=${newest?.id}`).join('&');
  expect(await anna.get(`/news/posts/like_counts/?${ids}`)).toHaveLength(3000);
});

test('tells those who ask again of new posts, and of scheduled ones', async ({ demo, request }) => {
  const anna = new Visitor(demo, request, 'anna');
  const carla = new Visitor(demo, request, 'carla');
  // Taken before anything is added, as the later questions ask for what is newer than this post.
  const [held] = await carla.get('/news/posts/');
  const tomorrow = new Date(Date.now() + 24 * 3600 * 1000).toISOString();
  const scheduled = await anna.post({ ...IN_NEWS, publish_from: tomorrow });
  const colleagues = newsOf(demo.installation()).addColleaguePost();
  const own = await carla.post(IN_LEISURE);
  const news = async () => {
    const posts = await carla.get(`/news/posts/${held?.id}/newer_posts/`);
    return posts.map(({ id, is_unread }) => [id, is_unread]);
  };
  // The newest comes first. Carla's own post is already read for her, her colleague's is not, and
  // the scheduled one is missing until its time has come.
  const atOnce = [
    [own.id, false],
    [colleagues.id, true],
  ];
  expect(await news()).toEqual(atOnce);

  // Moves the start from tomorrow to now. The post then leads the list although it was created
  // before the other two: what counts is when it is published.
  const publish_from = new Date().toISOString();
  await anna.sendForm('PUT', `/news/posts/${scheduled.id}/`, { ...IN_NEWS, publish_from });
  expect(await news()).toEqual([[scheduled.id, true], ...atOnce]);
});

test('keeps what is sent, in its order, and serves it again', async ({ demo, request }) => {
  // Set before the upload, so that the first reply still shows the video as not transcoded and the
  // post as unpublished.
  newsOf(demo.installation()).videoConversion = 1000;
  const carla = new Visitor(demo, request, 'carla');
  const form = formOf(IN_LEISURE);
  form.append('images', new File(['one'], 'one.png', { type: 'image/png' }));
  form.append('images', new File(['two'], 'two.png', { type: 'image/png' }));
  form.append('images', new File(['three'], 'three.png', { type: 'image/png' }));
  form.append('video_originals', new File(['a video'], 'film.mp4', { type: 'video/mp4' }));
  // The name has 204 characters, or 224 bytes in UTF-8, with spaces and umlauts; the file must
  // still be found under the path that is made for it.
  form.append('attachements', new File(['a plan'], `${'Übersicht '.repeat(20)}.pdf`));
  const post = await carla.post(form);
  const read = async (path = '') => (await request.get(path)).text();
  expect(post).toMatchObject({ published: false, videos: [{ is_transcoded: false }] });
  expect(await read(post.attachements[0]?.path)).toBe('a plan');
  // Asks for the bytes from the third on: "a video" without its first two is "video", sent with
  // 206 for a part.
  const part = await request.get(post.videos[0]?.video ?? '', { headers: { Range: 'bytes=2-' } });
  expect([part.status(), await part.text()]).toEqual([206, 'video']);

  // The third image, a new one, then the first; the second goes.
  const [one, two, three] = post.images.map(({ id }) => id);
  // The images that stay are numbered among themselves, the third 0 and the first 1. The new image
  // is given 1 and lands between them: three, new, one.
  const changes = formOf({
    ...IN_LEISURE,
    images_ordering: '[1]',
    images_existing_ordering: JSON.stringify([
      { id: three, ordering: 0 },
      { id: one, ordering: 1 },
    ]),
    images_remove: JSON.stringify([two]),
  });
  changes.append('images', new File(['new'], 'new.png', { type: 'image/png' }));
  await carla.sendForm('PUT', `/news/posts/${post.id}/`, changes);

  const seen = () => new Visitor(demo, request, 'bruno').get<Post>(`/news/posts/${post.id}/`);
  // The post appears as published only after the conversion, so this asks again until then. It
  // asks as Bruno, to see what others get.
  await expect.poll(async () => (await seen()).published).toBe(true);
  const { images } = await seen();
  expect(await Promise.all(images.map(({ url }) => read(url)))).toEqual(['three', 'new', 'one']);
});

test('leaves hidden channels out of all but their own tab', async ({ demo, request }) => {
  const carla = new Visitor(demo, request, 'carla');
  // Written by Bruno, because a post of Carla's own would not be unread for her.
  const { id } = await new Visitor(demo, request, 'bruno').post(IN_LEISURE);
  const finds = async () => {
    const lists = [
      await carla.get('/news/posts/'),
      await carla.get('/news/posts/unread/'),
      (await carla.get<{ posts: Post[] }>('/news/channels/9/')).posts,
    ];
    // One answer for each list, in the order feed, unread, channel tab. Hiding channel 9 turns the
    // first two to false and leaves the third.
    return lists.map((posts) => posts.some((post) => post.id === id));
  };
  expect(await finds()).toEqual([true, true, true]);
  await carla.send('PUT', '/news/channels/update_hide/', [{ channel: 9, is_hidden: true }]);
  expect(await finds()).toEqual([false, false, true]);
});

test('reminds of a post every ten minutes at most', async ({ demo, request }) => {
  const anna = new Visitor(demo, request, 'anna');
  const publish_from = new Date(Date.now() + 60_000).toISOString();
  const [older, scheduled] = [
    await anna.post(IN_NEWS),
    await anna.post({ ...IN_NEWS, publish_from }),
  ];
  // A later post, which would lead the feed if the reminder did not lift `older` above it.
  await anna.post(IN_NEWS);
  const remind = async ({ id }: Post) =>
    (await anna.send('POST', `/news/posts/${id}/remind/`, { reminder_renew: true })).status();

  // The elements are awaited from left to right, so the second call meets the limit that the first
  // has started: 429. The scheduled post, not yet published, can't be reminded of at all: 403.
  expect([await remind(older), await remind(older), await remind(scheduled)]).toEqual([
    200, 429, 403,
  ]);
  expect((await anna.get('/news/posts/'))[0]?.id).toBe(older.id);
});

test('gives the contacts in pages, by name, and by channel', async ({ demo, request }) => {
  const carla = new Visitor(demo, request, 'carla');
  interface Contact {
    readonly id: number;
    readonly last_name: string;
  }
  // Expects between 50 and 100 people: a full page, the rest, and an empty list, not an error,
  // beyond the end.
  const pages = [
    await carla.get<Contact[]>('/users/contacts/?limit=50'),
    await carla.get<Contact[]>('/users/contacts/?limit=50&offset=50'),
    await carla.get<Contact[]>('/users/contacts/?limit=50&offset=100'),
  ];
  const names = pages.flat().map(({ last_name }) => last_name);
  expect(pages.map(({ length }) => length)).toEqual([
    50,
    demo.installation().people.length - 50,
    0,
  ]);
  // Sorts by German rules, which put "Ä" next to "A"; a plain sort would put it after "Z".
  expect(names).toEqual([...names].sort((name, other) => name.localeCompare(other, 'de')));

  const receivers = await carla.get('/news/channels/7/receiver_infos/');
  const found = await carla.get<Contact[]>('/users/contacts/?channel_ids=[7]');
  // Without a comparison, `sort` orders numbers as text. That does no harm here, since both sides
  // are sorted alike and only the same members matter.
  expect(found.map(({ id }) => id).sort()).toEqual(receivers.map(({ id }) => id).sort());
});

/**
 * Needed where files or several values under one name follow, which a plain record can't hold.
 */
function formOf(fields: Readonly<Record<string, string>>): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) {
    form.append(name, value);
  }
  return form;
}
