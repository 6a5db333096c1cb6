/*
 * Renders the display components with their real templates and checks texts, taps and fallbacks.
 * Each test goes through `show`, which starts the core with a mocked download, sets the inputs and
 * waits until the view is stable. What a tap did is then read from the mock's calls, the router's
 * address or the component's output.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { samplePicture } from '@testing/sample-pictures';
import { AttachmentImagesComponent } from './attachment-images.component';
import { AttachmentListComponent } from './attachment-list/attachment-list.component';
import { ImageComponent } from './image.component';

/**
 * Every text and address differs, so that an expectation also proves which field was read: `name`
 * or `title`, `path` or `url`.
 */
const ITEM = {
  id: 4,
  name: 'Name',
  title: 'Title',
  path: 'https://a.example/path',
  url: 'https://a.example/url',
  size_bytes: 1536,
  extension: 'docx',
};

describe('showing attachments', () => {
  const download = vi.fn();

  async function show<T>(component: Type<T>, inputs: object) {
    // The mock is shared by all tests here; without this, downloads of an earlier case would count
    // in the next one.
    download.mockClear();
    startCore({}, [{ provide: FileTransferService, useValue: { download } }]);
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(component);
    // Inputs are set before the first wait, so the first rendering already sees them.
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    return { fixture, element: fixture.nativeElement as HTMLElement };
  }

  it.each([
    { link: { type: 'fileattachment' }, text: 'Name (DOCX 2 KB)', file: ITEM.path },
    { link: { type: 'file' }, text: 'Title', file: ITEM.url },
    { link: { type: 'file', item: { ...ITEM, url: 'javascript:alert(1)' } }, text: 'Title' },
    { link: { type: 'folder' }, text: 'Title', page: '/documents/4' },
    { link: { type: 'formattachment' }, text: 'Title', page: '/forms/menu/4' },
    { link: { type: 'timeslotattachment' }, text: 'Name', page: '/timeline/detail/4' },
    { link: { type: 'folder' }, text: 'Title', navigate: false },
    { link: { type: 'folder', item: null }, text: 'Oops, this attachment no longer exists' },
    {
      link: { type: 'file', has_perm: false },
      text: "Oops, you don't have permission for this attachment",
    },
    {
      link: { type: 'folder', has_perm: false, item: null },
      text: "Oops, you don't have permission for this attachment",
    },
  ])(
    'shows $link.type as "$text", and opens $page$file',
    async ({ link, text, file, page = '/', navigate = true }) => {
      // The case is spread last and so overrides the defaults, also with `item: null` or
      // `has_perm: false`.
      const attachments = [{ has_perm: true, item: ITEM, ...link }];
      const { fixture, element } = await show(AttachmentListComponent, { attachments, navigate });

      element.querySelector<HTMLElement>('.row')?.click();
      await fixture.whenStable();

      expect(element.innerText.trim()).toBe(text);
      // The argument lists of all calls are flattened, so a second download or a further argument
      // fails the test too. Cases without `file` demand that nothing was downloaded.
      expect(download.mock.calls.flat()).toEqual(file ? [file] : []);
      // Cases without `page` expect the start address, which proves that the tap did not navigate.
      expect(TestBed.inject(Router).url).toBe(page);
    },
  );

  it('reports the position of a tapped picture, also behind one that is gone', async () => {
    const images = [1, 2, 3, 4, 5, 6].map((id) => ({
      id,
      item: id === 1 ? null : { path: samplePicture(id) },
    }));
    const { fixture, element } = await show(AttachmentImagesComponent, { images });
    const positions: number[] = [];
    // An output doesn't replay what it emitted, so the subscription must stand before the first
    // click.
    fixture.componentInstance.indexChange.subscribe((index) => positions.push(index));

    // Clicked from last to first, so the expected positions run downwards.
    [...element.querySelectorAll('button')].reverse().forEach((picture) => picture.click());

    expect(positions).toEqual([3, 2, 1, 1]);
    expect(element.textContent).toContain('+ 2');
  });

  // The two addresses take different paths: "/" is too short to be tried at all, while the broken
  // data URL is loaded, fails and sets `hasFailed`. Eager loading keeps the browser from putting
  // off that attempt.
  it.each(['/', 'data:image/png,broken'])('shows the placeholder for "%s"', async (src) => {
    const placeholder = samplePicture(1);
    const { element } = await show(ImageComponent, { src, placeholder, loading: 'eager' });

    // The error event may come after the view is stable, hence the polling.
    await expect.poll(() => element.querySelector('img')?.src).toBe(placeholder);
  });
});
