import { LocalStore } from '../storage/local-store';
import { sha1 } from './sha1';

const KEY = 'smart_translate';
const VERSION = '1';
// Characters of all texts together. The web view keeps about five million for the whole app, and a
// full storage would lose what others store, such as the login.
const SIZE_LIMIT = 1_000_000;

export interface TranslatedText {
  readonly content: string;
  readonly hash: string;
  readonly type: 'text';
}

/** A translation as the server gives it; what else it tells is kept, too. */
export interface SmartTranslationReply {
  /** That of the text that was translated. */
  readonly hash: string;
  readonly content: string;
  readonly locale: string;
  readonly source_language: string;
  /** When it was stored, in milliseconds since the epoch. */
  readonly last_updated?: number;
}

/** A text with its translations, one for each language. */
export interface SmartTranslationPair {
  readonly original: TranslatedText;
  readonly translations: readonly SmartTranslationReply[];
}

interface StoredTranslations {
  readonly version?: string;
  readonly [hash: string]: unknown;
}

/** Keeps the machine translations on the device. */
export class SmartTranslationStore {
  /** By hash; those that changed last stand last. */
  private readonly _pairs = new Map<string, SmartTranslationPair>();

  private _isWriting = false;

  constructor() {
    const { version, ...pairs } = LocalStore.get<StoredTranslations>(KEY) ?? {};
    if (version === VERSION) {
      this._pairs = new Map(Object.entries(pairs) as [string, SmartTranslationPair][]);
    } else {
      LocalStore.clear(KEY);
    }
  }

  /** The text's pair, made and stored when there is none yet. */
  byContent(content: string, type = 'text' as const): SmartTranslationPair {
    const hash = sha1(content);
    const known = this.byHash(hash);
    if (known) {
      return known;
    }
    const pair = { original: { content, hash, type }, translations: [] };
    this.savePair(pair);
    return pair;
  }

  byHash(hash: string): SmartTranslationPair | undefined {
    return this._pairs.get(hash);
  }

  savePair(pair: SmartTranslationPair): void {
    const { hash } = pair.original;
    this._pairs.delete(hash);
    this._pairs.set(hash, pair);
    this._write();
  }

  /** Takes the place of an older translation into the same language. */
  addTranslation(reply: SmartTranslationReply): void {
    const pair = this.byHash(reply.hash);
    // A text that was forgotten since it was asked for stays forgotten.
    if (pair) {
      const others = pair.translations.filter(({ locale }) => locale !== reply.locale);
      const translations = [...others, { ...reply, last_updated: Date.now() }];
      this.savePair({ ...pair, translations });
    }
  }

  /** Forgets everything, as the storage does at a logout. */
  clear(): void {
    this._pairs.clear();
  }

  /** Writes once for all changes of a turn, because a page brings many at a time. */
  private _write(): void {
    if (this._isWriting) {
      return;
    }
    this._isWriting = true;
    queueMicrotask(() => {
      this._isWriting = false;
      if (this._pairs.size) {
        this._dropOldest();
        LocalStore.set(KEY, { version: VERSION, ...Object.fromEntries(this._pairs) });
      }
    });
  }

  private _dropOldest(): void {
    let size = 0;
    for (const [hash, { original, translations }] of [...this._pairs].reverse()) {
      size += [original, ...translations].reduce((sum, { content }) => sum + content.length, 0);
      if (size > SIZE_LIMIT) {
        this._pairs.delete(hash);
      }
    }
  }
}
