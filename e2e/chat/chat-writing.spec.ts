/*
 * Follows a message from the draft to its arrival: text, photos, files, voice, video, forms, and
 * what another app shares. Most tests open a chat as Carla, then disturb the sending with lost,
 * late or failing replies, and check that nothing is lost, doubled or put into the wrong chat.
 * Scripts that replace parts of the browser have to be added before start, since they take effect
 * when a page loads. Waiting times are skipped by moving the clock of the page. Some tests also
 * look into the entries of the demo, to see what the server has really stored.
 */
import { readFileSync } from 'node:fs';

import type { Page } from '@playwright/test';

import { chatStateOf } from '../../demo/chat/state.ts';
import { MINUTE } from '../../demo/frame/time.ts';
import type { Person } from '../../demo/people.ts';
import { chooseFiles, type ChosenFile, holdPreviews } from '../files.ts';
import { holdBack, loseReplies, loseReply } from '../line.ts';
import { answer, button, expect, personOf, speakEnglish, test } from '../road.ts';
import {
  bubble,
  chatBadge,
  choose,
  directChatOf,
  field,
  lookAt,
  picture,
  pollFor,
  row,
  start,
  withClock,
  write,
} from './steps.ts';

/**
 * Opens the bar, picks the files under the given entry and waits until the bar has closed. That
 * wait lets a second call begin with a closed bar again.
 */
async function attach(page: Page, entry: string, files: readonly ChosenFile[]) {
  await page.getByRole('button', { name: 'Attachments' }).click();
  const bar = page.locator('zen-base-attachment-bar');
  await chooseFiles(bar.getByRole('button', { name: entry }), ...files);
  await expect(bar).toBeHidden();
}

test('a message arrives, is delivered and read, and the badge follows', async ({
  page,
  demo,
  openWindow,
}) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'bruno'));
  await write(page, 'Hast du kurz Zeit?');
  await expect(field(page)).toHaveValue('');
  await button(page, 'Back').click();
  // Without exact, "Delivered" would also match "Not yet delivered", because names are otherwise
  // compared as parts and without regard to case.
  const mark = (name: string) => row(page, 'kurz Zeit').getByRole('img', { name, exact: true });
  await expect(mark('Not yet delivered')).toBeVisible();

  speakEnglish(demo, 'bruno');
  // Bruno opens the list and not the chat. That is enough for the message to count as delivered,
  // but not as read.
  const bruno = await openWindow('bruno', '/chat');
  const badge = chatBadge(bruno);
  await expect(badge).toHaveText(['1']);
  await pollFor(page, mark('Delivered'), 10_000);

  // Opening the chat is what turns the mark into "Read" on Carla's side.
  await row(bruno, 'kurz Zeit').click();
  await expect(bubble(bruno, 'kurz Zeit')).toBeVisible();
  await pollFor(page, mark('Read'), 10_000);
  await button(bruno, 'Back').click();
  // The navigation has to be back first. A missing badge would prove nothing while the bar that
  // carries it is not shown.
  await expect(bruno.getByRole('navigation')).toBeVisible();
  await expect(badge).toHaveCount(0);
});

test('two who write at the same moment each see both messages once', async ({
  page,
  demo,
  openWindow,
}) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  speakEnglish(demo, 'anna');
  await start(page, demo, 'carla', chat);
  const anna = await withClock(await openWindow('anna', `/chat/chat/${chat.id}`));
  // Both windows must have the chat open before anybody writes, or one of them would simply load
  // the finished messages.
  await Promise.all([page, anna].map((one) => expect(bubble(one, 'bis dann')).toBeVisible()));

  await Promise.all([write(page, 'Ping of Carla'), write(anna, 'Ping of Anna')]);

  await pollFor(page, bubble(page, 'Ping of Anna'));
  await pollFor(anna, bubble(anna, 'Ping of Carla'));
  // "Ping" matches both texts, so two bubbles mean each message once. If the reply to the sending
  // and the polling both added the same message, there would be three.
  await expect(bubble(page, 'Ping')).toHaveCount(2);
  await expect(bubble(anna, 'Ping')).toHaveCount(2);
  await lookAt(page, 'direct');
});

