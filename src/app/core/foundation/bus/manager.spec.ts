/*
 * Checks delivery on the shared bus and the round trip of requests through its API. The first part
 * triggers plain events and looks at the running tasks from inside a listener. The second sets up
 * three answering handlers before each test, emits a subject and waits until the tracker no longer
 * counts it as ongoing. The tests share one Manager, so a listener left behind carries over to the
 * next.
 */
import { tracker } from '../state/tracker';
import { ApiRecord, ConfigLink } from './api';
import { Manager } from './manager';
import { CloudSpecificationPrototype, SpecificationPrototype } from './specification';

describe('Manager', () => {
  // Neither specification gets a registry object, so both are named UNKNOWN and only their keys
  // keep them apart. The event on `closed` must therefore stay unheard.
  const opened = new SpecificationPrototype();
  const closed = new SpecificationPrototype();

  it('tells the listeners of an event until they are done, and tracks it meanwhile', () => {
    const heard: unknown[] = [];
    Manager.on(opened, (data, done) => {
      heard.push([data, Manager.tasks.size, tracker.isOngoing(opened.name)]);
      done();
    });
    Manager.on(opened).subscribe(({ data }) => heard.push(data));

    Manager.trigger(closed, 1);
    Manager.trigger(opened, 2);
    // The handler called `done` at 2, so just the plain subscription hears 3.
    Manager.trigger({ specification: opened, data: 3 });

    expect(heard).toEqual([[2, 1, true], 2, 3]);
    expect(Manager.tasks.size).toBe(0);
    expect(tracker.isOngoing(opened.name)).toBe(false);
  });
});

describe('API of the Manager', () => {
  const api = Manager.API;
  const subject = new CloudSpecificationPrototype();
  let heard: unknown[];

  beforeEach(() => {
    heard = [];
    vi.spyOn(console, 'debug').mockImplementation(() => undefined);
    const subjects = Object.fromEntries(['add', 'refuse', 'fail'].map((name) => [name, name]));
    api.initConfig([
      new ConfigLink('add', async (record) => answer(record, { response: 3 })),
      new ConfigLink('refuse', async (record) => answer(record, { error: 'full' })),
      new ConfigLink('fail', () => {
        throw new Error('broken');
      }),
    ]);
    subject.init(subject, subjects);
  });

  afterEach(() => vi.restoreAllMocks());

  function answer(record: ApiRecord, outcome: Partial<ApiRecord['data']>): ApiRecord {
    return { ...record, data: { ...record.data, ...outcome } };
  }

  // An answer that carries an error reaches the listeners as a record first, whereas a handler
  // that throws, or is not there, raises the error first.
  it.each([
    { name: 'add', outcome: { response: 3 }, order: ['record'] },
    { name: 'refuse', outcome: { error: 'full' }, order: ['record', 'error'] },
    { name: 'fail', outcome: { error: new Error('broken') }, order: ['error', 'record'] },
    {
      name: 'missing',
      outcome: { error: new Error('nobody answers "missing"') },
      order: ['error', 'record'],
    },
  ])('brings the outcome of "$name" to everybody who listens', async ({ name, outcome, order }) => {
    const subscriptions = [
      api.onEvent(name).subscribe(() => heard.push('record')),
      api.onError(name).subscribe(() => heard.push('error')),
    ];
    const callback = vi.fn();

    const outcome$ = api.emit(name, [1, 2], callback);
    // Tracking starts with the call of `emit`, before anybody subscribes to the outcome.
    expect(tracker.isOngoing(name)).toBe(true);
    outcome$.subscribe();
    await vi.waitFor(() => expect(tracker.isOngoing(name)).toBe(false));

    expect(callback.mock.calls).toEqual([[{ request: [1, 2], response: null, ...outcome }]]);
    expect(heard).toEqual(order);
    // The callbacks push to whatever list `heard` holds at the time, so one left subscribed could
    // add to a later test.
    subscriptions.forEach((subscription) => subscription.unsubscribe());
  });

  it('listens for a subject, or for one request of it', async () => {
    api.on({ subject: 'add', id: 'mine', callback: ({ request }) => heard.push(request) });

    // Has the right subject but another id, so the listener must not get request 1.
    api.emitCustom({ subject: 'add', request: 1, id: 'other' });
    api.emitCustom({ subject: 'add', request: 2, id: 'mine' });

    await vi.waitFor(() => expect(tracker.isOngoing('add')).toBe(false));
    expect(heard).toEqual([2]);
  });
});
