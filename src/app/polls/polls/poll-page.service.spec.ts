/*
 * Checks which parts the two form builders of the page service make, and in what order. partsOf
 * flattens a form into name=value texts, so one comparison covers names, values and order.
 */
import { PollPageItem, PollQuestion } from '../poll.model';
import { getAnswerMediaFormdata, getPollInformationFormdata } from './poll-page.service';

const file = (name: string) => new File([''], name);

function partsOf(form: FormData | null): string[] {
  const parts: string[] = [];
  form?.forEach((value, name) =>
    parts.push(`${name}=${value instanceof File ? value.name : value}`),
  );
  return parts;
}

/**
 * The cast lets a test give just the answer, which is all that the builder reads of a question's
 * item.
 */
function question(id: number, answer: object | null): PollPageItem {
  return { type: 'question', id, item: { answer } as PollQuestion };
}

describe('the forms of a page', () => {
  it('carry all videos before all photos', () => {
    const items = [
      question(4, { new_video: file('a.mp4'), new_images: [file('b.png'), file('c.png')] }),
      question(5, null),
      question(6, { new_video: file('d.mp4'), new_images: [] }),
    ];
    // Question 5 has no answer and question 6 no photos, so neither adds an image part, and
    // video_6 still comes before image_4.
    expect(partsOf(getAnswerMediaFormdata({ id: 1, is_empty: false, items }))).toEqual([
      'video_4=a.mp4',
      'video_6=d.mp4',
      'image_4=b.png',
      'image_4=c.png',
    ]);
  });

  it('are not made for answers without files', () => {
    const items = [question(4, { new_video: null, new_images: [] })];
    expect(getAnswerMediaFormdata({ id: 1, is_empty: false, items })).toBeNull();
  });

  it('carry an information in the order that the server expects', () => {
    const form = getPollInformationFormdata({
      remove_attachments: [],
      new_attachments: [file('plan.pdf')],
      remove_images: [3, 4],
      new_images: [],
      remove_video: false,
      new_video: null,
      content: '',
      title: 'Hello',
      id: null,
    });
    // The null id goes as the text null and the empty content as an empty part, while the null
    // video and the empty lists leave no part.
    expect(partsOf(form).join(' ')).toBe(
      'id=null title=Hello content= remove_video=false remove_images=3 remove_images=4 new_attachments=plan.pdf',
    );
  });
});
