/*
 * Runs the pipe in a small page with the real translation services and local storage; only the
 * server, login, account and settings are replaced. A request stays open until answer$ emits,
 * which lets a test see the page first while it waits and then with its translations. The usual
 * path is openPage, then expectShown with 'busy' for the waiting state, then expectShown with
 * 'ready', which releases the answers.
 */
import { Component, inject, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { BehaviorSubject, map, Subject, take } from 'rxjs';

import { AuthService } from '../account/auth.service';
import { ProfileService } from '../account/profile.service';
import { TranslateService } from '../i18n/translate.service';
import { ApiService } from '../server/api.service';
import { SettingsService } from '../settings/settings.service';
import { DynamicTranslationService } from './dynamic-translation.service';
import { SmartTranslatePipe } from './smart-translate.pipe';
import { SmartTranslationRequest } from './smart-translation-queue';

/**
 * The paragraphs come in the order in which shown returns them: the state, the text in the
 * automatic language, and the text in a fixed 'fr' that doesn't follow that language.
 */
@Component({
  imports: [SmartTranslatePipe],
  template: `
    <p>{{ isRunning() ? 'busy' : 'ready' }}</p>
    <p>{{ text() | smartTranslate }}</p>
    <p>{{ text() | smartTranslate: 'fr' }}</p>
  `,
})
class EventComponent {
  private readonly _translateService = inject(TranslateService);

  readonly text = signal('Sommerfest');

  protected isRunning(): boolean {
    return this._translateService.isTranslationRunning();
  }
}

describe('SmartTranslatePipe', () => {
  let dynamicTranslationService: DynamicTranslationService;
  let fixture: ComponentFixture<EventComponent>;
  let isOffline: boolean;
  let sent: string[];
  /** Lets the server answer what it was asked. */
  const answer$ = new Subject<void>();

  beforeEach(() => {
    localStorage.clear();
    isOffline = false;
    sent = [];
  });

  afterEach(() => vi.restoreAllMocks());

  /** A small server: it marks each text with the language. */
  function post$(_path: string, requests: readonly SmartTranslationRequest[]) {
    // Noted when the request is made, so that requests which later fail count too.
    sent.push(...requests.map(({ original, locale }) => `${locale} ${original.content}`));
    const replies = requests.map(({ original, locale }) => ({
      hash: original.hash,
      content: `[${locale}] ${original.content}`,
    }));
    // take(1) ends each request with its first answer. isOffline is read only then, and the thrown
    // error reaches the queue as a failed request.
    return answer$.pipe(
      take(1),
      map(() => {
        if (isOffline) {
          throw new Error('offline');
        }
        return replies;
      }),
    );
  }

  // Leaves local storage alone, so a second call within a test acts like a reload of the page.
  function openPage(language: string | null = 'en', isActive = true): void {
    const content = new Map([
      ['TRANSLATION_AUTOMATIC_ENABLED', isActive ? '1' : '0'],
      ['TRANSLATION_LANGUAGE_EXTENSIONS', '[{ "language": "en", "title": "English" }]'],
    ]);
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { post$ } },
        { provide: AuthService, useValue: { logout$: new Subject() } },
        { provide: ProfileService, useValue: { account$: new BehaviorSubject(null) } },
        {
          provide: SettingsService,
          useValue: {
            settings$: new BehaviorSubject([]),
            getContentByKey: (key: string) => content.get(key),
          },
        },
      ],
    });
    dynamicTranslationService = TestBed.inject(DynamicTranslationService);
    // Set before the component exists, so the pipe starts with this language. The null account
    // doesn't overwrite it.
    dynamicTranslationService.automatedTranslationLanguage = language;
    fixture = TestBed.createComponent(EventComponent);
  }

  function shown(): (string | null)[] {
    const paragraphs = (fixture.nativeElement as HTMLElement).querySelectorAll('p');
    return Array.from(paragraphs, ({ textContent }) => textContent);
  }

  async function expectShown(...texts: string[]): Promise<void> {
    // Tries again until the texts fit, because the queue gathers for up to 250 ms before it sends.
    // An answer$ emission before that reaches nobody, so each try emits anew.
    await vi.waitFor(() => {
      if (texts[0] === 'ready') {
        answer$.next();
      }
      expect(shown()).toEqual(texts);
    });
  }

  it('shows the text, then each place its own language, and asks for neither after a reload', async () => {
    openPage();
    await expectShown('busy', 'Sommerfest', 'Sommerfest');
    await expectShown('ready', '[en] Sommerfest', '[fr] Sommerfest');
    expect(sent).toEqual(['en Sommerfest', 'fr Sommerfest']);

    openPage();
    await fixture.whenStable();
    expect(shown()).toEqual(['ready', '[en] Sommerfest', '[fr] Sommerfest']);
    expect(sent).toHaveLength(2);
  });

  it('follows the text and the language, and never shows the translation of another', async () => {
    openPage();
    await expectShown('ready', '[en] Sommerfest', '[fr] Sommerfest');

    fixture.componentInstance.text.set('Sitzung');
    await expectShown('busy', 'Sitzung', 'Sitzung');
    await expectShown('ready', '[en] Sitzung', '[fr] Sitzung');

    dynamicTranslationService.automatedTranslationLanguage = 'it';
    // The English translation no longer matches what is wanted, so the text itself shows until the
    // Italian one arrives. The French place keeps its own.
    await expectShown('busy', 'Sitzung', '[fr] Sitzung');
    await expectShown('ready', '[it] Sitzung', '[fr] Sitzung');

    dynamicTranslationService.automatedTranslationLanguage = null;
    // Without a language, preferredLanguage falls back to 'original'. The fixed 'fr' goes on, as
    // automatic translation is still active.
    await expectShown('ready', 'Sitzung', '[fr] Sitzung');
  });

  it('shows the text itself after a failure, and asks no more for it', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    isOffline = true;
    openPage();
    await expectShown('busy', 'Sommerfest', 'Sommerfest');
    await expectShown('ready', 'Sommerfest', 'Sommerfest');

    // The redraw calls transform again with the same text and language, which distinctUntilChanged
    // drops. Otherwise a new request would be running here.
    fixture.changeDetectorRef.markForCheck();
    await fixture.whenStable();
    expect(TestBed.inject(TranslateService).isTranslationRunning()).toBe(false);

    isOffline = false;
    // A failed request only completes for the pipe, so its stream lives on and takes the next
    // text.
    fixture.componentInstance.text.set('Sitzung');
    await expectShown('ready', '[en] Sitzung', '[fr] Sitzung');
  });

  it('translates nothing while automatic translation is off', async () => {
    openPage('en', false);
    // A language that is set while inactive doesn't get past the filter of _manualLanguage, so
    // even the fixed 'fr' shows the plain text.
    dynamicTranslationService.automatedTranslationLanguage = 'it';

    await expectShown('ready', 'Sommerfest', 'Sommerfest');
    expect(TestBed.inject(TranslateService).isTranslationRunning()).toBe(false);
  });

  it('keeps translating on a page that was opened before it was switched off', async () => {
    openPage();
    // The pipe already holds 'en' in _manualLanguage from when the page was created, and that
    // alone is enough for transform.
    dynamicTranslationService.isAutomatedTranslationActive = false;

    await expectShown('ready', '[en] Sommerfest', '[fr] Sommerfest');
  });
});
