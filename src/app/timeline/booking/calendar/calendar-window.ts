import { DAY, HOUR, MINUTE } from '../../dates/instants';

/** In pixels. */
export const STEP_WIDTH = 100;
export const TOTAL_WIDTH = 24 * STEP_WIDTH;

/** In milliseconds. */
export interface Period {
  readonly start: number;
  readonly end: number;
}

/** A period in the drawing, in pixels. */
export interface Area {
  readonly x: number;
  readonly width: number;
}

/** Periods that only touch don't overlap. */
export function overlaps(one: Period, other: Period): boolean {
  return one.start < other.end && one.end > other.start;
}

/** The 24 hours around a wanted range, from a full hour on. */
export class CalendarWindow implements Period {
  readonly start: number;
  readonly end: number;
  /** The window and all of the wanted range, which may end after it when it lasts nearly a day. */
  readonly reach: Period;

  constructor(readonly wanted: Period) {
    const centred = (wanted.start + wanted.end - DAY) / 2;
    // When the clocks go back, an hour comes twice. `setMinutes` would always take the first one.
    this.start = (Math.floor(centred / MINUTE) - new Date(centred).getMinutes()) * MINUTE;
    this.end = this.start + DAY;
    this.reach = { start: this.start, end: Math.max(this.end, wanted.end) };
  }

  /** The full hours as they pass, so that a change of the clocks skips or repeats a label. */
  get steps(): { readonly date: Date; readonly x: number }[] {
    return Array.from({ length: 23 }, (_, index) => ({
      date: new Date(this.start + (index + 1) * HOUR),
      x: (index + 1) * STEP_WIDTH,
    }));
  }

  /** The local days within its reach, each from midnight to midnight. */
  get days(): Period[] {
    const first = new Date(this.start);
    const midnight = (days: number) =>
      new Date(first.getFullYear(), first.getMonth(), first.getDate() + days).getTime();
    return [0, 1, 2]
      .map((day) => ({ start: midnight(day), end: midnight(day + 1) }))
      .filter((day) => overlaps(day, this.reach));
  }

  /** Cut at the edges of the drawing. */
  areaOf({ start, end }: Period): Area {
    const x = this._xOf(start);
    return { x, width: this._xOf(end) - x };
  }

  private _xOf(instant: number): number {
    return Math.min(TOTAL_WIDTH, Math.max(0, ((instant - this.start) / HOUR) * STEP_WIDTH));
  }
}
