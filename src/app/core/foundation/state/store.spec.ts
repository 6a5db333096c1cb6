/*
 * Checks that a store reports assignments at any depth and that listeners get the values they
 * asked for. The raw `observable` reports at once, while `onChange` waits for a debounce, so those
 * tests advance fake timers before they look at `values`. The last test covers `getStore`, which
 * keeps one store for each class, unlike the `new` used before each test.
 */
import { getStore, Store, StoreChange } from './store';

interface Person {
  name: string;
  age?: number;
}

class PeopleStore extends Store {
  boss: Person = { name: 'Anna' };
  people: Person[] = [];
  guest?: Person | string;
}

class OtherStore extends Store {}

/**
 * Milliseconds, enough to let the zero-length debounce of the store fire.
 */
const TURN = 1;

describe('Store', () => {
  let store: PeopleStore;
  let values: unknown[];

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'debug').mockImplementation(() => undefined);
    store = new PeopleStore();
    values = [];
  });

  afterEach(() => {
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('tells of every assignment with the state before and after', () => {
    const changes: StoreChange[] = [];
    store.observable.subscribe((change) => changes.push(change));

    store.boss.name = 'Bruno';
    store.boss = { name: 'Carla' };
    // The change before this one carries the live record and no copy, so the age set here shows up
    // in its `currentObject` too.
    store.boss.age = 50;

    expect(changes).toEqual([
      {
        value_path: 'boss.name',
        previousObject: { name: 'Anna' },
        currentObject: { name: 'Bruno' },
      },
      {
        value_path: 'boss',
        previousObject: { name: 'Bruno' },
        currentObject: { name: 'Carla', age: 50 },
      },
      {
        value_path: 'boss.age',
        previousObject: { name: 'Carla' },
        currentObject: { name: 'Carla', age: 50 },
      },
    ]);
  });

  it.each([
    { change: 'the value', apply: () => (store.boss.name = 'Bruno'), expected: ['Bruno'] },
    { change: 'what holds it', apply: () => (store.boss = { name: 'Carla' }), expected: ['Carla'] },
    { change: 'a neighbour', apply: () => (store.boss.age = 50), expected: [] },
    {
      change: 'the value, then something else,',
      // The change of age is filtered out before the debounce, so it neither replaces the name nor
      // causes a second call.
      apply: () => {
        store.boss.name = 'Bruno';
        store.boss.age = 50;
      },
      expected: ['Bruno'],
    },
  ])('calls a listener back when $change changes', ({ apply, expected }) => {
    // The record itself serves as the target: the store looks up its path, `boss`, and adds the
    // key to get `boss.name`.
    const stop = store.onChange(store.boss, (value) => values.push(value), 'name');

    apply();
    vi.advanceTimersByTime(TURN);
    expect(values).toEqual(expected);

    stop();
    store.boss.name = 'Nino';
    vi.advanceTimersByTime(TURN);
    expect(values).toEqual(expected);
  });

  it('follows the entries of a list to their new places', () => {
    store.people.push({ name: 'Anna' }, { name: 'Bruno' });
    // Moves Bruno from index 1 to 0. The assignment to the new index watches a fresh copy under
    // `people.0`, the path that `people[0]` is turned into below.
    store.people.shift();
    store.onChange('people[0].name', (value) => values.push(value));

    (store.people[0] as Person).name = 'Carla';
    vi.advanceTimersByTime(TURN);

    expect(values).toEqual(['Carla']);
    expect(store.people).toEqual([{ name: 'Carla' }]);
  });

  it('leaves the record that was assigned to its owner', () => {
    // The store watches a copy, so the new name must not reach this object.
    const person = { name: 'Anna' };
    store.boss = person;
    store.boss.name = 'Bruno';

    expect(person.name).toBe('Anna');
  });

  it('waits for a record that is not there yet, then follows its value', () => {
    store.onChange(
      () => store.guest as Person | undefined,
      (value) => values.push(value),
      'name',
    );
    expect(values).toEqual([]);

    // Delivers Petra at once, without the debounce, and starts following `guest.name`; Nino then
    // comes through the timer.
    store.guest = { name: 'Petra' };
    store.guest.name = 'Nino';
    vi.advanceTimersByTime(TURN);

    expect(values).toEqual(['Petra', 'Nino']);
  });

  it('refuses to follow what is no record', () => {
    const getter = () => store.guest as Person | undefined;
    const failure = vi.fn();
    // Nothing stands there yet, so the failure arrives later through the stream. Once `guest` is a
    // string, the same getter makes `onChange` throw directly.
    store.onDefineObservable(getter).subscribe({ error: failure });
    store.guest = 'Petra';

    expect(failure).toHaveBeenCalledWith(
      new Error('Expected an object but got a primitive value : "Petra"'),
    );
    expect(() => store.onChange(getter, vi.fn())).toThrow(
      'Expected an object but got a primitive value.',
    );
    expect(() => store.onChange(undefined, vi.fn())).toThrow('target is undefined or null');
  });

  it('exists once for each class', () => {
    const init = vi.spyOn(PeopleStore.prototype, 'init');

    expect(getStore(PeopleStore)).toBe(getStore(PeopleStore));
    expect(getStore(OtherStore)).not.toBe(getStore(PeopleStore));
    // `getStore` runs `init` at every call, and three of the four calls above ask for this class.
    expect(init).toHaveBeenCalledTimes(3);
  });
});
