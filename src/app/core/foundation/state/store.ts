import {
  debounceTime,
  filter,
  first,
  map,
  merge,
  Observable,
  of,
  Subject,
  Subscription,
  switchMap,
} from 'rxjs';

import { LOG } from '../logger';

const ORIGIN = 'Store';

/** One assignment inside a store. */
export interface StoreChange {
  /** Where it happened, as a dotted path. */
  readonly value_path: string;
  /** The value before, or, for a plain value, the record that holds it as it was before. */
  readonly previousObject: unknown;
  readonly currentObject: unknown;
}

/** A change as a listener gets it. */
export interface ObservedChange extends StoreChange {
  /** The path that the listener asked for. */
  readonly observed_path: string;
  /** What stands at that path now. */
  readonly updated_value: unknown;
}

/** A record or list of a store, or the path to a value. */
export type StoreTarget = object | string | null | undefined;
type Getter<T extends object> = () => T | null | undefined;
type StoreClass<T extends Store> = new () => T;

interface Place {
  readonly path: string;
  readonly changes$: Subject<StoreChange>;
}

/** Where each watched record stands. Kept apart from the records, which hold only their data. */
const places = new WeakMap<object, Place>();

/** A base class whose instances tell of every assignment inside them, at any depth. */
export class Store {
  constructor() {
    return watch(this, { path: '', changes$: new Subject() });
  }

  get class_name(): string {
    return this.constructor.name;
  }

  get observable(): Observable<StoreChange> {
    return (places.get(this) as Place).changes$;
  }

  /** Called each time that somebody gets the store. */
  init(): void {
    // For the subclass.
  }

  /** The changes at the target or inside it, and those of what holds it: the last one of a turn. */
  onChangeObservable(target: StoreTarget, propertyKey?: string): Observable<ObservedChange> {
    const observed_path = pathOf(target, propertyKey);
    return this.observable.pipe(
      filter(
        ({ value_path }) =>
          isWithin(value_path, observed_path) || isWithin(observed_path, value_path),
      ),
      debounceTime(0),
      map((change) => ({ ...change, observed_path, updated_value: this._valueAt(observed_path) })),
    );
  }

  onChangeDetailed(
    { object, variable_path }: { readonly object: StoreTarget; readonly variable_path?: string },
    callback: (change: ObservedChange) => void,
  ): () => void {
    return stopper(this.onChangeObservable(object, variable_path).subscribe(callback));
  }

  /** Calls back with each new value until the returned function is called. */
  onChange(
    target: StoreTarget | Getter<object>,
    callback: (value: unknown) => void,
    propertyKey?: string,
  ): () => void {
    LOG.debug.log({ origin: ORIGIN, action: 'onChange' });
    return typeof target === 'function'
      ? this.onDefine(target as Getter<object>, callback, propertyKey)
      : stopper(this._values$(target, propertyKey).subscribe(callback));
  }

  /** Like `onChange`, for a record that may not be there yet; calls back with its value at once. */
  onDefine<T extends object>(
    getter: Getter<T>,
    callback: (value: unknown) => void,
    propertyKey?: string,
  ): () => void {
    const values$ = this.onDefineObservable(getter).pipe(
      switchMap((record) => {
        const value: unknown = propertyKey ? Reflect.get(record, propertyKey) : record;
        return merge(this._values$(record, propertyKey), of(value).pipe(filter(isPresent)));
      }),
    );
    return stopper(values$.subscribe(callback));
  }

  /** Delivers the record once, as soon as the getter gives it. */
  onDefineObservable<T extends object>(getter: Getter<T>): Observable<T> {
    const record = getter();
    if (isPresent(record)) {
      if (typeof record !== 'object') {
        throw new Error('Expected an object but got a primitive value.');
      }
      return of(record);
    }
    return this.observable.pipe(
      map(getter),
      first(isPresent),
      map((value) => {
        if (typeof value !== 'object') {
          throw new Error(
            `Expected an object but got a primitive value : ${JSON.stringify(value)}`,
          );
        }
        return value;
      }),
    );
  }

  private _values$(target: StoreTarget, propertyKey?: string): Observable<unknown> {
    return this.onChangeObservable(target, propertyKey).pipe(
      map(({ updated_value }) => updated_value),
    );
  }

  private _valueAt(path: string): unknown {
    return path
      .split('.')
      .filter(Boolean)
      .reduce<unknown>((value, key) => (value as Record<string, unknown> | null)?.[key], this);
  }
}

/** By class and not by its name, which a build shortens until two classes share it. */
export const globalStoreMap = new Map<StoreClass<Store>, Store>();

/** The one store of the class. */
export function getStore<T extends Store>(storeClass: StoreClass<T>): T {
  const store = (globalStoreMap.get(storeClass) as T | undefined) ?? new storeClass();
  globalStoreMap.set(storeClass, store);
  store.init();
  return store;
}

function watch<T extends object>(target: T, place: Place): T {
  const { path, changes$ } = place;
  const watched = new Proxy(target, {
    // Assignments and the fields of subclasses all end in this one trap.
    defineProperty(record, key, descriptor) {
      if (!('value' in descriptor)) {
        return Reflect.defineProperty(record, key, descriptor);
      }
      const value_path = [path, String(key)].filter(Boolean).join('.');
      const value = watchAll(descriptor.value, { path: value_path, changes$ });
      const before: unknown = Reflect.get(record, key);
      const recordBefore = copyOf(record);
      const isDefined = Reflect.defineProperty(record, key, { ...descriptor, value });
      const [previousObject, currentObject] = isRecord(value)
        ? [before, value]
        : [recordBefore, copyOf(record)];
      changes$.next({ value_path, previousObject, currentObject });
      return isDefined;
    },
  });
  places.set(watched, place);
  return watched;
}

/** Watches a copy of the value, so that nobody's own record tells of changes. */
function watchAll(value: unknown, place: Place): unknown {
  if (!isRecord(value)) {
    return value;
  }
  const copy = copyOf(value);
  for (const [key, inner] of Object.entries(value)) {
    Reflect.set(copy, key, watchAll(inner, { ...place, path: `${place.path}.${key}` }));
  }
  return watch(copy, place);
}

function copyOf(record: object): object {
  return Array.isArray(record) ? [...(record as unknown[])] : { ...record };
}

/** A plain record or a list; dates, maps and the like are values. */
function isRecord(value: unknown): value is object {
  return (
    Array.isArray(value) ||
    (typeof value === 'object' &&
      value !== null &&
      Object.getPrototypeOf(value) === Object.prototype)
  );
}

function isPresent<T>(value: T): value is NonNullable<T> {
  return value !== null && value !== undefined;
}

function pathOf(target: StoreTarget, propertyKey = ''): string {
  const base = typeof target === 'string' ? target : target && places.get(target)?.path;
  const path =
    typeof base === 'string' &&
    `${base}.${propertyKey}`
      .replace(/\s/g, '')
      .replace(/\[(\w+)\]/g, '.$1')
      .replace(/^\.|\.$/g, '');
  if (!path) {
    LOG.debug.log({
      origin: ORIGIN,
      action: 'onChangeObservable',
      message: 'no path could be determined',
    });
  }
  if (path === false) {
    throw new Error(
      'target is undefined or null, should be object or string representing the full or partial path to the variable',
    );
  }
  return path;
}

function isWithin(path: string, outer: string): boolean {
  return !outer || path === outer || path.startsWith(`${outer}.`);
}

function stopper(subscription: Subscription): () => void {
  return () => subscription.unsubscribe();
}
