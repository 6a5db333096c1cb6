/*
 * Renders the bar for an editor with and without the right to delete, clicks its buttons one after
 * another and compares the outputs that fired. The receiver count is checked along the way.
 */
import { TestBed } from '@angular/core/testing';
import { page } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { newsPost } from '@testing/news-server';
import { DetailPostEditBarComponent } from './detail-post-edit-bar.component';

/**
 * The reach of 60 is what the last expectation looks for as "Receiver: 60".
 */
const POST = newsPost(7, { post_reach: 60, read_count: 12 });

describe('DetailPostEditBarComponent', () => {
  it.each([
    { canDelete: true, taps: ['info', 'delete', 'clone', 'edit'] },
    { canDelete: false, taps: ['info', 'clone', 'edit'] },
  ])('takes the taps that are allowed: $taps', async ({ canDelete, taps }) => {
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(DetailPostEditBarComponent);
    // A copy for each case leaves the shared post unchanged. Editing is allowed in both, so the
    // right to delete is the only difference.
    const post = { ...POST, permission_edit: true, permission_delete: canDelete };
    fixture.componentRef.setInput('post', post);

    const { infoClick, deleteClick, cloneClick, editClick } = fixture.componentInstance;
    // Collects names in the order of the taps, so the lists above have to follow the order of the
    // buttons on the page.
    const tapped: string[] = [];
    infoClick.subscribe(() => tapped.push('info'));
    deleteClick.subscribe(() => tapped.push('delete'));
    cloneClick.subscribe(() => tapped.push('clone'));
    editClick.subscribe(() => tapped.push('edit'));
    await fixture.whenStable();

    for (const button of page.getByRole('button').all()) {
      await button.click();
    }
    expect(tapped).toEqual(taps);

    await expect.element(page.getByText('Receiver: 60')).toBeVisible();
  });
});
