/*
 * Delivers events synchronously from `trigger` to the listeners of `on` through one rxjs Subject,
 * and hands out the request API. Each event gets a random tracking id, which stands in `tasks` and
 * in the tracker while the listeners run. Listeners pick their events by the key of the
 * specification and not by its name, so two specifications with the same name stay apart.
 */
import { filter, Observable, Subject, Subscription } from 'rxjs';

import { createService } from '../create-service';
import { tracker } from '../state/tracker';
import { randomUuid } from '../uuid';
import { Api } from './api';
import { SpecificationPrototype } from './specification';

export interface ManagerEvent {
  readonly specification: SpecificationPrototype;
  readonly data?: unknown;
}

export interface TrackedEvent extends ManagerEvent {
  readonly tracking_id: string;
}

/** The bus on which parts of the app tell each other what happened. */
export class Management extends createService('Manager') {
  /** The tracking ids of the events that are being delivered. */
  declare tasks: Set<string>;
  declare events: Subject<TrackedEvent>;
  declare follower: Observable<TrackedEvent>;
  declare api: Api;

  override init(): void {
    this.tasks = new Set();
    this.events = new Subject();
    // The same stream without `next`, so what `on` returns cannot be used to send events.
    this.follower = this.events.asObservable();
    this.api = new Api();
  }

  get API(): Api {
    return this.api;
  }

  /** Every listener has been called when this returns. */
  trigger(event: ManagerEvent): void;
  trigger(specification: SpecificationPrototype, data?: unknown): void;
  trigger(target: ManagerEvent | SpecificationPrototype, data?: unknown): void {
    const event = 'specification' in target ? target : { specification: target, data };
    // Read once, because the name can still change while the registry object is being filled, and
    // `start` and `finish` must get the same one.
    const subject = event.specification.name;
    const tracking_id = randomUuid();
    this.tasks.add(tracking_id);
    tracker.start(subject, tracking_id);
    this.events.next({ ...event, tracking_id });
    this.tasks.delete(tracking_id);
    tracker.finish(subject, tracking_id);
  }

  /** With a handler, it is called for each event until it calls `done`. */
  on(specification: SpecificationPrototype): Observable<TrackedEvent>;
  on(
    specification: SpecificationPrototype,
    handler: (data: unknown, done: () => void) => void,
  ): Subscription;
  on(
    specification: SpecificationPrototype,
    handler?: (data: unknown, done: () => void) => void,
  ): Observable<TrackedEvent> | Subscription {
    const key = specification.getKey();
    const events$ = this.follower.pipe(filter((event) => event.specification.getKey() === key));
    if (!handler) {
      return events$;
    }
    // `done` may refer to `subscription` here because a Subject replays nothing on subscribing:
    // the handler first runs at a later trigger, when the constant is set.
    const subscription = events$.subscribe(({ data }) =>
      handler(data, () => subscription.unsubscribe()),
    );
    return subscription;
  }
}

export const Manager = new Management();
export { Manager as M };
