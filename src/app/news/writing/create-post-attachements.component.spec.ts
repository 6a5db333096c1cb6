/*
 * Drives the attachments of the post editor in a browser: ordering and cropping photos, replacing
 * a video, and picking or removing documents, forms and timeslots. Each test starts the core and a
 * host component with `show`, adds something through a file choice or the item service, and clicks
 * buttons by their English names. The results are read from the group signals, or from
 * `imageChanges`, which tells what would be saved.
 */
import { Component, input, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { AttachmentBarItem, AttachmentGroup } from '@attachments/attachment.model';
import { AttachmentItemService } from '@attachments/attachment-item.service';
import { imageChanges } from '@attachments/manager/attachment-changes';
import { TranslateService } from '@core/i18n/translate.service';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { OverlayComponent } from '@shell/frame/overlay/overlay.component';
import { startCore } from '@testing/core-testing';
import { newsPost } from '@testing/news-server';
import { chooseFiles, examine, heldUpright, samplePhoto } from '@testing/sample-files';
import { samplePicture } from '@testing/sample-pictures';
import { NewsPost } from '../news.model';
import { CreatePostAttachementsComponent } from './create-post-attachements.component';

/**
 * Hosts the attachments together with the header and the overlay, and gives the tests access to
 * the groups through a view child.
 */
@Component({
  imports: [CreatePostAttachementsComponent, HeaderComponent, OverlayComponent],
  template:
    '<zen-base-header /><zen-base-create-post-attachements [post]="post()" /><zen-base-overlay />',
})
class EditorComponent {
  readonly post = input<NewsPost>();
  readonly groups = viewChild.required(CreatePostAttachementsComponent);
}

/**
 * A locator looks its button up anew with each use, so it also finds one that appears later.
 */
const button = (name: string) => page.getByRole('button', { name });
/**
 * Entries with a file are named by it, others, such as documents and forms, by their own `name`.
 */
const names = ({ attachements }: AttachmentGroup) =>
  attachements.map(({ file, name }) => file?.name ?? name);

describe('the attachments of an editor', () => {
  // Without `post` the input stays undefined, as for a new post. With it, the given fields are
  // laid over a sample post with the id 7.
  async function show(post?: object) {
    const server = startCore();
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(EditorComponent);
    fixture.componentRef.setInput('post', post && newsPost(7, post));
    await fixture.whenStable();
    return { server, groups: fixture.componentInstance.groups() };
  }

  // Reports picked objects straight through the service, so that no picker has to be opened.
  function select(id: AttachmentBarItem['type'], objects: object[]) {
    const item = { title: id, icon: '', type: id, id, multiple: true };
    TestBed.inject(AttachmentItemService).itemObjectsSelected({ event: null, item, objects });
  }

  it('orders photos, and sends the pixels that were cropped from an upright one', async () => {
    const { groups } = await show();
    chooseFiles('photo', [
      await samplePhoto('a.jpg'),
      heldUpright(await samplePhoto('b.jpg', 1600, 800)),
    ]);
    // Brings b.jpg to the front: from here on, Photo 1 is the upright picture. The first photo has
    // nothing before it, so its own button is missing.
    await button('Move before: Photo 2').click();
    expect(button('Move before: Photo 1').query()).toBeNull();

    await button('Crop: Photo 1').click();
    await expect.element(button('Apply')).toBeEnabled();
    // From the middle, where red meets blue, down as far as it goes.
    await userEvent.dragAndDrop(
      document.querySelector('.cropper-face') as Element,
      button('Apply'),
    );
    // A turn of the screen leaves the picture in the middle, and the chosen part as it is.
    const { innerWidth, innerHeight } = window;
    // Registered before the turn, so that the next tests get the old viewport back even if this
    // one fails.
    onTestFinished(() => page.viewport(innerWidth, innerHeight));
    await page.viewport(innerHeight, innerWidth);
    const middle = (selector: string) => {
      const { left, width } = (document.querySelector(selector) as Element).getBoundingClientRect();
      return left + width / 2;
    };
    // Polled, because the picture may be laid out again some time after the resize. Zero digits
    // allow a difference of less than half a pixel.
    await expect.poll(() => middle('.cropper-canvas') - middle('.crop-area')).toBeCloseTo(0, 0);
    await button('Apply').click();

    // The added files come in the order of the group, so the moved b.jpg is first.
    const [cropped, whole] = imageChanges(groups.attachedImages()).added;
    expect([cropped?.file.name, whole?.file.name]).toEqual(['b.jpg', 'a.jpg']);
    const { width, height, ...colors } = await examine(cropped?.file as File);
    // Blue at both ends shows that the crop lies wholly in the lower half. Had the picture's
    // orientation been ignored, other pixels would have been cut out.
    expect(colors).toEqual({ top: 'blue', bottom: 'blue' });
    expect(width / height).toBeCloseTo(16 / 9, 1);
    expect(width).toBeGreaterThan(600);
    const crop = groups.attachedImages().attachements[0]?.cropData;
    expect((crop?.left ?? 0) + (crop?.width ?? 0)).toBeLessThanOrEqual(100.5);
    // The parts are percentages: top and height together reach 100, the lower edge. Missing crop
    // data would add up to 0, which passes the check before this one but fails here.
    expect((crop?.top ?? 0) + (crop?.height ?? 0)).toBeCloseTo(100, 0);
    await expect.element(button('Apply')).not.toBeInTheDocument();
  });

  it('fetches a kept picture to crop it, with another try after a failure', async () => {
    const { groups, server } = await show({ images: [{ id: 5, url: '/old.jpg' }] });
    // `expectOne` throws until the request has been made, hence the waiting. It also takes the
    // request off the open ones, so the second call finds just the new try.
    const request = () =>
      vi.waitFor(
        () => server.expectOne((asked) => asked.urlWithParams.includes('image_id=5&context=post')),
        10_000,
      );
    await button('Crop: Photo 1').click();
    (await request()).flush({}, { status: 500, statusText: 'broken' });
    await button('Refresh').click();
    (await request()).flush({ image: samplePicture(20) });
    await button('Apply').click();

    // A cropped picture goes out as a new file, named after the old address, and the kept picture
    // with the id 5 is removed in its favour.
    const { cropped, removedIds } = imageChanges(groups.attachedImages(), [{ id: 5 }]);
    expect([cropped[0]?.file.name, removedIds]).toEqual(['old.jpg', [5]]);
  });

  it('leaves the picture as it was, and gives its address back, when the crop is left', async () => {
    const { groups } = await show();
    chooseFiles('photo', [await samplePhoto('a.jpg')]);
    await expect.element(button('Crop: Photo 1')).toBeVisible();
    // The spy starts once the photo is in the list, so that only addresses given back from here on
    // are counted.
    const revoked = vi.spyOn(URL, 'revokeObjectURL');
    await button('Crop: Photo 1').click();
    await expect.element(button('Apply')).toBeVisible();

    await userEvent.keyboard('{Escape}');

    await expect.poll(() => revoked.mock.calls.length).toBe(1);
    expect(groups.attachedImages().attachements[0]?.cropData).toBeNull();
  });

  // The group holds one video. A second one brings up a question, and the answer decides which of
  // the two stays.
  it.each([
    { answer: 'Replace video', kept: 'second.mp4' },
    { answer: 'Cancel', kept: 'first.mp4' },
  ])('keeps $kept after "$answer"', async ({ answer, kept }) => {
    const { groups } = await show();
    chooseFiles('video', [new File([], 'first.mp4')]);
    chooseFiles('video', [new File([], 'second.mp4')]);

    await button(answer).click();

    expect(names(groups.attachedVideos())).toEqual([kept]);
  });

  // The folder and the file share the id 1 and are both kept, so the type counts too. Picking them
  // twice adds them once, and the form 1, which came with the post, isn't doubled either.
  it('adds what was picked once, each to its group', async () => {
    const { groups } = await show({ forms: [{ id: 1, title: 'Holidays' }] });
    const documents = [
      { type: 'folder', item: { id: 1 }, name: 'Templates' },
      { type: 'file', item: { id: 1 }, name: 'Rules' },
    ];

    select('documents', documents);
    select('documents', documents);
    select('forms', [
      { id: 1, title: 'Holidays' },
      { id: 2, title: 'Expenses' },
    ]);
    select('timeslot', [{ id: 1, name: 'Party' }]);

    expect(names(groups.attachedDocuments())).toEqual(['Rules', 'Templates']);
    expect(names(groups.attachedForms())).toEqual(['Holidays', 'Expenses']);
    expect(names(groups.attachedTimeslots())).toEqual(['Party']);
  });

  // Both entries have no item and therefore no name of their own. The label of the remove button
  // tells them apart: one is gone, the other is forbidden.
  it('names documents that are gone or forbidden, and lets them be removed', async () => {
    const { groups } = await show({
      documents: [
        { type: 'file', item: null, is_existing: false, has_permission: true },
        { type: 'folder', item: null, is_existing: true, has_permission: false },
      ],
    });
    select('documents', [{ type: 'file', item: { id: 1 }, name: 'Rules' }]);

    await button("Remove: Oops, the document doesn't seem to exist anymore").click();
    await button("Remove: Oops, you don't have permission for this folder").click();

    expect(names(groups.attachedDocuments())).toEqual(['Rules']);
  });
});
