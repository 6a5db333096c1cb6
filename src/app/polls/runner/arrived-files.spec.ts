/*
 * Checks which files of an unanswered save are still to be sent again. Each case hands
 * `withoutArrived` three pages with one question: as it is answered now, as it was sent, and as
 * the server has it. Only the fields that a case lists under `saved` are compared.
 */
import { PollPage, PollQuestionAnswer } from '../poll.model';
import { withoutArrived } from './arrived-files';

const [first, second, third] = ['a', 'b', 'c'].map((name) => new File([name], name));
const FORMER = { id: 1, url: 'former' };
const SENT = { images: [FORMER], new_images: [first!, second!], new_video: third! };
/**
 * Stored images are matched with the sent ones by position, so id 2 belongs to `first` and id 3 to
 * `second`. In the last case `first` is gone, so 2 is to be removed.
 */
const ARRIVED = {
  images: [FORMER, { id: 2, url: 'a' }, { id: 3, url: 'b' }],
  video: { video: 'c', thumbnail: '', is_transcoded: false },
};

function pageWith(answer: Partial<PollQuestionAnswer>): PollPage {
  const item = { id: 4, answer: { content: '', images: [], video: null, ...answer } };
  return { id: 1, is_empty: false, items: [{ type: 'question', id: 4, item }] } as never;
}

describe('withoutArrived', () => {
  it.each([
    {
      state: 'when all have arrived',
      answer: SENT,
      stored: ARRIVED,
      saved: { ...ARRIVED, new_images: [], remove_images: [], new_video: null },
    },
    { state: 'when none has arrived', answer: SENT, stored: { images: [FORMER] }, saved: SENT },
    {
      state: 'when some were taken away and others added since',
      answer: { ...SENT, new_images: [second!, third!], new_video: null },
      stored: ARRIVED,
      saved: { new_images: [third], remove_images: [2], video: null },
    },
  ])('sends what is missing $state', ({ answer, stored, saved }) => {
    const page = withoutArrived(pageWith(answer), pageWith(SENT), pageWith(stored));
    expect(page.items[0]?.item).toMatchObject({ answer: saved });
  });
});
