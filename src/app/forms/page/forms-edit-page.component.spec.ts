/*
 * Runs the edit page in a browser against a stubbed server and follows an answer from the
 * translated page back to the original. The active language lives in FormsService, not in the
 * page, so a new page takes up what was set before. The answer is typed under the translated
 * label, then the original is called back.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { answerOf } from '@form-fields/answers';
import { useServer } from '@testing/core-testing';
import { FormsService } from '../forms.service';
import { FormsEditPageComponent } from './forms-edit-page.component';

const ITEM = { id: 3, label: 'Grund', is_required: true, content_type: 'formtext' };

describe('FormsEditPageComponent', () => {
  it('goes on in the language of the page before, and keeps the answer in the original', async () => {
    // The id has to match that of ITEM, since the page looks up translations by item id.
    const post$ = vi.fn().mockReturnValue(of({ form: 1, items: [{ id: 3, label: 'Motif' }] }));
    useServer({ get$: () => EMPTY, post$ });
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(DynamicTranslationService).translationLanguageExtensions$.next([
      { language: 'fr', title: 'Français' },
    ]);
    const formsService = TestBed.inject(FormsService);
    // Set before the component is created, as an earlier page would have left it.
    formsService.activeTranslation = 'fr';
    const fixture = TestBed.createComponent(FormsEditPageComponent);
    const inputs = { form: { id: 1 }, page: { id: 2, items: [ITEM] }, disabled: false };
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));

    // The group is named after the label shown, so it is found as 'Motif' only once the
    // translation has arrived.
    await userEvent.type(page.getByRole('group', { name: 'Motif' }).getByRole('textbox'), 'Ski');
    await page.getByRole('button', { name: 'Original content' }).click();

    await expect.element(page.getByRole('heading')).toHaveTextContent('Grund');
    // The answer sits in the page model and not in the translation, so leaving the language
    // doesn't lose it.
    expect(fixture.componentInstance.page().items.map(answerOf)).toEqual([{ content: 'Ski' }]);
    expect(formsService.activeTranslation).toBeNull();
    // Once and no more: the way back to the original needs no request.
    expect(post$).toHaveBeenCalledExactlyOnceWith('/forms/1/pages/2/translate', {
      language: 'fr',
      ignore_preferred: false,
    });
  });
});