test('a send that fails keeps everything, and the next one takes it all', async ({
  page,
  demo,
}) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  // The draft gathers a quote, three photos, a file and a text, so that the failure has something
  // of every kind to lose.
  await choose(page, 'bis dann', 'Answer');
  await expect(field(page)).toBeFocused();
  await attach(page, 'Photos', [picture('one.png'), picture('two.png'), picture('three.png')]);
  await expect(page.getByText('3 attachments have been added')).toBeVisible();
  await attach(page, 'Files', [
    { name: 'Plan.txt', mimeType: 'text/plain', buffer: Buffer.from('x') },
  ]);
  // Status 413 stands for a body that is too large, and the alert below has to name that reason.
  demo.addMishap({ path: '/messages/', method: 'POST', status: 413 });
  await write(page, 'Hier ist alles');

  await expect(page.getByRole('alert')).toHaveText(
    'Oops, something went wrong. The maximum file size has been exceeded.',
  );
  await expect(field(page)).toHaveValue('Hier ist alles');
  await page.getByRole('button', { name: 'Attachments' }).click();
  await lookAt(page, 'attachments');
  // Taking one photo out after the failure shows that the draft can still be changed: of three,
  // two must arrive.
  await button(page, 'Remove: two.png').click();
  await button(page, 'Send').click();

  const sent = bubble(page, 'Hier ist alles');
  await expect(sent).toContainText(/bis dann.*Plan\.txt \(TXT\)/s);
  await expect(sent.getByRole('img', { name: 'Photo' })).toHaveCount(2);
  // The quote belongs to the draft and has to leave the input once the message is sent.
  await expect(page.locator('zen-chat-message-input')).not.toContainText('bis dann');
  await expect(button(page, 'Record a voice message')).toBeVisible();
});

test('a draft survives leaving and a new start, but not its own sending', async ({
  page,
  demo,
}) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  await start(page, demo, 'carla', chat);
  await field(page).fill('Halb fertig');
  await button(page, 'Back').click();
  await row(page, 'Sommerfest').click();
  await expect(field(page)).toHaveValue('');
  // Just the part after the # changes, so the page is not loaded anew. The reload that follows is
  // the real new start, where the draft can come from storage alone.
  await page.goto(`/#/chat/chat/${chat.id}`);
  await expect(field(page)).toHaveValue('Halb fertig');
  await page.reload();
  await expect(field(page)).toHaveValue('Halb fertig');

  // With the request held, the first Enter leaves the message on its way. Leaving, coming back and
  // pressing Enter again must not send it a second time.
  const release = await holdBack(page, '**/messages/');
  await field(page).press('Enter');
  await button(page, 'Back').click();
  await row(page, 'bis dann').click();
  await field(page).press('Enter');
  release();

  await expect(field(page)).toHaveValue('');
  await expect(bubble(page, 'Halb fertig')).toHaveCount(1);
  // Looks at the entries of the server as well, since the page could show one bubble for two
  // stored messages. Not every entry has a text, hence the check with "in".
  expect(
    chat.entries.filter((entry) => 'text' in entry && entry.text === 'Halb fertig'),
  ).toHaveLength(1);
});

test('a message whose reply is lost leaves the field once it shows in the chat', async ({
  page,
  demo,
}) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  // The server takes the message but the page never hears of it, so polling is the one way to
  // learn that it arrived. Ampersand, line break, brackets and link make the text harder to
  // recognise than plain words.
  await loseReplies(page, '**/messages/');
  await write(page, 'Tee & Kuchen\num <4> auf https://example.org/plan');

  await pollFor(page, bubble(page, 'Tee & Kuchen'));
  await expect(field(page)).toHaveValue('');
  await expect(page.getByRole('alert')).toBeHidden();
});

test('the same words are another message once the user has touched them', async ({
  page,
  demo,
}) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  // Remembered before anything is written, so that the slice at the end holds just what this test
  // has added.
  const { length } = chat.entries;
  await start(page, demo, 'carla', chat);
  await loseReply(page, '**/messages/', 'POST');
  await write(page, 'ok');
  await expect(page.getByRole('alert')).toBeVisible();
  // Emptying the field is the touch that matters: from here on, the same words must count as a new
  // message and not as a retry of the first.
  await field(page).fill('');
  await pollFor(page, bubble(page, 'ok').last());

  await write(page, 'ok');

  // Polled, because the second message may still be on its way. The array has to match in length
  // too, so one or three entries would fail.
  await expect
    .poll(() => chat.entries.slice(length))
    .toMatchObject([{ text: 'ok' }, { text: 'ok' }]);
});

/**
 * Dispatches a paste or drop event on the field, with one file in it. A File cannot be passed into
 * the browser, so its bytes travel as an array of numbers and the file is built there. It gets no
 * MIME type, which leaves the app with the name and the content to go by.
 */
