/*
 * Runs the form fields in a real browser, inside a small host that holds the item as a parent
 * would. Input goes through the page as a user's does; the item that the field hands back is then
 * compared with the expected answer, and the page with what should be seen. `start` sets up
 * server, translations and host, and the `show` it returns builds the field anew from a stored
 * answer. The table of cases covers the path from input to answer and back; the tests after it
 * cover what needs steps of its own.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslateService } from '@core/i18n/translate.service';
import { useServer } from '@testing/core-testing';
import { samplePicture } from '@testing/sample-pictures';
import { answerOf } from '../answers';
import {
  ContentAnswer,
  FormContentItem,
  FormFieldContentType,
  FormFieldError,
  FormFieldValues,
  UploadAnswer,
} from '../form-field.model';
import { FormFieldComponent } from './field.component';

/**
 * Tracks by id, so an item under a new id gets a new field, while a change under the same id
 * reaches the field that is there.
 */
@Component({
  imports: [FormFieldComponent],
  template: `
    @for (item of items(); track item.id) {
      <zen-base-form-components-field
        [item]="item"
        [disabled]="disabled()"
        [errors]="errors()"
        [isDescription]="isDescription()"
        [translation]="translation()"
        (itemChange)="items.set([$event])"
        (change)="strayEvents.push($event)"
      />
    }
  `,
})
class Host {
  readonly items = signal<readonly FormContentItem[]>([]);
  readonly disabled = signal(false);
  readonly errors = signal<readonly FormFieldError[]>([]);
  readonly isDescription = signal(false);
  readonly translation = signal<FormFieldValues | null>(null);
  /**
   * Catches whatever arrives as `change`; the inputs' native event of that name bubbles and must
   * not get this far.
   */
  readonly strayEvents: unknown[] = [];
}

/**
 * The ids differ from the positions, so an answer such as [15] can only be right if it holds ids.
 */
const OPTIONS = [
  { id: 12, content: 'Tea' },
  { id: 13, content: 'Coffee' },
  { id: 15, content: 'Water' },
];
const PERIOD = { is_until_enabled: true };

const download = vi.fn();
const inputs = () => [...document.querySelectorAll<HTMLInputElement>('input, textarea')];
const text = () => document.body.innerText.trim();

/** What the boxes hold, or which hearts and options are marked. */
function shown(): string[] {
  // Marks come in page order, not in the order of the answer: [15, 13] shows as Coffee, Water. A
  // mark without a label is named by its text.
  const marked = document.querySelectorAll('[aria-checked=true], [aria-pressed=true]');
  return [
    ...inputs().map(({ value }) => value),
    ...[...marked].map((mark) => mark.ariaLabel ?? mark.textContent.trim()),
  ];
}

async function start(content_type: FormFieldContentType, values: FormFieldValues | null) {
  useServer({});
  TestBed.overrideProvider(FileTransferService, { useValue: { download } });
  TestBed.inject(TranslateService).use('en');
  const fixture = TestBed.createComponent(Host);
  const host = fixture.componentInstance;
  let id = 0;
  const item = () => host.items()[0] as FormContentItem;
  // Waits for a frame between two stable states, so that work put off to the next frame is done
  // and rendered, too.
  const settle = async () => {
    await fixture.whenStable();
    await new Promise(requestAnimationFrame);
    await fixture.whenStable();
  };
  /** Builds the field anew, as a later visit does. */
  const show = (content_values: FormFieldValues | null) => {
    // Counting the id up is what makes the host discard the old field; with the same id the field
    // would keep its state.
    host.items.set([{ id: ++id, label: '', is_required: true, content_type, content_values }]);
    return settle();
  };
  await show(values);
  // The trip through JSON drops keys that are undefined, and `answerOf` puts in the empty answer
  // for an untouched field, such as a null content for text.
  const sent = () => JSON.parse(JSON.stringify(answerOf(item()))) as ContentAnswer;
  return { host, item, sent, settle, show };
}

interface Case {
  readonly kind: FormFieldContentType;
  readonly settings?: FormFieldValues;
  /** For the boxes, in their order. */
  readonly fill?: readonly string[];
  readonly keys?: string;
  readonly taps?: readonly string[];
  readonly answer: unknown;
  /** What the field shows after the input, where that isn't what was filled in. */
  readonly shows?: readonly string[];
}

