import { PollPage, PollPageItem, PollQuestionAnswer } from '../poll.model';
import { findItem } from '../polls/poll-page.service';

/**
 * The page as it is to be saved after files were `sent` and no reply came: those that the server has
 * `stored` all the same are new no more. It keeps their order.
 */
export function withoutArrived(page: PollPage, sent: PollPage, stored: PollPage): PollPage {
  const items = page.items.map((entry): PollPageItem => {
    const answer = answerIn(page, entry);
    const before = answerIn(sent, entry);
    const now = answerIn(stored, entry);
    return entry.type === 'question' && answer && before && now
      ? { ...entry, item: { ...entry.item, answer: settle(answer, before, now) } }
      : entry;
  });
  return { ...page, items };
}

function answerIn({ items }: PollPage, item: PollPageItem): PollQuestionAnswer | null {
  const entry = findItem(items, item);
  return (entry?.type === 'question' && entry.item.answer) || null;
}

function settle(
  answer: PollQuestionAnswer,
  before: PollQuestionAnswer,
  now: PollQuestionAnswer,
): PollQuestionAnswer {
  const { new_images = [], remove_images = [], new_video } = answer;
  const sentImages = before.new_images ?? [];
  const arrived = (now.images ?? []).filter(
    ({ id }) => !before.images?.some((image) => image.id === id),
  );
  // Taken away again since they were sent.
  const unwanted = arrived.filter((_, index) => !new_images.includes(sentImages[index]!));
  const hasVideo = !!now.video && now.video.video !== before.video?.video;
  return {
    ...answer,
    ...(arrived.length && {
      images: now.images,
      remove_images: [...remove_images, ...unwanted.map(({ id }) => id)],
      new_images: new_images.filter((file) => !sentImages.includes(file)),
    }),
    ...(hasVideo && new_video === before.new_video && { video: now.video, new_video: null }),
  };
}
