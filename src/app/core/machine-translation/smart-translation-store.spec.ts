/*
 * Changes one store and reads the result back through a second, because the constructor loads what
 * an earlier store wrote. A write waits for a microtask, so a test that reads back awaits once in
 * between. The storage is emptied before each test, since all stores share one key.
 */
import { LocalStore } from '../storage/local-store';
import { SmartTranslationStore } from './smart-translation-store';

describe('SmartTranslationStore', () => {
  beforeEach(() => localStorage.clear());

  function addTranslation(store: SmartTranslationStore, text: string, locale: string): void {
    const { hash } = store.byContent(text).original;
    const reply = { hash, content: `${locale} ${text}`, locale, source_language: 'de' };
    store.addTranslation(reply);
  }

  it('keeps one translation for each language, also after a restart', async () => {
    const store = new SmartTranslationStore();
    for (const locale of ['en', 'fr', 'en']) {
      addTranslation(store, 'Hallo', locale);
    }
    // The first change queued the write ahead of this await, so it has run by the next line and
    // holds all three replies.
    await Promise.resolve();

    const { original, translations } = new SmartTranslationStore().byContent('Hallo');
    expect(original.content).toBe('Hallo');
    // The second "en" removes the first and is appended, so it stands behind "fr".
    expect(translations.map(({ content }) => content)).toEqual(['fr Hallo', 'en Hallo']);
  });

  it.each([{ version: '2' }, {}])('discards what another version %o stored', (stored) => {
    LocalStore.set('smart_translate', { ...stored, abc: {} });

    expect(new SmartTranslationStore().byHash('abc')).toBeUndefined();
    expect(LocalStore.get('smart_translate')).toBeNull();
  });

  it('drops the oldest texts before the storage of the whole app is full', async () => {
    const store = new SmartTranslationStore();
    const texts = ['a', 'b', 'c'].map((letter) => letter.repeat(400_000));
    const hashes = texts.map((text) => store.byContent(text).original.hash);
    await Promise.resolve();

    const kept = new SmartTranslationStore();
    // Counted from the newest, the sizes add up to 400,000, 800,000 and 1,200,000; the last passes
    // the limit of 1,000,000, so "a" goes.
    expect(hashes.map((hash) => !!kept.byHash(hash))).toEqual([false, true, true]);
  });
});
