import { computed, DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

import { fileFromDataUrl } from '@attachments/media/data-url';
import { AuthService } from '@core/account/auth.service';
import { DeviceShareService } from '@core/bridge/files/device-share.service';
import { SharedItem } from '@core/bridge/native-bridge';

/** Stands for the chat of a share that was cancelled. */
const NO_CHAT = -1;

interface WaitingItem {
  readonly item: SharedItem;
  /** Null until the user has chosen a chat for it. */
  readonly chatId: number | null;
}

/** Keeps the pictures and texts that other apps share until the user has chosen a chat for them. */
@Service()
export class ChatShareService {
  private readonly _authService = inject(AuthService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _deviceShareService = inject(DeviceShareService);
  private readonly _router = inject(Router);

  private readonly _items = signal<readonly WaitingItem[]>([]);
  /** The chat that was chosen for the last share, and gets what of it loads later. */
  private readonly _chatId = signal<number | null>(null);
  /** Something waits for its chat to be chosen. */
  readonly isWaiting = computed(() => this._items().some(({ chatId }) => chatId === null));

  /** From now on, what is shared leads to the list of chats. */
  init(): void {
    this._deviceShareService.shared$
      .pipe(
        filter((items) => items.some(({ text, type }) => text || type?.startsWith('image/'))),
        takeUntilDestroyed(this._destroyRef),
      )
      // Not only once a picture has loaded: the user may have begun to write by then.
      .subscribe(() => {
        this._chatId.set(null);
        void this._router.navigateByUrl('/chat');
      });
    this._deviceShareService.shareItem$
      .pipe(
        filter((item) => this._chatId() !== NO_CHAT && (!!item.text || isPicture(item))),
        takeUntilDestroyed(this._destroyRef),
      )
      .subscribe((item) =>
        this._items.update((items) => [...items, { item, chatId: this._chatId() }]),
      );
    const isChat = (url: string) => url.startsWith('/chat');
    const chatsLeft$ = this._router.events.pipe(
      filter((event) => event instanceof NavigationStart),
      filter(({ url }) => isChat(this._router.url) && !isChat(url)),
    );
    chatsLeft$.pipe(takeUntilDestroyed(this._destroyRef)).subscribe(() => this._drop(null));
    this._authService.logout$
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this.clear());
  }

  /** The user has opened a chat. The first one after a share is the one for it. */
  choose(chatId: number): void {
    this._chatId.update((chosen) => chosen ?? chatId);
    this._items.update((items) =>
      items.map((entry) => ({ ...entry, chatId: entry.chatId ?? chatId })),
    );
  }

  isFor(chatId: number): boolean {
    return this._items().some((entry) => entry.chatId === chatId);
  }

  /** Hands over what waits for a chat, once. */
  take(chatId: number): { readonly texts: readonly string[]; readonly pictures: readonly File[] } {
    const items = this._items().flatMap((entry) => (entry.chatId === chatId ? entry.item : []));
    this._drop(chatId);
    return {
      // Each picture of a share may bring the same caption.
      texts: [...new Set(items.flatMap(({ text }) => text || []))],
      pictures: items.filter(isPicture).map(toFile),
    };
  }

  /** No chat gets what was shared, nor what of it loads later. */
  clear(): void {
    this._chatId.set(NO_CHAT);
    this._items.set([]);
  }

  private _drop(chatId: number | null): void {
    this._items.update((items) => items.filter((entry) => entry.chatId !== chatId));
  }
}

function isPicture({ base64 }: SharedItem): boolean {
  return !!base64?.startsWith('data:image/');
}

function toFile({ base64 = '', type = '' }: SharedItem, index: number): File {
  return fileFromDataUrl(base64, `image-${index + 1}.${type.split(/[/+]/)[1]}`);
}
