/** A time between 00:00 and 23:59. What sets, adds or subtracts changes the object and returns it. */
export class TimeOfDay {
  /** Tells a time from its text, where either is taken. */
  readonly IsTime = true;

  constructor(
    public hour = new Date().getHours(),
    public minute = new Date().getMinutes(),
  ) {}

  /** Reads "HH:MM". */
  static TimeFromString(text: string): TimeOfDay {
    const [, hour, minute] = /^([01]\d|2[0-3]):([0-5]\d)$/.exec(text) ?? [];
    if (!hour || !minute) {
      throw new Error('Invalid time string');
    }
    return new TimeOfDay(Number(hour), Number(minute));
  }

  static TimeFromDate(date: Date): TimeOfDay {
    if (!(date instanceof Date) || Number.isNaN(date.getTime())) {
      throw new Error('Invalid Date');
    }
    return new TimeOfDay(date.getHours(), date.getMinutes());
  }

  toString(): string {
    return [this.hour, this.minute].map((part) => String(part).padStart(2, '0')).join(':');
  }

  toMinutes(): number {
    return 60 * this.hour + this.minute;
  }

  isBiggerThan(other: TimeOfDay): boolean {
    return this.toMinutes() > other.toMinutes();
  }

  copy(): TimeOfDay {
    return new TimeOfDay(this.hour, this.minute);
  }

  getHours(): number {
    return this.hour;
  }

  getMinutes(): number {
    return this.minute;
  }

  /** Hours beyond the day become its first or last one. */
  setHours(hour = this.hour): this {
    this.hour = Math.min(23, Math.max(0, hour));
    return this;
  }

  /** Whole hours are carried over, but not past midnight: 23:50 and 30 minutes give 23:20. */
  setMinutes(minute = this.minute): this {
    const total = 60 * this.hour + minute;
    this.minute = ((total % 60) + 60) % 60;
    return this.setHours(Math.floor(total / 60));
  }

  addHours(hours: number): this {
    return this.setHours(this.hour + hours);
  }

  subtractHours(hours: number): this {
    return this.setHours(this.hour - hours);
  }

  addMinutes(minutes: number): this {
    return this.setMinutes(this.minute + minutes);
  }

  subtractMinutes(minutes: number): this {
    return this.setMinutes(this.minute - minutes);
  }
}
