/*
 * Turns actions on poll pages into requests to the server and builds the forms that carry files.
 * The three save methods run through _saveItem$, which picks the request by whether the item is
 * new and the headers by the kind of body. Answering takes two steps: pageAnswer$ sends the
 * answers themselves, and pageAnswerAddMedia$ takes the form that getAnswerMediaFormdata builds.
 * The service keeps no page, so callers pass in the id or the page that they hold.
 */
import { inject, Service } from '@angular/core';
import { filter, Observable } from 'rxjs';

import { acceptGone } from '@core/server/accept-gone';
import { ApiService } from '@core/server/api.service';
import { expectReply, isRecord } from '@core/server/expect-reply';
import { orFind, orGone } from '@core/server/or-find';
import {
  PollInformationChange,
  PollItemTranslation,
  PollMultipleChoiceChange,
  PollPage,
  PollPageItem,
  PollQuestionChange,
} from '../poll.model';

const POLL_PAGES_ENDPOINT = '/polls/pages/';

/** Reads and changes the pages of polls. Whoever shows a page holds it. */
@Service()
export class PollPageService {
  private readonly _apiService = inject(ApiService);

  page$(id: number): Observable<PollPage> {
    return this._apiService
      .get$(`${POLL_PAGES_ENDPOINT}${id}`)
      .pipe(expectReply(isRecord<PollPage>));
  }

  pageAnalyze$(id: number): Observable<PollPage> {
    return this._apiService.get$(`${POLL_PAGES_ENDPOINT}${id}/analyze_answers`);
  }

  pageTranslate$(
    id: number,
    language: string | null,
    preferred: boolean,
  ): Observable<readonly PollItemTranslation[]> {
    // The server's flag is the opposite of the parameter: preferred = true goes out as
    // ignore_preferred = false.
    const body = { language, ignore_preferred: !preferred };
    return this._apiService.post$(`${POLL_PAGES_ENDPOINT}${id}/translate/`, body);
  }

  pageCreate$(body: { poll: number }): Observable<PollPage> {
    return this._apiService.post$(POLL_PAGES_ENDPOINT, body).pipe(expectReply(isRecord<PollPage>));
  }

  pageDelete$(id: number): Observable<unknown> {
    return this._apiService.delete$(`${POLL_PAGES_ENDPOINT}${id}`).pipe(orGone(this.page$(id)));
  }

  pageRemoveItem$(id: number, item: PollPageItem): Observable<unknown> {
    const body = { type: item.type, id: item.id };
    // Delivers the page only if the item is no longer on it. While the item is still listed, the
    // filter drops the page and nothing is found, so a failed removal isn't taken for a done one.
    const rest$ = this.page$(id).pipe(filter(({ items }) => !findItem(items, item)));
    return this._apiService
      .post$(`${POLL_PAGES_ENDPOINT}${id}/remove_item`, body)
      .pipe(acceptGone(), orFind<unknown>(rest$));
  }

  pageUpdateOrderValues$({ id, items }: PollPage): Observable<unknown> {
    // The position in the list becomes the order, counted from 0, so the caller has to rearrange
    // items first. The id in here is the item's and hides the page's id, which the address below
    // uses.
    const body = items.map(({ type, id }, order_value) => ({ order_value, type, id }));
    return this._apiService.put$(`${POLL_PAGES_ENDPOINT}${id}/update_order_values`, body);
  }

  /** This and the next two add an item that has no id, and update one that has. */
  pageSaveInformation$(id: number, info: PollInformationChange): Observable<PollPage> {
    // A null id makes the item new and leads to add_information, an id of 5 to update_information.
    // The body is a form here, unlike in the next two, because it can carry files.
    return this._saveItem$(id, 'information', !info.id, getPollInformationFormdata(info));
  }

  pageSaveQuestion$(id: number, question: PollQuestionChange): Observable<PollPage> {
    return this._saveItem$(id, 'question', !question.id, question);
  }

  pageSaveMultipleChoice$(id: number, choice: PollMultipleChoiceChange): Observable<PollPage> {
    return this._saveItem$(id, 'multiple_choice', !choice.id, choice);
  }