function hand(page: Page, way: 'paste' | 'drop', name: string): Promise<void> {
  return field(page).evaluate(
    (element, { way, name, bytes }) => {
      const data = new DataTransfer();
      data.items.add(new File([new Uint8Array(bytes)], name));
      // Both properties are filled in for either event; each constructor takes the one it knows
      // and ignores the other.
      const init = { bubbles: true, cancelable: true, clipboardData: data, dataTransfer: data };
      element.dispatchEvent(new (way === 'paste' ? ClipboardEvent : DragEvent)(way, init));
    },
    { way, name, bytes: [...picture(name).buffer] },
  );
}

for (const way of ['picked', 'pasted']) {
  test(`a message does not go without the photo that was just ${way}`, async ({ page, demo }) => {
    await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
    await field(page).fill('Schau mal');
    // Must be in place before the photo is added, so that the press of Enter falls into the time
    // when its preview is unfinished.
    const finishPreviews = await holdPreviews(page);
    if (way === 'picked') {
      await button(page, 'Attachments').click();
      await chooseFiles(button(page, 'Photos'), picture('image.png'));
    } else {
      await hand(page, 'paste', 'image.png');
    }

    // An inert part of the page is the sign that the app is busy with the photo. Pressing Enter
    // earlier could send the text before the photo was even noticed.
    await expect(page.locator('zen-base-navigation [inert]').first()).toBeAttached();
    await field(page).press('Enter');
    await finishPreviews();
    await expect(page.getByText('1 attachment was added')).toBeVisible();
    // The text is still there, so the Enter during the wait sent nothing. It is not made up for
    // later either: Send has to be pressed.
    await expect(field(page)).toHaveValue('Schau mal');
    await button(page, 'Send').click();

    await expect(bubble(page, 'Schau mal').getByRole('img', { name: 'Photo' })).toHaveCount(1);
  });
}

test('pasted and dropped files go with the message', async ({ page, demo }) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  await hand(page, 'paste', 'image.png');
  await expect(page.getByText('1 attachment was added')).toBeVisible();
  // The bytes come from the picture helper and just the name says PDF. It must arrive as a file,
  // which is why one photo is counted below, not two.
  await hand(page, 'drop', 'Plan.pdf');
  await write(page, 'Beides');

  await expect(bubble(page, 'Beides')).toContainText('Plan.pdf');
  await expect(bubble(page, 'Beides').getByRole('img', { name: 'Photo' })).toHaveCount(1);
});

/**
 * The number of load times is also the number of pictures: [0, MINUTE] shares two, of which the
 * second arrives a minute after it was asked for.
 */
interface Share {
  /** Milliseconds until the other app shares. */
  readonly after?: number;
  /** Milliseconds that each of the pictures takes to load. */
  readonly loadTimes: readonly number[];
}

async function playShare(page: Page, { after = 0, loadTimes }: Share): Promise<void> {
  const data = picture('shared.png').buffer.toString('base64');
  await page.addInitScript(
    ([data, after, loadTimes]) => {
      // A copy, because every load takes the first remaining time off the list. With [0, MINUTE],
      // the first call answers at once and the second after a minute.
      const times = [...loadTimes];
      const items = times.map(() => ({ type: 'image/png', text: 'Schau mal' }));
      window.nativeBridge = {
        share: {
          init: (success) => success(undefined),
          // The delay counts from the moment the app registers its handler, not from the loading
          // of the page.
          setHandler: (handler) => void setTimeout(() => handler({ items }), after),
          load: (_, success) => void setTimeout(() => success(data), times.shift()),
        },
      };
      // The bridge is there from the beginning, but the event waits until the document has been
      // parsed.
      document.addEventListener('DOMContentLoaded', () =>
        document.dispatchEvent(new Event('deviceready')),
      );
    },
    [data, after, loadTimes] as const,
  );
}

test('what another app shares joins the draft of the chat that is chosen', async ({
  page,
  demo,
}) => {
  await playShare(page, { loadTimes: [0] });
  await start(page, demo, 'carla', '/');
  await expect(page.getByText('Share in a chat')).toBeVisible();
  await expect(row(page, 'bis dann')).toBeVisible();
  await lookAt(page, 'share');
  await row(page, 'bis dann').click();
  await expect(button(page, 'Remove: image-1.png')).toBeVisible();
  await button(page, 'Send').click();
  await expect(bubble(page, 'Schau mal').getByRole('img', { name: 'Photo' })).toHaveCount(1);

  await button(page, 'Back').click();
  // The shared text has left with the message, so another chat starts with an empty field.
  await row(page, 'Sommerfest').click();
  await expect(field(page)).toHaveValue('');
});

