import { InjectionToken, signal, Signal, Type } from '@angular/core';

/** Components that the header draws over every page, such as the profile of a colleague. */
export const HEADER_LAYERS = new InjectionToken<readonly Type<unknown>[]>('HEADER_LAYERS', {
  factory: () => [],
});

/** How many notifications are new, for the button that opens a page's menu. */
export const NOTIFICATION_COUNT = new InjectionToken<Signal<number>>('NOTIFICATION_COUNT', {
  factory: () => signal(0),
});
