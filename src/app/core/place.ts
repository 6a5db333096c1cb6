import { BehaviorSubject } from 'rxjs';

/** The hold that one page or piece has on a `Place`. */
export interface Claim<T> {
  /** Takes the place, or changes what was put there. */
  set(value: T): void;
  release(): void;
}

/**
 * Something of which the frame has only one, such as the title. Who claimed it last is shown; when
 * that one lets go, the one before is shown again.
 */
export class Place<T> extends BehaviorSubject<T> {
  private readonly _values = new Map<Claim<T>, T>();

  constructor(private readonly _empty: T) {
    super(_empty);
  }

  get isClaimed(): boolean {
    return this._values.size > 0;
  }

  claim(): Claim<T> {
    const claim: Claim<T> = {
      set: (value) => {
        this._values.set(claim, value);
        if ([...this._values.keys()].at(-1) === claim) {
          this.next(value);
        }
      },
      release: () => {
        const isShown = this._values.has(claim) && this._values.get(claim) === this.value;
        this._values.delete(claim);
        if (isShown) {
          this.next([...this._values.values()].at(-1) ?? this._empty);
        }
      },
    };
    return claim;
  }
}
