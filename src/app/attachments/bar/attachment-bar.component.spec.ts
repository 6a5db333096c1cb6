/*
 * Tests the attachment bar in a real browser, with real image decoding: which entries it offers,
 * how chosen photos become previews, and what a drop does. Each test calls `show`, which creates
 * the bar and gathers what it emits in `deliveries`; the test then chooses or drops files and
 * checks that list.
 */
import { TestBed } from '@angular/core/testing';

import { TranslateService } from '@core/i18n/translate.service';
import { SettingsService } from '@core/settings/settings.service';
import { HeaderService } from '@shell/frame/header/header.service';
import { startCore } from '@testing/core-testing';
import { chooseFiles, examine, heldUpright, samplePhoto, transferOf } from '@testing/sample-files';
import { AttachedFiles, AttachmentBarItem } from '../attachment.model';
import { AttachmentItemService } from '../attachment-item.service';
import { AttachmentBarComponent } from './attachment-bar.component';

const POLL: AttachmentBarItem = {
  title: '',
  icon: 'poll.svg',
  type: 'poll',
  id: 'poll',
  multiple: true,
};
/**
 * For polls that wait on real decoding and PNG encoding, which can outlast the default timeout.
 */
const PATIENCE = { timeout: 20_000 };

describe('AttachmentBarComponent', () => {
  async function show(inputs: object = {}, videoSetting = '1') {
    startCore();
    TestBed.inject(TranslateService).use('en');
    // Has to come before the bar is created, since the bar reads this setting once, while it is
    // constructed.
    vi.spyOn(TestBed.inject(SettingsService), 'getContentByKey').mockReturnValue(videoSetting);
    const fixture = TestBed.createComponent(AttachmentBarComponent);
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    const deliveries: AttachedFiles[] = [];
    fixture.componentInstance.attached.subscribe((event) =>
      deliveries.push(event as AttachedFiles),
    );
    await fixture.whenStable();
    return { fixture, bar: fixture.nativeElement as HTMLElement, deliveries };
  }

  it.each([
    { inputs: {}, video: '1', titles: ['Photos', 'Files', 'Video', 'Poll'] },
    { inputs: {}, video: '0', titles: ['Photos', 'Files', 'Poll'] },
    { inputs: { includeIds: ['photo'] }, video: '1', titles: ['Photos'] },
    { inputs: { excludeIds: ['poll', 'file'] }, video: '1', titles: ['Photos', 'Video'] },
    { inputs: { items: [{ ...POLL, id: 'own', title: 'Own' }] }, video: '1', titles: ['Own'] },
  ])(
    'offers $titles when a feature registers late, and twice',
    async ({ inputs, video, titles }) => {
      const { fixture, bar } = await show(inputs, video);
      // Registered after the first rendering, so the list has to follow the service's later
      // values.
      TestBed.inject(AttachmentItemService).addItem(POLL);
      // A copy, so comparing objects would not find the duplicate; the titles still expect a
      // single Poll.
      TestBed.inject(AttachmentItemService).addItem({ ...POLL });
      await fixture.whenStable();

      expect([...bar.querySelectorAll('button')].map((entry) => entry.textContent.trim())).toEqual(
        titles,
      );
    },
  );

  it('pairs photos with upright previews, and tells which one it left out', async () => {
    const { deliveries } = await show();
    const told = vi.fn();
    TestBed.inject(HeaderService).dialog$.subscribe((dialog) => void told(dialog?.text));
    const wide = await samplePhoto('wide.jpg');
    const tall = heldUpright(await samplePhoto('tall.jpg'));

    // The unreadable file stands in the middle, so a preview paired by position instead of by file
    // would show up as a shift.
    const chooser = chooseFiles('photo', [wide, new File(['no'], '<b>.jpg'), tall]);

    await expect.poll(() => deliveries.length, PATIENCE).toBe(1);
    const [{ event, base64 }] = deliveries as [AttachedFiles];
    // The chooser is emptied by a timer of its own, 250 ms after the choice, which may fire before
    // or after the delivery.
    await expect.poll(() => chooser.value).toBe('');
    expect(event.target.files.map(({ name }) => name)).toEqual(['wide.jpg', 'tall.jpg']);
    // The width is fixed at 385. Half of that is 192.5, cut to 192; twice is 770. The colours tell
    // which way up each preview was drawn.
    expect(await Promise.all(base64.map(examine))).toEqual([
      { width: 385, height: 192, top: 'blue', bottom: 'red' },
      { width: 385, height: 770, top: 'red', bottom: 'blue' },
    ]);
    expect(told).toHaveBeenCalledExactlyOnceWith('This photo could not be opened: &lt;b&gt;.jpg');
  });

  it('keeps drawing while it makes previews of ten large photos, and holds on to none', async () => {
    const { deliveries } = await show();
    const photo = await samplePhoto('large.jpg', 4000, 3000);
    // Spied on only now, so that addresses made for the sample photo don't count.
    const made = vi.spyOn(URL, 'createObjectURL');
    const revoked = vi.spyOn(URL, 'revokeObjectURL');

    // The bar keys its previews by File object, so each of the ten needs its own.
    chooseFiles(
      'photo',
      Array.from({ length: 10 }, (_, index) => new File([photo], `${index}.jpg`)),
    );
    let frames = 0;
    // Counts the frames the page gets until the photos arrive. Work that blocked the thread would
    // leave only a few; ten means one per photo on average.
    for (; !deliveries.length; frames++) {
      await new Promise(requestAnimationFrame);
    }

    expect(deliveries[0]?.base64).toHaveLength(10);
    expect(frames).toBeGreaterThanOrEqual(10);
    // Compares the order as well: each address is given back before the next photo is measured.
    expect(revoked.mock.calls.flat()).toEqual(
      made.mock.results.map(({ value }) => value as string),
    );
  }, 60_000);

  it.each([
    { dropEnabled: true, names: ['a.jpg'], ids: ['file'] },
    { dropEnabled: true, names: [], ids: [] },
    { dropEnabled: false, names: ['a.jpg'], ids: [] },
  ])(
    'keeps a drop of $names from the browser (drops: $dropEnabled)',
    async ({ dropEnabled, names, ids }) => {
      const { bar, deliveries } = await show({ dropEnabled });
      const dataTransfer = transferOf(
        names.map((name) => new File(['x'], name, { type: 'image/jpeg' })),
      );
      // Without `cancelable`, `defaultPrevented` would stay false whatever the bar does.
      const drop = new DragEvent('drop', { dataTransfer, cancelable: true });

      bar.dispatchEvent(drop);

      expect(drop.defaultPrevented).toBe(true);
      // A dropped JPEG comes under the file entry, not as a photo, so no preview delays it and it
      // is there right after the event.
      expect(deliveries.map(({ item }) => item.id)).toEqual(ids);
    },
  );
});
