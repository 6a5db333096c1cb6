/*
 * Checks that a second `new` gives the first instance and leaves its state alone: a second run of
 * `init` would raise `starts` to 2.
 */
import { createService } from './create-service';

class Counter extends createService('Counter') {
  declare starts: number;

  override init(): void {
    this.starts = (this.starts ?? 0) + 1;
  }
}

describe('createService', () => {
  it('gives the first instance again, as it is', () => {
    vi.spyOn(console, 'debug').mockImplementation(() => undefined);

    const first = new Counter();
    const second = new Counter();

    expect(second).toBe(first);
    expect(first.starts).toBe(1);
  });
});
