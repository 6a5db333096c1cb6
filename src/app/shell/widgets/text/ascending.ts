/** For sorting. Texts go by the codes of their characters, in which the server's times are in order, too. */
export function ascending<T extends string | number>(value: T, other: T): number {
  return Number(value > other) - Number(value < other);
}
