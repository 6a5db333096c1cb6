import { DemoServer } from '../../demo/server.ts';
import { button } from '../../e2e/road.ts';
import { median, type Phone, report, Workshop } from './phone.ts';

const RUNS = 7;
/** Milliseconds after which the app takes a tap for another one. */
const NO_DOUBLE_TAP = 500;

/** Whether a card for everybody is as quick to write in a company of 5,000 as in one of 60. */
export async function measureReceivers(small: Workshop): Promise<void> {
  const large = new Workshop(new DemoServer({ isLarge: true }));
  const runs: { few: number; many: number }[] = [];
  const measure = async (few: Phone, many: Phone) => {
    await chooseAll(few);
    await chooseAll(many);
    // In turn, so that both are measured while the machine is equally busy.
    for (let run = 0; run < RUNS; run++) {
      runs.push({ few: await timeToTakeOver(few), many: await timeToTakeOver(many) });
    }
  };
  await small
    .withPhone((few) => large.withPhone((many) => measure(few, many)))
    .finally(() => large.close());
  const [few, many] = [median(runs.map((run) => run.few)), median(runs.map((run) => run.many))];
  const ratio = many / few;
  report(
    `A card for 5,000: ${many.toFixed()} ms, for 60 ${few.toFixed()} ms`,
    `${ratio.toFixed(1)} times`,
    '2 times',
    ratio <= 2,
  );
}

async function chooseAll({ open, page, slowDown }: Phone): Promise<void> {
  await open('/cards');
  await button(page, 'Create').click();
  await button(page, 'Add Receivers').click();
  await page.getByLabel('Choice').selectOption({ label: 'Choose all' });
  await button(page, /Apply/).waitFor();
  await slowDown();
}

/** In milliseconds from the tap until the frame that shows the receivers. Then the choice is open again. */
async function timeToTakeOver({ page }: Phone): Promise<number> {
  const time = await page.evaluateHandle(() => ({
    taken: new Promise<number>((resolve) => {
      document.addEventListener(
        'click',
        ({ timeStamp }) =>
          new MutationObserver((_, observer) => {
            if (document.querySelector('zen-base-contact-list-horizontal')) {
              observer.disconnect();
              requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
            }
          }).observe(document, { childList: true, subtree: true }),
        { once: true },
      );
    }),
  }));
  await button(page, /Apply/).click();
  const taken = await time.evaluate(({ taken }) => taken);
  await page.waitForTimeout(NO_DOUBLE_TAP);
  await button(page, 'Add Receivers').click();
  await page.waitForTimeout(NO_DOUBLE_TAP);
  return taken;
}
