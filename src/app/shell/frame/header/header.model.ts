/** What the header shows above a page in the place of the own picture and the logo. */
export interface HeaderData {
  /** Markup; typed texts in it go through `escapeMarkup`. */
  readonly text?: string;
  /** A second, smaller line; markup too. */
  readonly subText?: string;
  readonly color?: string;
  /** Where the back link leads; without one, the page calls `followBackLink`. */
  readonly backLink?: string | null;
  /** An empty text or null takes the back link away. */
  readonly backText?: string | null;
  readonly backShowArrow?: boolean;
  /** Stays when the user goes to another page. */
  readonly stayTillChange?: boolean;
  /** A mark by which the page knows its own record. */
  readonly id?: string;
}

export interface HeaderBackClickEvent {
  readonly event: Event;
  readonly headerData: HeaderData | null;
}

/** An answer to a dialog; the key "close" closes the dialog by itself. */
export class DialogButton {
  constructor(
    readonly key: string,
    readonly text: string,
    readonly color = 'light',
  ) {}
}

/** A message or question; its text is markup, so typed texts in it go through `escapeMarkup`. */
export class Dialog {
  constructor(
    readonly text: string,
    readonly buttons: readonly DialogButton[] | null,
    /** Closes itself after some seconds. */
    readonly fadeOut = false,
    readonly error = false,
  ) {}
}