/**
 * Whole numbers are cut, not rounded: 12.7 gives 12. Decimals are kept as text, so 3.50 keeps its
 * zero. A maximum of 100 turns 15000 into 100, but a maximum of -5 must let -10 be typed, although
 * the -1 on the way lies above it. A length of 0 sets no limit. Dates lose leading zeros, so
 * 2024-03-05 is stored as 2024-3-5, while a date with a time becomes a UTC timestamp computed from
 * local time. A second tap on the same heart takes it back.
 */
const CASES: readonly Case[] = [
  { kind: 'formtext', keys: 'a <b>{Enter}c', answer: { content: 'a <b>\nc' }, shows: ['a <b>\nc'] },
  {
    kind: 'formtext',
    settings: { max_length: '3' },
    keys: 'abcde',
    answer: { content: 'abc' },
    shows: ['abc'],
  },
  {
    kind: 'formtext',
    settings: { max_length: '0' },
    fill: ['abcde'],
    answer: { content: 'abcde' },
  },
  { kind: 'formtext', answer: { content: null }, shows: [''] },
  { kind: 'formnumber', keys: '12.7', answer: { content: 12 }, shows: ['12'] },
  { kind: 'formnumber', keys: '12.75', answer: { content: 12 }, shows: ['12'] },
  {
    kind: 'formnumber',
    settings: { max_value: '-5' },
    keys: '-10',
    answer: { content: -10 },
    shows: ['-10'],
  },
  { kind: 'formnumber', keys: '-3', answer: { content: -3 }, shows: ['-3'] },
  { kind: 'formnumber', fill: ['0'], answer: { content: 0 } },
  { kind: 'formnumber', keys: '7{Backspace}', answer: { content: null }, shows: [''] },
  {
    kind: 'formnumber',
    settings: { max_value: '100' },
    keys: '15000',
    answer: { content: 100 },
    shows: ['100'],
  },
  {
    kind: 'formnumber',
    settings: { is_float: true },
    keys: '3.50',
    answer: { content: '3.50' },
    shows: ['3.50'],
  },
  {
    kind: 'formnumber',
    settings: { is_float: true, max_value: 100 },
    fill: ['150.5'],
    answer: { content: '100' },
    shows: ['100'],
  },
  ...[
    { keys: '12,50', means: '12.50' },
    { keys: "1'250.50", means: '1250.50' },
    { keys: '1\u202f250\u202f000,5', means: '1250000.5' },
    { keys: ' \u2212 3,', means: '-3' },
  ].map(({ keys, means }) => ({
    kind: 'formnumber' as const,
    settings: { is_float: true },
    keys,
    answer: { content: means },
    shows: [means],
  })),
  { kind: 'formnumber', keys: '2,5', answer: { content: 2 }, shows: ['2'] },
  { kind: 'formemail', fill: ['no address'], answer: { content: 'no address' } },
  {
    kind: 'formrating',
    settings: { answer_max_value: '5' },
    taps: ['3 / 5', '4 / 5'],
    answer: { content: 4 },
    shows: ['4 / 5'],
  },
  {
    kind: 'formrating',
    settings: { answer_max_value: 5 },
    taps: ['3 / 5', '3 / 5'],
    answer: { content: null },
    shows: [],
  },
  {
    kind: 'formdate',
    fill: ['2024-03-05'],
    answer: { content_from: '2024-3-5', content_until: null },
  },
  {
    kind: 'formdate',
    settings: PERIOD,
    fill: ['', '2024-12-25'],
    answer: { content_from: null, content_until: '2024-12-25' },
  },
  {
    kind: 'formtime',
    settings: PERIOD,
    fill: ['09:30', '17:05'],
    answer: { content_from: '09:30', content_until: '17:05' },
  },
  {
    kind: 'formdatetime',
    fill: ['2024-03-05', '13:45'],
    answer: { content_from: new Date(2024, 2, 5, 13, 45).toISOString(), content_until: null },
  },
  {
    kind: 'formdatetime',
    settings: { answer: { content_from: '2024-03-05T12:45:00Z', content_until: null } },
    fill: ['', ''],
    answer: { content_until: null },
  },
  {
    kind: 'formmultiplechoice',
    settings: { options: OPTIONS },
    taps: ['Tea', 'Water'],
    answer: [15],
    shows: ['Water'],
  },
  {
    kind: 'formmultiplechoice',
    settings: { options: OPTIONS, is_multi_selectable: true, answer: [12, 15] },
    taps: ['Tea', 'Coffee'],
    answer: [15, 13],
    shows: ['Coffee', 'Water'],
  },
  {
    kind: 'formdatetime',
    settings: { answer: { content_until: null } },
    fill: ['2024-03-05', '00:00'],
    answer: { content_from: new Date(2024, 2, 5).toISOString(), content_until: null },
  },
  // The server may leave out what is empty.
  {
    kind: 'formdate',
    settings: { ...PERIOD, answer: { content_from: '2024-3-5' } },
    fill: ['2024-03-05', '2024-12-25'],
    answer: { content_from: '2024-3-5', content_until: '2024-12-25' },
  },
  {
    kind: 'formtime',
    settings: { ...PERIOD, answer: { content_until: '17:05' } },
    fill: ['09:30', '17:05'],
    answer: { content_from: '09:30', content_until: '17:05' },
  },
  { kind: 'formsignature', answer: { content: null }, shows: [] },
];

