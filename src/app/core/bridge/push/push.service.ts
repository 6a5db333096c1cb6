import { inject, NgZone, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, Observable, Observer, timer } from 'rxjs';

import { RoutePaths } from '../../route-paths';
import { nativeBridge, PushMessage, PushPlugin } from '../native-bridge';
import { deliver, whenReady$ } from '../platform-ready';

const REFRESH_PAGE = `/${RoutePaths.refresh}`;
const REFRESH_TIME = 50;

/** The kinds of objects that the server links to. */
export const ObjectType = {
  formfill: 'zentory_forms.formfill',
  post: 'zentory_news.post',
  chat: 'zentory_chat.chat',
  poll: 'zentory_poll.poll',
  timeslot: 'zentory_timeline.timeslot',
} as const;

/** Where the page of an object begins, by its kind. */
export const ObjectTypeRoutes: ReadonlyMap<string, string> = new Map([
  [ObjectType.formfill, '/forms/fills/'],
  [ObjectType.post, '/news/detail/'],
  [ObjectType.chat, '/chat/chat/'],
  [ObjectType.poll, '/polls/detail/'],
  [ObjectType.timeslot, '/timeline/detail/'],
]);

/**
 * Speaks with the phone's push messaging. The streams stay silent where the phone has none, and
 * where a call fails.
 */
@Service()
export class PushService {
  private readonly _router = inject(Router);
  private readonly _zone = inject(NgZone);

  /**
   * Opens the page that a tapped message is about. Once subscribed, it does so for every message,
   * but emits only the first one.
   */
  readonly messageBackground$ = this._call$<PushMessage>((plugin, observer) =>
    plugin.onBackgroundMessage((message) => {
      console.log('received background push-message', message);
      void this._open(message);
      deliver(observer, message);
    }),
  );

  /** The first message that comes while the app is used; nothing is done with it. */
  readonly messageForeground$ = this._call$<PushMessage>((plugin, observer) =>
    plugin.onMessage((message) => {
      console.log('received foreground push-message', message);
      deliver(observer, message);
    }),
  );

  /** Emits when the user allows notifications. */
  readonly grantPermission$ = this._ask$((plugin) =>
    plugin.requestPermission({ forceShow: false }),
  );

  /** The address under which push messages reach this device. */
  readonly token$ = this._ask$((plugin) => plugin.getToken());

  /** The new token, once the phone has renewed it. */
  readonly tokenRefresh$ = this._ask$((plugin) =>
    plugin.onTokenRefresh().then(() => plugin.getToken()),
  );

  /** Gives the token up, without waiting for the end. */
  readonly unregister$ = this._call$<void>((plugin, observer) => {
    plugin.deleteToken().catch(() => undefined);
    deliver(observer, undefined);
  });

  /** Hops over an empty page, so that a page that is already shown is built anew. */
  private async _open(message: PushMessage): Promise<void> {
    const route = routeOf(message);
    const before = this._router.url;
    const isBetweenPages = () => this._router.url === REFRESH_PAGE;
    // The user may choose to stay with what they are writing.
    if (!route || !(isBetweenPages() || (await this._navigate(REFRESH_PAGE)))) {
      return;
    }
    await firstValueFrom(timer(REFRESH_TIME));
    await this._navigate(route);
    // The page was refused, because its feature is off: the user goes back to where they were.
    if (isBetweenPages() && !this._router.currentNavigation()) {
      await this._navigate(before === REFRESH_PAGE ? '/' : before);
    }
  }

  private _navigate(route: string): Promise<boolean> {
    return this._router.navigateByUrl(route, { skipLocationChange: true });
  }

  private _ask$<T>(ask: (plugin: PushPlugin) => Promise<T>): Observable<T> {
    return this._call$((plugin, observer) => {
      ask(plugin).then(
        (answer) => deliver(observer, answer),
        () => undefined,
      );
    });
  }

  private _call$<T>(call: (plugin: PushPlugin, observer: Observer<T>) => void): Observable<T> {
    return whenReady$(this._zone, (observer) => {
      const plugin = nativeBridge().push;
      if (plugin) {
        call(plugin, observer);
      } else {
        console.log('push plugin is not available');
      }
    });
  }
}

function routeOf({ id, context, form_id }: PushMessage): string | null {
  const prefix = ObjectTypeRoutes.get(context ?? '');
  const ids = context === ObjectType.formfill ? [form_id, id] : [id];
  return prefix && ids.every(Boolean)
    ? prefix + ids.map((part) => encodeURIComponent(part ?? '')).join('/')
    : null;
}
