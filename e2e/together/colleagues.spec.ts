/*
 * Runs one browser page against a demo server whose objects the tests also hold in their hands.
 * The order is the point: the page loads its state, then the test changes the demo's data
 * directly, as a colleague's save would, and then a click sends a request that is refused or meets
 * a mishap. The page therefore acts on knowledge that is out of date. Afterwards the alert is
 * read, and then what the page still shows or what the demo holds after a second try. The tests in
 * the loop run once for each kind of failure.
 */
import type { Page } from '@playwright/test';

import { DAY } from '../../demo/frame/time.ts';
import { review } from '../../demo/forms/fill.ts';
import type { Item, Template } from '../../demo/forms/template.ts';
import { itemsOf, type Information } from '../../demo/polls/poll.ts';
import { pollsOf } from '../../demo/polls/state.ts';
import type { DemoServer } from '../../demo/server.ts';
import { groupOf } from '../chat/steps.ts';
import { chooseFiles, picture } from '../files.ts';
import { addContent, openNewTemplate, savePanel } from '../forms/editor.ts';
import { openFill, requestIn, templateOf } from '../forms/steps.ts';
import { chooseInMenu, pollOf } from '../polls/steps.ts';
import { answer, button, expect, feedOf, openInEnglish, personOf, test } from '../road.ts';
import { timeslotsNamed } from '../timeline/steps.ts';

// Somebody's request fails while a colleague does something very like it. What the colleague did is
// never taken for one's own.

const DRAFT = 'Ideen für den Pausenraum';
const SHIFT = 'Keys of the shift';

/**
 * Builds a field but adds it to no page; the caller pushes it at the moment when the colleague is
 * meant to have saved. The id comes from the installation, and the content is what the tests later
 * recognise the field by.
 */
function informationFor(demo: DemoServer, content: string): Item {
  const id = demo.installation().nextId();
  const content_values = { content, images: [], attachments: [] };
  return { id, label: '', is_required: false, content_type: 'forminfo', content_values };
}

/**
 * Returns the demo's live template and not a snapshot. What a test pushes into it is there for the
 * server's next answer, and what the page saves can be read from the same object.
 */
async function editTemplate(page: Page, demo: DemoServer): Promise<Template> {
  const template = await openNewTemplate(page, demo);
  await button(page, 'Page 1').click();
  return template;
}

test('a rejection stays to be sent when a colleague has approved the form', async ({
  page,
  demo,
}) => {
  const fill = requestIn(demo, 'review');
  await openFill(page, demo, 'anna', fill, 2);
  await button(page, 'Complete review').click();
  await page.getByText('No, reject').click();
  await page.getByLabel('Reason (optional)').fill('Too late');
  const person = personOf(demo, 'bruno');
  const created_at = new Date().toISOString();
  // Calls the demo's own function for a review, without a request from the page. The open dialog
  // still offers the choice between yes and no, although the step has been decided in the
  // meantime.
  review(fill, { person, response_state: 'approved', explanation_message: '', created_at });

  await button(page, 'Lock').click();

  await expect(page.getByRole('alert')).toContainText('something went wrong');
  // The typed reason has to survive the refusal, or one would have to write it again to send the
  // rejection.
  await expect(page.getByLabel('Reason (optional)')).toHaveValue('Too late');
});

test('a group from which one was removed is not told as deleted', async ({ page, demo }) => {
  const group = groupOf(demo, 'Werkstatt & Laden');
  await openInEnglish(page, demo, 'anna', `/chat/chat/${group.id}/settings`);
  await button(page, 'Delete group').click();
  // Only the membership of anna ends here, and the group lives on. When her request to delete it
  // then fails, a group that is out of her reach must not count as proof that her deletion went
  // through.
  group.members = group.members.filter(({ username }) => username !== 'anna');

  await answer(page, 'Yes');

  // The alert is awaited first because toBeHidden also passes while no message has appeared yet.
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(page.getByText('You have deleted the group.')).toBeHidden();
});