test('a shared picture that loads slowly disturbs nobody who writes', async ({ page, demo }) => {
  await playShare(page, { loadTimes: [0, MINUTE] });
  await start(page, demo, 'carla', '/');
  await expect(page.getByText('Share in a chat')).toBeVisible();
  await row(page, 'bis dann').click();
  // One picture is there and the other still loading; the chat can already be used.
  await expect(button(page, 'Remove: image-1.png')).toHaveCount(1);
  await page.keyboard.press('Escape');
  await field(page).pressSequentially(', wie');

  await page.clock.fastForward(MINUTE);
  await expect(page.locator('zen-chat-message-input .badge')).toHaveText('2');
  // Typed at whatever has the focus, without naming the field. If the late picture had moved the
  // focus, these letters would be missing from the text below.
  await page.keyboard.type(' schön!');

  await expect(field(page)).toHaveValue('Schau mal, wie schön!');
});

test('what is shared while a chat is open waits for the one that is chosen', async ({
  page,
  demo,
}) => {
  await playShare(page, { after: MINUTE, loadTimes: [0] });
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  await expect(bubble(page, 'bis dann')).toBeVisible();
  // The share comes while Anna's chat is open. It must not fall into that chat, but bring up the
  // list to choose from.
  await pollFor(page, row(page, 'Werkstatt & Laden'), MINUTE);
  await row(page, 'Werkstatt & Laden').click();

  await expect(field(page)).toHaveValue('Schau mal');
  await expect(button(page, 'Remove: image-1.png')).toBeVisible();
});

test('a shared picture that loads slowly goes to the chosen chat, and to no other', async ({
  page,
  demo,
}) => {
  await playShare(page, { loadTimes: [0, MINUTE] });
  await start(page, demo, 'carla', '/');
  await expect(page.getByText('Share in a chat')).toBeVisible();
  await row(page, 'bis dann').click();
  await expect(button(page, 'Remove: image-1.png')).toBeVisible();
  await page.keyboard.press('Escape');
  await button(page, 'Back').click();
  await row(page, 'Bruno Favre').click();
  // Bruno's chat is open with a draft of its own when the second picture arrives, although the
  // share was given to Anna.
  await field(page).fill('Salut Bruno');
  await page.clock.fastForward(MINUTE);
  await button(page, 'Back').click();
  await row(page, 'Anna Berger').click();

  // Both pictures carry the same name, so two buttons mean that the late one has joined the first
  // in Anna's draft.
  await expect(button(page, 'Remove: image-1.png')).toHaveCount(2);
  await page.keyboard.press('Escape');
  await button(page, 'Back').click();
  await row(page, 'Bruno Favre').click();
  await expect(field(page)).toHaveValue('Salut Bruno');
  // Bruno's draft keeps its text and has gained no attachment.
  await expect(page.locator('zen-chat-message-input .badge')).toHaveCount(0);
});

test('a share that was cancelled comes into no chat, not even what loads later', async ({
  page,
  demo,
}) => {
  await playShare(page, { loadTimes: [0, MINUTE] });
  await start(page, demo, 'carla', '/');
  await button(page, 'Cancel').click();
  await row(page, 'Bruno Favre').click();
  await field(page).fill('Salut Bruno');

  // The second picture finishes loading after the cancellation, while a chat with a draft is open
  // to receive it by mistake.
  await page.clock.fastForward(MINUTE);

  // Long enough for the picture to arrive.
  await page.waitForTimeout(500);
  await expect(field(page)).toHaveValue('Salut Bruno');
});

test('what is shared while a post is written waits until the post is done', async ({
  page,
  demo,
}) => {
  await playShare(page, { after: MINUTE, loadTimes: [0] });
  await start(page, demo, 'carla', '/');
  await button(page, 'Create').click();
  await page.getByLabel('Create title here').fill('Znüni');
  // The share raises a question while the post is being written. After "No" the post is still
  // open, and it is then given up through Cancel.
  await pollFor(page, page.getByRole('alertdialog'), MINUTE);
  await answer(page, 'No');
  await button(page, 'Cancel').click();
  await answer(page, 'Yes');
  await page.getByRole('link', { name: 'Chat' }).click();

  // The share was kept all that time, and asks for its chat as soon as the chats are opened.
  await expect(page.getByText('Share in a chat')).toBeVisible();
});

