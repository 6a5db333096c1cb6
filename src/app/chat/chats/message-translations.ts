import { BehaviorSubject, Observable, Subscription } from 'rxjs';

import { MessageTranslationItem } from '../chat.model';

interface Translation {
  readonly item$: BehaviorSubject<MessageTranslationItem | null>;
  /** The language that is shown or on its way. */
  language?: string;
  request?: Subscription;
}

/** The translation that each message is shown in, the same for all of its bubbles. */
export class MessageTranslations {
  private readonly _byMessage = new Map<number, Translation>();

  of$(messageId: number): Observable<MessageTranslationItem | null> {
    return this._of(messageId).item$;
  }

  /** Sends the request unless that language is there or on its way already. */
  load(
    message_id: number,
    language: string,
    request$: Observable<MessageTranslationItem['translation']>,
    failed: () => void,
  ): void {
    const held = this._of(message_id);
    if (held.language === language) {
      return;
    }
    held.request?.unsubscribe();
    held.language = language;
    held.request = request$.subscribe({
      next: (translation) => held.item$.next({ message_id, language, translation }),
      error: () => {
        held.language = held.item$.value?.language;
        failed();
      },
    });
  }

  forget(messageId: number): void {
    const held = this._of(messageId);
    held.request?.unsubscribe();
    held.language = undefined;
    held.item$.next(null);
  }

  clear(): void {
    this._byMessage.forEach((_, messageId) => this.forget(messageId));
    this._byMessage.clear();
  }

  private _of(messageId: number): Translation {
    const held = this._byMessage.get(messageId) ?? {
      item$: new BehaviorSubject<MessageTranslationItem | null>(null),
    };
    this._byMessage.set(messageId, held);
    return held;
  }
}