// A 503 is a plain refusal, while a 504 comes from a gateway that got no answer, so the work may
// have been done all the same. The alert has to word the two differently, and each test below
// checks the alert for its case.
for (const { how, status, told } of [
  { how: 'is refused', status: 503, told: 'something went wrong' },
  { how: 'stays without an answer', status: 504, told: 'It may have been saved' },
]) {
  test.describe(`when one's own request ${how}`, () => {
    test("a colleague's page of a template is not opened as one's own", async ({ page, demo }) => {
      const template = await editTemplate(page, demo);
      // The colleague's page holds one item, which tells it from the empty page that the button
      // adds.
      template.pages.push({ id: 9001, items: [informationFor(demo, SHIFT)] });
      demo.addMishap({ path: '/pages/', method: 'POST', status });

      await button(page, 'Add page').click();

      await expect(page.getByRole('alert')).toContainText(told);
      // The app must stay on Page 1. Jumping to the newest page would open the colleague's.
      await expect(button(page, 'Page 1')).toHaveAttribute('aria-current', 'page');
      await button(page, 'Add page').click();
      // The first page has 0 items, the colleague's has 1, and the second try has added one with
      // 0. A fourth entry would mean that the failed try had left a page as well. It is polled
      // because the click does not wait for the server.
      await expect.poll(() => template.pages.map(({ items }) => items.length)).toEqual([0, 1, 0]);
    });

    test("a second try overwrites no colleague's field", async ({ page, demo }) => {
      const { pages } = await editTemplate(page, demo);
      // This array is kept for the whole test: the colleague's field is pushed into it and the
      // result is read from it, so the demo has to go on using the same one.
      const { items } = pages[0]!;
      await addContent(page, 'Information');
      await page.getByLabel('Content', { exact: true }).fill('Bring them back.');
      // Pushed after the panel has been filled, so the page knows nothing of this field when it
      // saves.
      items.push(informationFor(demo, SHIFT));
      demo.addMishap({ path: 'content_create', status });

      await button(page, 'Save').click();

      await expect(page.getByRole('alert')).toContainText(told);
      await savePanel(page);
      // This comparison does not retry, so the save has to be done when savePanel returns. The
      // colleague's field comes first as it was stored first. Had the second try taken it for
      // one's own, a single field with the new text would be left.
      expect(items.map(({ content_values }) => content_values.content)).toEqual([
        SHIFT,
        'Bring them back.',
      ]);
    });

    test("a colleague's review step doesn't close the panel of one's own", async ({
      page,
      demo,
    }) => {
      const template = await editTemplate(page, demo);
      await button(page, 'Process').click();
      await button(page, 'Click here to add a review group.').click();
      await page.getByRole('radio', { name: 'Single contact' }).click();
      // A group of another template lends its shape. The copy gets its own id and its own empty
      // list of members, so the group it was taken from is not changed.
      const [group] = templateOf(demo, 'Ferienantrag').reviewGroups;
      template.reviewGroups.push({ ...group!, id: 9001, members: [] });
      demo.addMishap({ path: 'process_groups', status });

      await button(page, 'Save').click();

      await expect(page.getByRole('alert')).toContainText(told);
      await savePanel(page);
      // One entry is the colleague's, so the other has to come from the panel. A panel that took
      // the colleague's group for its own would leave one, and a failed try that was stored after
      // all would make three.
      expect(template.reviewGroups).toHaveLength(2);
    });

    test("a colleague's photo in an information doesn't stand for one's own", async ({
      page,
      demo,
    }) => {
      const poll = pollOf(demo, DRAFT);
      const information = {
        type: 'information',
        id: 9001,
        title: 'Worum es geht',
        content: 'Um Ideen.',
        video: null,
        images: [],
        attachments: [],
      } satisfies Information;
      const [first] = poll.pages;
      // Put in place before the page opens, so the editor starts from an information without
      // photos.
      first!.items = [information];
      await openInEnglish(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
      await button(page, 'Edit').click();
      await page.locator('input[accept^="image"]').setInputFiles(await picture(page, 'one.png'));
      await expect(page.getByRole('img', { name: 'Photo 1' })).toBeVisible();
      const theirs = { id: 9002, name: 'theirs.png', url: '/media/logo.svg' };
      // The item is replaced by a copy with the colleague's photo, while the open dialog still
      // works from the empty list that it has loaded.
      first!.items = [{ ...information, images: [theirs] }];
      demo.addMishap({ path: 'update_information', status });

      await button(page, 'Save').click();

      await expect(page.getByRole('alert')).toContainText(told);
      await button(page, 'Save').click();
      await expect(page.getByRole('dialog')).toHaveCount(0);
      // Read anew through the poll, because the constant above still names the first object, whose
      // list of images is empty.
      const images = itemsOf(poll).flatMap((item) =>
        item.type === 'information' ? item.images : [],
      );
      // Both photos have to be there, each once. Taking the colleague's for one's own would leave
      // only theirs.png, and uploading twice would show one.png again.
      expect(images.map(({ name }) => name)).toEqual(['theirs.png', 'one.png']);
    });

    test("a colleague's copy of a poll is not opened as one's own", async ({ page, demo }) => {
      const poll = pollOf(demo, DRAFT);
      const address = `/polls/edit_pages/${poll.id}`;
      await openInEnglish(page, demo, 'anna', address);
      await chooseInMenu(page, 'Duplicate poll');
      await page.getByLabel('Title').fill('Zweite Runde');
      const state = pollsOf(demo.installation());
      // The copy bears the very title that was typed, so the title can't tell the app whose copy
      // it is.
      state.add(personOf(demo, 'anna'), { ...poll.settings, title: 'Zweite Runde' }, [[]]);
      demo.addMishap({ path: 'dublicate', status });

      await button(page, 'Duplicate').click();

      await expect(page.getByRole('alert')).toContainText(told);
      // The address after the hash must still end with the id of the first poll. Opening the
      // colleague's copy would change it.
      await expect(page).toHaveURL(new RegExp(`#${address}$`));
      await expect(page.getByLabel('Title')).toHaveValue('Zweite Runde');
    });

    test('a poll that a colleague has scheduled for next month is not told as published', async ({
      page,
      demo,
    }) => {
      const poll = pollOf(demo, DRAFT);
      await openInEnglish(page, demo, 'anna', `/polls/edit_pages/${poll.id}`);
      await chooseInMenu(page, 'Publish poll');
      // The date is set but lies 30 days ahead. An app that only asked whether there is a date
      // would take the poll for published.
      const publishing_date = new Date(Date.now() + 30 * DAY).toISOString();
      poll.publication = { ...poll.publication, publishing_date };
      demo.addMishap({ path: '/publish', status });

      await answer(page, 'Publish anyway');

      await expect(page.getByRole('alert')).toContainText(told);
    });

    test("the second save of an event leaves a colleague's photo", async ({ page, demo }) => {
      const event = timeslotsNamed(demo, 'Sommerfest am See')[0]!.event!;
      await openInEnglish(page, demo, 'anna', '/timeline/detail/1');
      await button(page, 'Edit').click();
      await page.getByLabel('Title*').fill('Sommerfest am Fluss');
      const theirs = { id: 9001, path: '/media/logo.svg' };
      // The colleague's photo is added after the editor has opened, so the form's own list of
      // photos does not have it. Sending that list as the whole truth would delete the photo.
      event.content = { ...event.content, images: [...event.content.images, theirs] };
      demo.addMishap({ path: '/timelines/events/', method: 'PUT', status });
      const save = page.locator('zen-timeline-event-create .foot button');

      await save.click();

      // This editor may word its failure in its own way, so either text will do here instead of
      // the one from the table.
      await expect(page.getByRole('alert')).toContainText(/Unknown error|may have been saved/);
      await save.click();
      await expect(page.getByText('Your event "Sommerfest am Fluss" was updated')).toBeVisible();
      expect(event.content.images).toContainEqual(theirs);
    });

    test('a photo is replaced by the next save when a colleague has saved the post', async ({
      page,
      demo,
    }) => {
      // A post of anna's own with exactly one photo, so that Photo 1 can mean just one picture and
      // she may edit it.
      const post = feedOf(demo, 'anna').find(
        ({ content, owner }) => content.images.length === 1 && owner?.username === 'anna',
      )!;
      await openInEnglish(page, demo, 'anna', `/news/detail/${post.id}`);
      await button(page, 'Edit').click();
      await button(page, 'Remove: Photo 1').click();
      await chooseFiles(button(page, 'Photos'), await picture(page, 'mine.png'));
      // The colleague's save changes no value. What differs is the time of the change, which must
      // not lead the app to take its own failed save for done.
      post.content = { ...post.content };
      post.updated_at = new Date().toISOString();
      demo.addMishap({ path: '/news/posts/', method: 'PUT', status });

      await button(page, 'Save changes').click();

      await expect(page.getByRole('alert')).toContainText(told);
      // Read between the two saves, as the id of the old photo is gone from the post once the
      // second one succeeds.
      const [old] = post.content.images;
      await button(page, 'Save changes').click();
      await expect(page.getByRole('status')).toContainText('The adjustments have been saved.');
      // One entry whose id is not the old one proves both halves: the old photo has been removed
      // and the new one stored once.
      expect(post.content.images).toEqual([expect.not.objectContaining({ id: old!.id })]);
    });
  });
}
