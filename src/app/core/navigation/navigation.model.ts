/** One button of the bottom navigation. */
export interface NavigationItemConfig {
  readonly id: string;
  /** Key of the label in the scope "navigation". */
  readonly i18n_key: string;
  /** Key of the label while the bar is extended. */
  readonly i18n_extendedKey?: string;
  readonly routingPath: string | null;
  /** File name among the app's icons. */
  readonly icon: string | null;
  /** Full address of an icon that takes the place of `icon`. */
  readonly icon_external?: string;
  /** Label that is shown as it stands, in every language. */
  readonly text?: string;
  readonly ordering: number | null;
  /** The number on its badge; null counts as 0. */
  readonly count: number | null;
  /** A tap shows or hides the further rows instead of leading to a page. */
  readonly extendingItem?: boolean;
}

export type NavigationRow = readonly NavigationItemConfig[];

export interface NavigationOrdering {
  readonly id: string;
  readonly ordering: number;
}
