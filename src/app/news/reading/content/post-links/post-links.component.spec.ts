/*
 * Covers the text that describes a file and the rows that `PostLinksComponent` renders for what is
 * attached to a post. One post carries every kind of attachment, so a single rendering shows the
 * order of the rows, their texts and their targets.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { TranslateService } from '@core/i18n/translate.service';
import { describeFile } from '@shell/widgets/text/describe-file';
import { newsPost } from '@testing/news-server';
import { PostDocument } from '../../../news.model';
import { PostLinksComponent } from './post-links.component';

const ALLOWED = { has_permission: true, is_existing: true };

/**
 * The changes are spread last and replace whole properties: a different `item` has to bring its
 * own id and name.
 */
function document(type: 'file' | 'folder', changes: object = {}): PostDocument {
  return {
    type,
    item: { id: 4, name: 'Rules', file: 'https://files.example/a' },
    ...ALLOWED,
    ...changes,
  };
}

describe('PostLinksComponent', () => {
  // 1,048,576 bytes are exactly 1024 KB and stay in that unit; one byte more switches to MB with
  // two decimals. 1,600 bytes are 1.56 KB, rounded to 2, and an empty extension leaves no space in
  // front.
  it.each([
    { extension: 'pdf', size_bytes: 1_048_576, text: 'PDF 1024 KB' },
    { extension: 'pdf', size_bytes: 1_048_577, text: 'PDF 1.00 MB' },
    { extension: '', size_bytes: 1_600, text: '2 KB' },
  ])('describes a file as $text', ({ text, ...file }) => {
    expect(describeFile(file)).toBe(text);
  });

  it('opens what can be opened, and says of the rest why not', async () => {
    // The links need a router to get their `href`, but no routes, since none is followed.
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(PostLinksComponent);
    const post = newsPost(7, {
      documents: [
        document('file'),
        document('file', { item: { id: 5, name: 'Trap', file: 'javascript:alert(1)' } }),
        document('folder'),
        document('folder', { has_permission: false }),
        document('file', { is_existing: false }),
      ],
      forms: [{ id: 1, title: 'Ferienantrag' }],
      timeslots: [{ id: 2, item: { name: 'Sommerfest' } }],
      polls: [{ id: 3, title: 'Wohin geht der nächste Ausflug?' }],
    });
    fixture.componentRef.setInput('post', post);
    fixture.componentRef.setInput('translation', { forms: [{ id: 1, title: 'Holidays' }] });
    await fixture.whenStable();

    const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('.row')];
    // A row that can't be opened stays visible without `href`: a script address keeps its name,
    // while a missing permission or file replaces the name with a message. The form shows its
    // translated title, the event its own. The poll's title of 31 characters is cut after 25.
    expect(rows.map((row) => [row.textContent.trim(), row.getAttribute('href')])).toEqual([
      ['Rules', 'https://files.example/a'],
      ['Trap', null],
      ['Rules', '/documents/4'],
      ["Oops, you don't have permission for this folder", null],
      ["Oops, the document doesn't seem to exist anymore", null],
      ['Holidays', '/forms/menu/1'],
      ['Sommerfest', '/timeline/detail/2'],
      ['Wohin geht der nächste Au...', '/polls/detail/3'],
    ]);
  });
});
