/*
 * Checks how a specification finds its name and keeps its key, and which values count as cloud
 * events. Fake timers let the tests decide when the lookup that `init` puts off takes place.
 */
import { instanceOfCloudEvent, SpecificationPrototype } from './specification';

describe('SpecificationPrototype', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('takes its name from the registry object and keeps it', () => {
    const specification = new SpecificationPrototype();
    const registry: { postOpened?: unknown } = {};
    specification.init(specification, registry);
    // Filled only after `init`, which works because the lookup waits for a timer.
    registry.postOpened = specification;

    vi.runAllTimers();
    // A fresh lookup would now give UNKNOWN, so the name below must be the kept one.
    delete registry.postOpened;

    expect(String(specification)).toBe('postOpened');
    expect(SpecificationPrototype.getKeyFromName('postOpened')).toBe(specification.getKey());
  });

  it('has no name outside a registry object, but a key of its own', () => {
    const [first, second] = [new SpecificationPrototype(), new SpecificationPrototype()];

    expect(first.name).toBe('UNKNOWN');
    expect(first.getKey()).toMatch(
      /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/,
    );
    expect(first.getKey()).not.toBe(second.getKey());
  });
});

describe('instanceOfCloudEvent', () => {
  // Empty strings and null pass, since only the presence of the four fields counts.
  it.each([
    { value: { id: '', subject: '', time: '', data: null }, expected: true },
    { value: { id: '', subject: '', time: '' }, expected: false },
    { value: null, expected: false },
    { value: 'id', expected: false },
  ])('says $expected for $value', ({ value, expected }) => {
    expect(instanceOfCloudEvent(value)).toBe(expected);
  });
});
