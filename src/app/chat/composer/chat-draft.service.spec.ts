/*
 * Drives the draft of one chat against a fake server. Requests wait until a test answers them by
 * hand, which lets it edit the draft between a send and its reply. The nested group starts from a
 * failed send and follows what the next try does.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { AuthService } from '@core/account/auth.service';
import { LocalStore } from '@core/storage/local-store';
import { ME, messageOf } from '@testing/chat-records';
import { API, startCore } from '@testing/core-testing';
import { ChatMessageRecord } from '../chat.model';
import { ChatService } from '../chats/chat.service';
import { addFiles } from './add-files';
import { ChatDraft, ChatDraftService } from './chat-draft.service';

const fileOf = (name: string) => new File(['x'], name);

describe('ChatDraft', () => {
  let server: HttpTestingController;
  let draft: ChatDraft;

  // Takes the one waiting request with exactly this address and fails if there is none or more.
  // The query in the address of a look keeps the two apart.
  const sent = () => server.expectOne(`${API}/chats/7/messages/`);

  beforeEach(() => {
    server = startCore();
    draft = TestBed.inject(ChatDraftService).draftOf(7);
  });

  it('sends all its parts in their order', () => {
    draft.change({
      message: ' Hi ',
      answered: messageOf(4),
      images: [{ file: fileOf('a.png'), preview: '' }],
      files: [fileOf('b.pdf')],
      video: fileOf('c.mp4'),
      audio: { url: '', file: { name: 'audio.m4a' }, blob: new Blob(['x']) },
      forms: [{ title: 'Leave' }],
    });
    draft.send();
    // A form yields its parts in the order they were appended, so comparing the lists checks the
    // order too. Files are reduced to their names.
    const parts = [...(sent().request.body as FormData)].map(
      ([name, value]) => `${name}=${typeof value === 'string' ? value : value.name}`,
    );
    expect(parts).toEqual([
      'message= Hi ',
      'message_answered=4',
      'attachments=b.pdf',
      'images=a.png',
      'audio=audio.m4a',
      'video=c.mp4',
      'documents=[]',
      'forms=[{"title":"Leave"}]',
      'timeslots=[]',
    ]);
  });

  // What is typed while "One." is on its way must survive the reply: the sent text is cut from the
  // start or the end, a remainder of it such as "On" goes, and unrelated text stays whole.
  it.each([
    { typed: 'One.Two', kept: 'Two' },
    { typed: 'Two One.', kept: 'Two ' },
    { typed: 'On', kept: '' },
    { typed: 'Two', kept: 'Two' },
  ])('leaves "$kept" of "$typed" once "One." has gone', ({ typed, kept }) => {
    draft.change({ message: 'One.', files: [fileOf('b.pdf')] });
    draft.send();
    draft.change({ message: typed });
    sent().flush(messageOf(5));

    expect(draft.content()).toMatchObject({ message: kept, files: [] });
    // A draft with nothing left to store loses its entry instead of keeping an empty one.
    expect(LocalStore.get('chat_input_message')).toEqual(
      kept ? [{ id: 7, message: kept, forms: [], documents: [] }] : [],
    );
  });

  describe('after a send without a reply', () => {
    const look = () => server.expectOne(`${API}/chats/7/messages/?limit=true`);
    const pageWith = (given: Partial<ChatMessageRecord> = {}) => {
      // The same text as the draft's, but in the server's form: escaped, with another line break
      // and without the blank at the end. It must still count as equal.
      const own = { owner: ME.id, message: 'Tea &amp;\r\ncake', created_at: new Date().toJSON() };
      return [{ type: 'message', obj: messageOf(5, { ...own, ...given }) }] as const;
    };

    beforeEach(() => {
      vi.spyOn(TestBed.inject(ChatService), 'ownId').mockReturnValue(ME.id);
      draft.change({ message: 'Tea &\ncake ' });
      draft.send();
      // No reply leaves open whether the message was stored, so the text stays in the draft.
      sent().error(new ProgressEvent('error'));
    });

    // Each row after the first differs from the sent message in one respect, which is enough to
    // post again.
    it.each([
      { found: 'that message', given: {}, posts: 0 },
      { found: 'another text', given: { message: 'Tea' }, posts: 1 },
      { found: 'the text of a colleague', given: { owner: 3 }, posts: 1 },
      { found: 'the text with a picture', given: { images: ['a.png'] }, posts: 1 },
      { found: 'the text of long ago', given: { created_at: '2020-01-01T10:00:00Z' }, posts: 1 },
    ])('sends $posts more times when it finds $found', ({ given, posts }) => {
      draft.send();
      look().flush(pageWith(given));
      expect(server.match(({ method }) => method === 'POST')).toHaveLength(posts);
      // The second post is still unanswered here, so the text stays. With no post, the message
      // that was found has emptied the draft.
      expect(draft.content().message).toBe(posts ? 'Tea &\ncake ' : '');
    });

    it('looks, too, when the reply was none of a message', () => {
      draft.send();
      look().flush([]);
      // A successful status with a body that is no message counts as a failure, and the next send
      // has to look again before it posts.
      sent().flush('Welcome to our network');
      expect(draft.content().message).toBe('Tea &\ncake ');
      draft.send();
      look().flush(pageWith());
      server.expectNone(({ method }) => method === 'POST');
      expect(draft.content().message).toBe('');
    });

    it('keeps the text and sends nothing while it cannot look', () => {
      draft.send();
      look().error(new ProgressEvent('error'));
      // Without a look a second copy can't be ruled out, so nothing is posted. The draft is free
      // for another try.
      server.expectNone(({ method }) => method === 'POST');
      expect([draft.content().message, draft.isSending()]).toEqual(['Tea &\ncake ', false]);
    });

    it('leaves alone what was typed anew, also in the same words', () => {
      // Each change makes a new content object, and an arrival is matched to the very object that
      // was sent, not to its words.
      draft.change({ message: '' });
      draft.change({ message: 'Tea &\ncake ' });
      draft.noticeArrival(pageWith());
      expect(draft.content().message).toBe('Tea &\ncake ');
    });
  });

  it('sends no answer that says nothing', () => {
    draft.change({ message: ' \n', answered: messageOf(4) });
    draft.send();
    server.expectNone(`${API}/chats/7/messages/`);
  });

  it('is gone for the next one on the phone', () => {
    draft.change({ message: 'Secret' });
    // The new draft reads the device's storage when it is built, so the stored text must be gone
    // as well as the one in memory.
    TestBed.inject(AuthService).logout();
    expect(TestBed.inject(ChatDraftService).draftOf(7).content().message).toBe('');
  });

  it('takes dropped files by their names, and one video at most', async () => {
    const [voice, film, broken] = ['voice.M4A', 'film.mp4', 'broken.png'].map(fileOf) as [
      File,
      File,
      File,
    ];
    // The ending is compared in lower case, so the first file takes the video's place and the film
    // becomes a plain file. The last has no picture data, so its name comes back.
    expect(await addFiles(draft, [voice, film, broken])).toEqual(['broken.png']);
    const { video, files, images } = draft.content();
    expect([video?.name, files.map(({ name }) => name), images]).toEqual([
      'voice.M4A',
      ['film.mp4'],
      [],
    ]);
  });
});
