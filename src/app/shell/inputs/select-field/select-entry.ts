/** One choice of a select field. */
export class SelectEntry {
  constructor(
    readonly value: unknown,
    readonly text: string,
    readonly isBlank = false,
  ) {}

  /** What the keyboard finds the entry by. */
  getLabel(): string {
    return this.text;
  }
}
