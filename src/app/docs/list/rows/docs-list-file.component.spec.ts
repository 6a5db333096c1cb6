/*
 * Renders the row of a single file and looks at its size, its shortened name and what taps on it
 * do. The helper show() replaces the screen width and the download service, creates the row and
 * returns the Subject that stands for a running download, so a test decides itself when the
 * download ends.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { useServer } from '@testing/core-testing';
import '../../docs.texts';
import { ScreenWidthService } from '../screen-width.service';
import { DocsListFileComponent } from './docs-list-file.component';

const FILE = { id: 4, name: 'Plan.pdf', file: 'https://files.example/plan', folder: 1 };

async function show(file: object, { isNarrow = true, attachmentMode = false } = {}) {
  const done$ = new Subject<boolean>();
  const download = vi.fn(() => done$);
  useServer({});
  // Overrides have to be in place before createComponent(), which already injects these services.
  TestBed.overrideProvider(ScreenWidthService, { useValue: { isNarrow: signal(isNarrow) } });
  TestBed.overrideProvider(FileTransferService, { useValue: { download } });
  const fixture = TestBed.createComponent(DocsListFileComponent);
  fixture.componentRef.setInput('file', { ...FILE, ...file });
  fixture.componentRef.setInput('attachmentMode', attachmentMode);
  await fixture.whenStable();
  const find = (selector: string) =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);
  return { fixture, find, download, done$ };
}

describe('DocsListFileComponent', () => {
  // Without this, the bridge of one case would still be there in the next.
  afterEach(() => vi.unstubAllGlobals());

  // Half a KB rounds up, hence 511 and 512. MB begin above 1048576 bytes, not at that number.
  it.each([
    [null, '(0 KB)'],
    [511, '(0 KB)'],
    [512, '(1 KB)'],
    [1048576, '(1024 KB)'],
    [1048577, '(1.00 MB)'],
  ])('writes %s bytes as %s', async (size_bytes, text) => {
    expect((await show({ size_bytes })).find('.size')?.textContent).toBe(text);
  });

  // The limit on a narrow screen is 23 letters for a file and 20 in a picker, and the dots come on
  // top of it. A wide screen has no limit.
  it.each([
    { length: 23, isNarrow: true, attachmentMode: false, shown: 'x'.repeat(23) },
    { length: 24, isNarrow: true, attachmentMode: false, shown: `${'x'.repeat(23)}...` },
    { length: 21, isNarrow: true, attachmentMode: true, shown: `${'x'.repeat(20)}...` },
    { length: 90, isNarrow: false, attachmentMode: true, shown: 'x'.repeat(90) },
  ])('shows $length letters as $shown', async ({ length, shown, ...options }) => {
    expect((await show({ name: 'x'.repeat(length) }, options)).find('.name')?.textContent).toBe(
      shown,
    );
  });

  it.each([
    { where: 'a browser', bridge: {}, attachmentMode: false, downloads: 2 },
    { where: 'a phone', bridge: { fileTransfer: {} }, attachmentMode: false, downloads: 1 },
    { where: 'a picker', bridge: {}, attachmentMode: true, downloads: 0 },
  ])(
    'downloads $downloads times for two taps in $where',
    async ({ bridge, attachmentMode, downloads }) => {
      const { fixture, find, download, done$ } = await show({}, { attachmentMode });
      // Stubbed before the taps, because download() asks for the bridge at the moment of a tap.
      // With fileTransfer it notes the file's id, and the second tap is ignored until the Subject
      // emits.
      vi.stubGlobal('nativeBridge', bridge);

      find('.content')?.click();
      find('.content')?.click();
      await fixture.whenStable();

      expect(download).toHaveBeenCalledTimes(downloads);
      expect(!!find('.veil')).toBe('fileTransfer' in bridge);
      done$.next(true);
      await expect.poll(() => find('.veil')).toBeNull();
    },
  );
});