describe('FormFieldComponent', () => {
  it.each(CASES)('$kind sends $answer, and shows it again', async (row) => {
    const { host, item, sent, settle, show } = await start(row.kind, row.settings ?? null);
    for (const [index, value] of (row.fill ?? []).entries()) {
      await userEvent.fill(inputs()[index] as Element, value);
    }
    if (row.keys) {
      await userEvent.type(inputs()[0] as Element, row.keys);
    }
    for (const name of row.taps ?? []) {
      // Looks for the text first, by which options are found, and falls back to the label.
      await userEvent.click(page.getByText(name).query() ?? page.getByLabelText(name));
    }
    inputs().forEach((input) => input.blur());
    await settle();
    expect(sent()).toEqual(row.answer);
    expect(shown()).toEqual(row.shows ?? row.fill);
    expect(host.strayEvents).toEqual([]);

    for (const disabled of [false, true]) {
      host.disabled.set(disabled);
      const stored = { ...row.settings, answer: sent() };
      await show(stored);
      expect(shown()).toEqual(row.shows ?? row.fill);
      // Compares by identity: had the field handed back even an equal copy, the host would hold
      // that one now.
      expect(item().content_values, 'showing is no change').toBe(stored);
    }
  });

  // Mixed separators and groups that are not of three digits are ambiguous, so they are refused
  // rather than guessed at. 9007199254740993 is 2^53 + 1, which a JavaScript number can't hold: it
  // would silently become 9007199254740992.
  it.each([
    ...['-', '1e3', '12a', '1,250.50', '1.250,50', '1 2', "12'50", '0x10', '٣', '.'],
    '9007199254740993',
  ])('takes "%s" for no whole number, says so, and lets nobody past it', async (typed) => {
    // Starts from 5, so that the null below proves that the old answer is gone, not merely left
    // unset.
    const { sent, settle, show } = await start('formnumber', { answer: { content: 5 } });
    const box = () => inputs()[0] as HTMLInputElement;
    await userEvent.fill(box(), typed);
    await settle();
    expect(sent()).toEqual({ content: null });
    expect(box().validity.valid).toBe(false);

    // The refused text stays in the box to be corrected; `ariaInvalid` is looked at only once the
    // box has been left.
    box().blur();
    await settle();
    expect([box().value, box().ariaInvalid]).toEqual([typed, 'true']);
    await userEvent.fill(box(), '6');
    await settle();
    expect([sent().content, box().validity.valid, box().ariaInvalid]).toEqual([6, true, 'false']);

    // A rebuilt field shows the stored 5 and carries over neither the text nor its error.
    await userEvent.fill(box(), typed);
    await show({ answer: { content: 5 } });
    expect([box().value, box().validity.valid]).toEqual(['5', true]);
  });

  it('lets nobody past a time without its day', async () => {
    await start('formdatetime', null);
    const isValid = () => inputs().every(({ validity }) => validity.valid);
    const [date, time] = inputs() as [HTMLInputElement, HTMLInputElement];
    await userEvent.fill(time, '14:45');
    expect(isValid()).toBe(false);
    await userEvent.fill(date, '2024-03-05');
    expect(isValid()).toBe(true);
    // Without its date the time alone would be refused again; with both empty there is nothing
    // left to refuse.
    await userEvent.fill(date, '');
    await userEvent.fill(time, '');
    expect(isValid()).toBe(true);
  });

  it('gives a phone digits, and a way to a minus', async () => {
    const { host, sent, settle } = await start('formnumber', { is_float: true });
    const box = inputs()[0] as HTMLInputElement;
    // Phone keypads for `decimal` may have no minus key, which is why the field offers a button
    // for the sign.
    expect(box.inputMode).toBe('decimal');
    await userEvent.fill(box, '250.50');
    const sign = document.querySelector('[aria-label="Change sign"]') as HTMLElement;
    for (const expected of ['-250.50', '250.50']) {
      sign.click();
      await settle();
      expect([sent().content, box.value]).toEqual([expected, expected]);
    }
    host.disabled.set(true);
    await settle();
    expect(document.querySelector('[aria-label="Change sign"]')).toBeNull();
  });

  // A limit of 0 means none and is left out of the line. An upload with neither kind turned on is
  // described as taking images and files.
  it.each<[FormFieldContentType, FormFieldValues, string]>([
    ['formtext', { max_length: '10' }, 'Text field | Maximum number of characters: 10'],
    ['formtext', { max_length: 0 }, 'Text field'],
    ['formnumber', { is_float: true, max_value: 5 }, 'Decimal number | Highest possible value: 5'],
    ['formemail', {}, 'E-mail address'],
    ['formdatetime', PERIOD, 'Date and time | Specification from/to'],
    ['formmultiplechoice', {}, 'Multiple choice | Single selection'],
    ['formupload', { is_images: true }, 'Images'],
    ['formupload', { is_images: false, is_files: false }, 'Images and files'],
    ['formsignature', {}, 'Signature'],
  ])('describes %s with %j to the author', async (kind, settings, description) => {
    const { host, settle } = await start(kind, settings);
    host.isDescription.set(true);
    await settle();
    expect(text()).toBe(description);
  });

  it('gives each error a line with the codes that the field knows', async () => {
    const { host, settle } = await start('formdatetime', PERIOD);
    const codes = (...messages: string[]) => messages.map((message) => ({ message }));
    // `constructor` is a name that plain objects inherit, so it would yield something if the texts
    // were looked up in an object instead of a Map.
    host.errors.set([
      {
        content_from: codes('content_from_before_until'),
        content_until: codes('content_until_required', 'constructor'),
      },
      { content_until: codes('unknown') },
    ]);
    await settle();
    // The first error joins its two known texts with a comma and skips the third code; the second
    // has no known code, yet keeps its line, empty.
    expect([...document.querySelectorAll('li')].map((line) => line.textContent)).toEqual([
      'The "from" field must be before the "to" field, The "to" field is required',
      '',
    ]);
    expect(inputs().map(({ ariaInvalid }) => ariaInvalid)).toEqual(Array(4).fill('true'));
  });

  // Translated options are matched by id, so only 13 changes and the others keep their own text.
  // An empty translation still replaces the original, and a script in the content must not come
  // through.
  it.each<[FormFieldContentType, FormFieldValues, FormFieldValues, string]>([
    [
      'formmultiplechoice',
      { options: OPTIONS },
      { options: [{ id: 13, content: 'Café' }] },
      'Tea\nCafé\nWater',
    ],
    ['formrating', { label: 'Taste' }, { label: 'Goût' }, 'Goût'],
    ['forminfo', { content: 'Read me' }, { content: '' }, ''],
    ['forminfo', {}, { content: 'Un\ndeux<script>x</script>' }, 'Un\ndeux'],
  ])('shows the translation of %s', async (kind, values, translation, expected) => {
    const { host, settle } = await start(kind, values);
    host.translation.set(translation);
    await settle();
    await expect.poll(text).toBe(expected);
  });

  it('shows a reviewer the end of a long answer, and opens a link in an option outside', async () => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    // These are 166 characters without a space, so the box has to break them to show the end.
    const content = `${'long.'.repeat(30)}name@example.org`;
    const email = await start('formemail', { answer: { content } });
    email.host.disabled.set(true);
    await email.settle();
    const box = inputs()[0] as HTMLElement;
    expect(box.scrollWidth).toBeLessThanOrEqual(box.clientWidth);
    expect(box.scrollHeight).toBeLessThanOrEqual(box.clientHeight);

    email.host.items.set([
      {
        id: 90,
        label: '',
        is_required: true,
        content_type: 'formmultiplechoice',
        content_values: {
          options: [{ id: 1, content: 'See <a href="https://example.org/plan">the plan</a>' }],
        },
      },
    ]);
    await email.settle();
    // Forced, because the field is still disabled and the click could otherwise wait for it to be
    // enabled.
    await userEvent.click(page.getByText('the plan'), { force: true });
    expect(open).toHaveBeenCalledExactlyOnceWith('https://example.org/plan', '_blank', 'noopener');
  });

  it('keeps what is uploaded and removed apart from what is stored', async () => {
    const images = [{ id: 7, url: samplePicture(20) }];
    const files = [{ id: 8, name: 'old.pdf', url: '/old.pdf' }];
    const settings = { is_images: true, is_files: true, answer: { images, files } };
    const { item } = await start('formupload', settings);
    const [first, second, gone, note] = ['a.png', 'b.png', 'c.png', 'note.txt'].map(
      (name) => new File(['x'], name),
    ) as [File, File, File, File];
    // Acts like a file that can no longer be read once it has been picked; the field has to leave
    // it out and keep the others.
    gone.slice = () => ({ arrayBuffer: () => Promise.reject(new Error('gone')) }) as Blob;
    const pick = (picker: HTMLInputElement | undefined, ...picked: File[]) => {
      // A FileList can't be constructed, but a DataTransfer provides one that can be assigned to
      // an input.
      const transfer = new DataTransfer();
      picked.forEach((file) => transfer.items.add(file));
      Object.assign(picker ?? {}, { files: transfer.files });
      picker?.dispatchEvent(new Event('change', { bubbles: true }));
    };

    pick(inputs()[0], first, gone, second);
    pick(inputs()[1], gone, note);
    // Photo 1 is the stored picture, 2 and 3 are a.png and b.png. Taking 2 away first leaves the
    // number of Photo 1 as it is.
    await page.getByRole('button', { name: 'Remove Photo 2' }).click();
    await page.getByRole('button', { name: 'Remove Photo 1' }).click();
    await page.getByRole('button', { name: 'old.pdf', exact: true }).click();

    const { images_new = [], files_new = [], ...rest } = answerOf(item()) as UploadAnswer;
    expect([...images_new, ...files_new].map(({ name }) => name)).toEqual(['b.png', 'note.txt']);
    // Picture 7 stays among the stored images and is only noted for removal, while the new a.png
    // simply vanishes.
    expect(rest).toEqual({ images, files, images_remove: [7], files_remove: [] });
    expect(download).toHaveBeenCalledExactlyOnceWith('/old.pdf');
    expect(shown(), 'the same file can be picked again').toEqual(['', '']);
  });

  it('stores a signature, keeps it in place at another size, and resets it', async () => {
    const { sent, settle, show } = await start('formsignature', null);
    const canvas = () => document.querySelector('canvas') as HTMLCanvasElement;
    // Checks a square of 10 by 10 pixels around the point at that share of width and height; on a
    // canvas 250 wide, 0.5 covers 120 to 130. Untouched pixels are transparent, with all channels
    // 0.
    const isInked = (part: number) => {
      const { width, height } = canvas();
      const area = canvas()
        .getContext('2d')
        ?.getImageData(width * part - 5, height * part - 5, 10, 10);
      return !!area?.data.some(Boolean);
    };
    await userEvent.click(canvas());
    expect(sent().content).toMatch(/^data:image\/png/);

    await show({ answer: sent() });
    canvas().parentElement?.style.setProperty('width', '252px');
    await expect.poll(() => canvas().width).toBe(250 * devicePixelRatio);
    // The click put the ink in the middle, and it has to move with the size: still at 0.5, and
    // nothing at 0.8.
    await expect.poll(() => [isInked(0.5), isInked(0.8)]).toEqual([true, false]);

    await page.getByRole('button', { name: 'Reset' }).click();
    await settle();
    expect([sent().content, isInked(0.5)]).toEqual([null, false]);
  });
});
