/*
 * Checks the three ways a download can go: saved and opened by the phone, followed as a link by
 * the browser, or dropped. In the tests that wait for the result it is true, whichever way was
 * taken. `save` and `open` play the plug-ins, and `takeClick` catches links at the document so
 * that the test page isn't left. The last test lets a real download happen and watches it through
 * the browser's debugging protocol.
 */
import type {} from '@vitest/browser-playwright';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { cdp } from 'vitest/browser';

import { useNativeSide } from '@testing/native-side';
import { FileTransferService } from './file-transfer.service';

const FILE = 'https://example.com/files/plan.pdf';

describe('FileTransferService', () => {
  const save = vi.fn<(url: string, path: string) => Promise<void>>();
  const open = vi.fn<(path: string, mimeType: string | null) => Promise<void>>();
  /** Takes the links that the browser would follow to other pages. */
  const follow = vi.fn<(address: string, target: string, download: string | null) => void>();
  const takeClick = (event: Event) => {
    const link = event.target as HTMLAnchorElement;
    event.preventDefault();
    // `getAttribute` gives null for a link without the attribute, where the property `download`
    // would give an empty string.
    follow(link.href, link.target, link.getAttribute('download'));
  };

  // A reset also removes the rejections that a test has set, so both plug-ins succeed again.
  beforeEach(() => {
    save.mockReset().mockResolvedValue();
    open.mockReset().mockResolvedValue();
    follow.mockReset();
    document.addEventListener('click', takeClick);
  });
  afterEach(() => document.removeEventListener('click', takeClick));

  // Offers both folders on either platform, so a wrong choice shows in the saved path.
  function usePhone(platformId: string): void {
    useNativeSide({
      platformId,
      filePaths: { externalRootDirectory: '/sdcard/', applicationStorageDirectory: '/app/' },
      fileTransfer: { download: save },
      fileOpener: { open },
    });
  }

  function download(...parameters: Parameters<FileTransferService['download']>): Promise<boolean> {
    return firstValueFrom(TestBed.inject(FileTransferService).download(...parameters));
  }

  // The name comes from the address's path, so the slash in the query doesn't matter.
  // `M%C3%A4rz%20100%25%20%233.png` is decoded, while the lone "%" of `100%.gif` can't be and
  // stays. `..%2F..%2Fa.doc` is cut to its last segment after the decoding. A given name wins
  // unless nothing is left of it, as with `..`. `REPORT.PDF` has no type because the ending's case
  // counts.
  it.each([
    { url: `${FILE}?token=a/b#page`, saved: 'plan.pdf', type: 'application/pdf' },
    { url: 'https://example.com/REPORT.PDF', saved: 'REPORT.PDF', type: null },
    { url: 'https://example.com/pdf', saved: 'pdf', type: null },
    {
      url: 'https://example.com/M%C3%A4rz%20100%25%20%233.png',
      saved: 'März 100% #3.png',
      type: 'image/png',
    },
    { url: 'https://example.com/100%.gif', saved: '100%.gif', type: 'image/gif' },
    { url: 'https://example.com/..%2F..%2Fa.doc', saved: 'a.doc', type: 'application/msword' },
    { url: FILE, name: '../..\\a/da\u0000ta.xls', saved: 'data.xls', type: 'application/msexcel' },
    { url: FILE, name: '..', saved: 'plan.pdf', type: 'application/pdf' },
    { url: FILE, name: 'notes', mimeType: 'text/plain', saved: 'notes', type: 'text/plain' },
  ])('saves $url with the name $name as "$saved"', async ({ url, name, mimeType, saved, type }) => {
    usePhone('android');

    expect(await download(url, name, mimeType)).toBe(true);

    expect(save).toHaveBeenCalledExactlyOnceWith(url, `/sdcard/Download/${saved}`);
    expect(open).toHaveBeenCalledExactlyOnceWith(`/sdcard/Download/${saved}`, type);
    expect(follow).not.toHaveBeenCalled();
  });

  it("saves into the app's documents on other phones, also when nobody waits for it", () => {
    usePhone('ios');

    // Neither subscribed nor awaited: the call itself must start the saving, before it returns.
    TestBed.inject(FileTransferService).download(FILE);

    expect(save).toHaveBeenCalledWith(FILE, '/app/Documents/plan.pdf');
  });

  // Both failures end alike, with a link to the original address, even though at the second step
  // the file has already been saved.
  it.each([
    { step: 'saving', failing: save },
    { step: 'opening', failing: open },
  ])('leaves the file to the browser when the phone fails at $step', async ({ failing }) => {
    usePhone('android');
    failing.mockRejectedValue(new Error('no room'));

    expect(await download(FILE)).toBe(true);

    expect(follow).toHaveBeenCalledExactlyOnceWith(FILE, '_blank', null);
  });

  // The first path ends in a slash, so its last segment is empty. The second has a usable segment,
  // `alert(1)`, so it must be turned down for its scheme.
  it.each([
    { reason: 'has no name', url: 'https://example.com/files/' },
    { reason: 'may not be opened', url: 'javascript:alert(1)' },
  ])('does nothing with an address that $reason', async ({ url }) => {
    usePhone('android');

    expect(await download(url)).toBe(true);

    expect(save).not.toHaveBeenCalled();
    expect(follow).not.toHaveBeenCalled();
  });

  it('opens a file in a new page of the browser', async () => {
    useNativeSide();

    expect(await download(FILE)).toBe(true);

    expect(follow).toHaveBeenCalledExactlyOnceWith(FILE, '_blank', null);
  });

  it('lets the browser save what the app has made, under its name', async () => {
    useNativeSide();
    // The click has to reach the browser this time, or no download would begin.
    document.removeEventListener('click', takeClick);
    const session = cdp();
    // Listens before the download is started, so the event can't be missed.
    const started = new Promise<{ suggestedFilename: string; url: string }>((resolve) =>
      session.on('Page.downloadWillBegin', resolve),
    );
    await session.send('Page.enable');

    await download('data:text/calendar,BEGIN%3AVCALENDAR', 'Sommerfest.ics');

    const { suggestedFilename, url } = await started;
    expect(suggestedFilename).toBe('Sommerfest.ics');
    // Reading the address back decodes it: `%3A` has become a colon.
    expect(await (await fetch(url)).text()).toBe('BEGIN:VCALENDAR');
  });
});
