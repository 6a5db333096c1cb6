/*
 * Renders the options of one message under different conditions and compares the labels of the
 * enabled entries, in order. Each case names only what departs from the default, which is a text
 * by somebody else, not on Android and not translated. Language, platform and translation
 * languages are set up before the component is created.
 */
import { TestBed } from '@angular/core/testing';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslateService } from '@core/i18n/translate.service';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { BRUNO, messageOf } from '@testing/chat-records';
import { startCore } from '@testing/core-testing';
import '../../chat.texts';
import { ChatMessageOptionsComponent } from './chat-message-options.component';

/**
 * Stands for a translation already on display, for which the entry to translate gives way to the
 * one for the original content.
 */
const GERMAN = { message_id: 1, language: 'de', translation: { message: 'Text' } };

describe('ChatMessageOptionsComponent', () => {
  // The entries are those after the two that every case expects first. Copying is missing on
  // Android and without a text, and translating also needs a text. The writer's name is offered
  // neither for own messages nor for somebody who is deleted.
  it.each([
    {
      what: 'an own text',
      isOwn: true,
      entries: ['Translate (DE)', 'copy', 'Delete', 'Information'],
    },
    { what: 'a text on Android', isAndroid: true, entries: ['Translate (DE)', 'Bruno Favre'] },
    { what: 'pictures alone', given: { message: '' }, entries: ['Bruno Favre'] },
    {
      what: 'somebody who has left',
      given: { message: '', owner_info: { ...BRUNO, is_deleted: true } },
      entries: [],
    },
    {
      what: 'a translated text',
      translation: GERMAN,
      entries: ['Original content', 'copy', 'Bruno Favre'],
    },
  ])(
    'offers what fits $what',
    async ({ given, isOwn = false, isAndroid = false, translation = null, entries }) => {
      startCore();
      TestBed.inject(TranslateService).use('en');
      // The platform is a getter on the service, so the getter is replaced rather than a value
      // assigned.
      vi.spyOn(TestBed.inject(DeviceService), 'isAndroid', 'get').mockReturnValue(isAndroid);
      // Supplies the language behind the label 'Translate (DE)'.
      TestBed.inject(DynamicTranslationService).translationLanguageExtensions$.next([
        { language: 'de', title: 'Deutsch' },
      ]);
      const fixture = TestBed.createComponent(ChatMessageOptionsComponent);
      fixture.componentRef.setInput('msg', messageOf(1, given));
      fixture.componentRef.setInput('isOwn', isOwn);
      fixture.componentRef.setInput('messageTranslation', translation);
      await fixture.whenStable();

      // Disabled options are left out of the comparison, so a case fails if an entry is there but
      // cannot be pressed.
      const offered = [
        ...(fixture.nativeElement as HTMLElement).querySelectorAll('.option:enabled'),
      ];
      expect(offered.map(({ textContent }) => textContent.trim())).toEqual([
        'Answer',
        'Forward',
        ...entries,
      ]);
    },
  );
});
