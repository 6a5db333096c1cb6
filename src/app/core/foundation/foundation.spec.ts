// Checks that loading the library creates the tracker before the bus, both idle, by reading the
// log lines of their constructors.
describe('the library', () => {
  it('starts its tracker, then its event bus', async () => {
    const debug = vi.spyOn(console, 'debug').mockImplementation(() => undefined);

    // Imported only now, so that the spy is in place when the instances are created.
    const { Manager, tracker } = await import('./foundation');

    const line = '%c createService    constructor    created new instance';
    expect(debug.mock.calls.map(([text, , name]) => [text, name] as unknown[])).toEqual([
      [line, 'Tracker'],
      [line, 'Manager'],
    ]);
    expect([tracker.ongoing.value.size, Manager.tasks.size]).toEqual([0, 0]);
  });
});
