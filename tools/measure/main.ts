// Measures how quick the built app is on a slow phone. Times drift with the machine, so only figures of
// one run compare. `npm run measure -- start` measures only that, and so on for each of the names below.
import { DemoServer } from '../../demo/server.ts';
import { measureComments } from './comments.ts';
import { measureHeap } from './heap.ts';
import { measureLongPages } from './long-pages.ts';
import { Workshop } from './phone.ts';
import { measureReceivers } from './receivers.ts';
import { measureStart } from './start.ts';

const [wanted, name] = process.argv.slice(2);

const MEASURES: Readonly<Record<string, (workshop: Workshop) => Promise<void>>> = {
  start: measureStart,
  lists: (workshop) => measureLongPages(workshop, name),
  receivers: measureReceivers,
  comments: measureComments,
  heap: (workshop) => workshop.withPhone(measureHeap),
};

for (const [kind, measure] of Object.entries(MEASURES)) {
  if (!wanted || wanted === kind) {
    const workshop = new Workshop(new DemoServer({ posts: 1000, isLarge: kind === 'lists' }));
    await measure(workshop).finally(() => workshop.close());
  }
}
