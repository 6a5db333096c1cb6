/**
 * Lets the browser skip the groups of a long list while they are out of sight, but only after they were
 * laid out once: with guessed heights, the list would jump when they come into view.
 */
export class RestingGroups {
  private _frame = 0;

  constructor(private readonly _list: HTMLElement) {}

  /** Takes in those that are new, once a whole frame has shown them. */
  follow(): void {
    cancelAnimationFrame(this._frame);
    this._frame = requestAnimationFrame(() => {
      this._frame = requestAnimationFrame(() => this._setMeasured(true));
    });
  }

  /** The list has another width, and all heights are new. */
  measure(): void {
    this._setMeasured(false);
    this.follow();
  }

  private _setMeasured(isMeasured: boolean): void {
    for (const { classList } of this._list.children) {
      classList.toggle('measured', isMeasured);
    }
  }
}