  /** Files in the answers go as empty objects; their content follows in a request of its own. */
  pageAnswer$({ id, items }: PollPage): Observable<unknown> {
    // An empty list makes flatMap drop the item, so an information sends no entry at all, while an
    // item without an answer still sends one. In the spread below, the answer's own lists replace
    // the empty ones.
    const answers = items.flatMap(({ type, id, item }) => {
      if (type === 'information') {
        return [];
      }
      // The answer to a question has both lists, also when nobody has touched it.
      const answer =
        type === 'question' && item.answer
          ? { new_images: [], remove_images: [], ...item.answer }
          : item.answer;
      // JSON leaves out a property that is undefined but keeps null, so an unanswered item still
      // tells the server that it has no answer.
      return { type, id, answer: answer ?? null };
    });
    return this._apiService.post$(`${POLL_PAGES_ENDPOINT}${id}/save_answers`, { items: answers });
  }

  pageAnswerAddMedia$(id: number, form: FormData): Observable<unknown> {
    const headers = this._apiService.multipartHeaders();
    return this._apiService.post$(`${POLL_PAGES_ENDPOINT}${id}/add_answer_media`, form, headers);
  }

  private _saveItem$(id: number, type: string, isNew: boolean, body: object): Observable<PollPage> {
    const headers = body instanceof FormData ? this._apiService.multipartHeaders() : undefined;
    // The type becomes the end of the address, so it has to be spelled as the server's path is:
    // 'multiple_choice' gives add_multiple_choice or update_multiple_choice.
    const page$ = isNew
      ? this._apiService.post$(`${POLL_PAGES_ENDPOINT}${id}/add_${type}`, body, headers)
      : this._apiService.put$(`${POLL_PAGES_ENDPOINT}${id}/update_${type}`, body, headers);
    return page$.pipe(expectReply(isRecord<PollPage>));
  }
}

/** Only type and id together name an item. */
export function findItem(
  items: readonly PollPageItem[],
  { type, id }: Pick<PollPageItem, 'type' | 'id'>,
): PollPageItem | undefined {
  return items.find((item) => item.type === type && item.id === id);
}

/** The files that were chosen for the answers of a page, videos first; null when there are none. */
export function getAnswerMediaFormdata({ items }: PollPage): FormData | null {
  const questions = items.filter((item) => item.type === 'question');
  const parts = [
    ...questions.map(({ id, item }) => [`video_${id}`, item.answer?.new_video ?? []] as const),
    ...questions.map(({ id, item }) => [`image_${id}`, item.answer?.new_images ?? []] as const),
  ];
  // Wrapping and flattening treats a single video and a list of photos alike: one file counts 1,
  // an empty list 0. With nothing but zeros the result is null, and the caller has no form to
  // send.
  return parts.some(([, files]) => [files].flat().length) ? toFormData(parts) : null;
}

/**
 * The order of these entries is the order of the parts in the request, and the server relies on
 * it. A null video becomes an empty list and so leaves no part, whereas a null id is sent.
 */
export function getPollInformationFormdata(info: PollInformationChange): FormData {
  return toFormData([
    ['id', info.id],
    ['title', info.title],
    ['content', info.content],
    ['new_video', info.new_video ?? []],
    ['remove_video', info.remove_video],
    ['new_images', info.new_images],
    ['remove_images', info.remove_images],
    ['new_attachments', info.new_attachments],
    ['remove_attachments', info.remove_attachments],
  ]);
}

type PartValue = File | string | number | boolean | null;

/** A list gives one part for each of its values. */
function toFormData(parts: readonly (readonly [string, PartValue | readonly PartValue[]])[]) {
  const form = new FormData();
  for (const [name, values] of parts) {
    // The value 7 gives one part, [3, 4] gives two of the same name, and [] gives none.
    for (const value of [values].flat()) {
      // A file is passed as it is to keep its content and name; anything else becomes text, so
      // null is sent as "null" and false as "false".
      form.append(name, value instanceof File ? value : String(value));
    }
  }
  return form;
}
