import { NgZone } from '@angular/core';
import { fromEvent, map, Observable, Observer, ReplaySubject, switchMap, take } from 'rxjs';

import { nativeBridge } from './native-bridge';

const ready$ = new ReplaySubject<void>(1);

/** Whether the phone's native side can be called. */
export const PlatformReady = {
  /** Delivers once, also to those who come after the event. */
  deviceready: ready$.asObservable(),

  /** "android" on Android; null without a native side. */
  get platformId(): string | null {
    return nativeBridge().platformId ?? null;
  },
};

// Listens from the moment the code is loaded, so that the event can't be missed.
fromEvent(document, 'deviceready')
  .pipe(
    take(1),
    map(() => undefined),
  )
  .subscribe(ready$);

/** Makes streams of what native callbacks deliver. */
export const ZoneObservable = {
  /** The producer is called for each subscriber; its values arrive where the views follow them. */
  create<T>(zone: NgZone, producer: (observer: Observer<T>) => void): Observable<T> {
    return new Observable<T>((subscriber) => {
      producer({
        next: (value) => zone.run(() => subscriber.next(value)),
        error: (error: unknown) => zone.run(() => subscriber.error(error)),
        complete: () => zone.run(() => subscriber.complete()),
      });
    });
  },
};

/** Calls the producer, which calls a native plug-in, once the device is ready. */
export function whenReady$<T>(
  zone: NgZone,
  producer: (observer: Observer<T>) => void,
): Observable<T> {
  return PlatformReady.deviceready.pipe(switchMap(() => ZoneObservable.create(zone, producer)));
}

/** Ends a stream with its one value. */
export function deliver<T>(observer: Observer<T>, value: T): void {
  observer.next(value);
  observer.complete();
}
