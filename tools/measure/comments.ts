import { createComment } from '../../demo/comments/comments.ts';
import type { Post } from '../../demo/news/post.ts';
import { newsOf } from '../../demo/news/state.ts';
import { feedOf, personOf } from '../../e2e/road.ts';
import { median, type Phone, report, type Workshop } from './phone.ts';

const RUNS = 7;
const MANY = 100;

/** What it costs to open a post on which many have commented, beside one with a single comment. */
export async function measureComments(workshop: Workshop): Promise<void> {
  const posts = [1, MANY].map((count) => addPost(workshop, count));
  const [short = NaN, long = NaN] = await workshop.withPhone(async (phone) => {
    await phone.open();
    // Not the clock's time, in which others use the processor, too.
    await phone.session.send('Performance.enable', { timeDomain: 'threadTicks' });
    // The first round fetches the code and warms it up.
    await timesOf(phone, posts);
    const runs: (readonly number[])[] = [];
    for (let run = 0; run < RUNS; run++) {
      runs.push(await timesOf(phone, posts));
    }
    return posts.map((_, index) => median(runs.map((times) => times[index] ?? NaN)));
  });
  const ratio = long / short;
  report(
    `A post with ${MANY} comments beside one with 1 (${Math.round(short)} ms)`,
    `${ratio.toFixed(1)} times`,
    'at most 2 times',
    ratio <= 2,
  );
}

function addPost({ demo }: Workshop, count: number): Post {
  const installation = demo.installation();
  const { content, owner } = feedOf(demo, 'anna').find(({ shared }) => !shared) as Post;
  const post = newsOf(installation).add({ ...content, comment_options: true }, owner);
  for (let number = 0; number < count; number++) {
    const author = personOf(demo, 'bruno');
    post.comments.push(createComment(installation.nextId(), author, `Comment ${number}`));
  }
  return post;
}

async function timesOf(phone: Phone, posts: readonly Post[]): Promise<readonly number[]> {
  const times: number[] = [];
  for (const post of posts) {
    times.push(await timeToOpen(phone, post));
  }
  return times;
}

/** The milliseconds for which the page keeps the processor busy. */
async function timeToOpen({ page, session }: Phone, { id, comments }: Post): Promise<number> {
  const busyTime = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN) * 1000;
  };
  await page.evaluate(() => (location.hash = '/settings'));
  await page.locator('zen-base-settings').waitFor();
  await page.waitForTimeout(500);
  const start = await busyTime();
  await page.evaluate((path) => (location.hash = path), `/news/detail/${id}`);
  // The newest stands first.
  await page.getByText(`Comment ${comments.length - 1}`, { exact: true }).waitFor();
  await page.waitForTimeout(1000);
  return (await busyTime()) - start;
}