test('three presses send a voice message', async ({ page, demo }) => {
  // Replaces the microphone with a steady tone from an oscillator, so recording needs neither a
  // device nor a permission.
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = async () => {
      const context = new AudioContext();
      const [tone, microphone] = [
        context.createOscillator(),
        context.createMediaStreamDestination(),
      ];
      tone.connect(microphone);
      tone.start();
      return microphone.stream;
    };
  });
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  await button(page, 'Record a voice message').click();
  // Waits for at least one second on the counter, so that there is something to play.
  await expect(page.locator('zen-base-audio-recorder')).toContainText(/0:0[1-9]/);
  await button(page, 'Stop recording').click();
  await expect(page.locator('zen-base-audio-recorder zen-base-audio-player')).toBeVisible();
  await lookAt(page, 'recording');
  // Back asks before it throws the recording away. With "No" it is kept, and the sending below
  // relies on it.
  await button(page, 'Back').click();
  await answer(page, 'No');

  // The first sending fails, and the second press has to send the same recording without a new one
  // being made.
  demo.addMishap({ path: '/messages/', method: 'POST', status: 500 });
  await button(page, 'Send').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await button(page, 'Send').click();
  await expect(page.locator('zen-chat-message zen-base-audio-player')).toBeVisible();
  await lookAt(page, 'voice');
});

test('a second video replaces the first when asked, and plays once it is ready', async ({
  page,
  demo,
}) => {
  const chat = directChatOf(demo, 'carla', 'anna');
  const buffer = readFileSync('demo/news/story/videos/lager.mp4');
  // So long that the conversion does not end by itself during the test; the video remains in
  // processing until the entry is changed by hand below.
  chatStateOf(demo.installation()).videoConversion = 3600_000;
  await start(page, demo, 'carla', chat);
  await attach(page, 'Video', [{ name: 'first.mp4', mimeType: 'video/mp4', buffer }]);
  await attach(page, 'Video', [{ name: 'second.mp4', mimeType: 'video/mp4', buffer }]);
  await button(page, 'Replace video').click();
  await write(page, 'Film ab');
  await expect(bubble(page, 'Film ab')).toContainText('The video is being processed');

  const sent = chat.entries.at(-1);
  // Changes the entry that the server holds, which ends the conversion at once. If the last entry
  // were not a message with a video, the assignment would go to a throwaway object and the poll
  // below would fail.
  Object.assign((sent?.type === 'message' && sent.video) || {}, { readyAt: '' });
  // Asks for a player with a preview picture and the second file as its source, so the first video
  // was really replaced.
  await pollFor(page, bubble(page, 'Film ab').locator('video[poster]:has([src*="second.mp4"])'));
  await expect(bubble(page, 'Film ab')).not.toContainText('being processed');
});

test('a picked form stays in the draft, and is sent as a link', async ({ page, demo }) => {
  await start(page, demo, 'carla', directChatOf(demo, 'carla', 'anna'));
  await page.getByRole('button', { name: 'Attachments' }).click();
  await page.locator('zen-base-attachment-bar').getByRole('button', { name: 'Forms' }).click();
  await page.getByText('Ferienantrag').click();
  await lookAt(page, 'form-picker');
  await page
    .locator('.attachment-dialog')
    .getByRole('button', { name: /^(add|apply|select)/i })
    .click();
  await expect(page.getByText('1 attachment was added')).toBeVisible();

  // After the reload, the form can come from the stored draft alone. It is sent without being
  // picked again.
  await page.reload();
  await button(page, 'Send').click();
  await expect(page.getByRole('link', { name: 'Ferienantrag' })).toHaveAttribute(
    'href',
    /forms\/menu\/\d+$/,
  );
});

test('a profile leads from a group to the colleague who answers', async ({ page, demo }) => {
  const state = chatStateOf(demo.installation());
  const colleague = state.answeringColleague as Person;
  // The colleague creates the group and Carla is its one other member. It has to exist before the
  // start, which opens it directly.
  const group = state.createGroup(colleague, [personOf(demo, 'carla')], 'Zu zweit');
  state.write(group, colleague, { text: 'Willkommen' });
  await start(page, demo, 'carla', group);
  await choose(page, 'Willkommen', colleague.last_name);
  await page
    .locator('zen-base-contact-detail-overlay')
    .getByRole('button', { name: 'Chat' })
    .click();
  // This text is not in the group, so it shows that the button in the profile has led to another
  // chat.
  await expect(bubble(page, 'Ich antworte!')).toBeVisible();

  await write(page, 'Hilfe');
  // Carla writes a single line; the fourth entry, at index 3, has to be polled for because it
  // comes from the other side.
  await pollFor(page, page.locator('[data-id]').nth(3));
  await expect(page.locator('zen-chat-header')).toContainText(colleague.last_name);
});
