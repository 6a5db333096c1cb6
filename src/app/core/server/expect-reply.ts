import { map, OperatorFunction } from 'rxjs';

/** Lets a reply fail that isn't what was asked for, as a proxy or a hotel's network may give it. */
export function expectReply<T>(
  isExpected: (reply: unknown) => reply is T,
): OperatorFunction<unknown, T> {
  return map((reply) => {
    if (!isExpected(reply)) {
      throw new Error('unexpected reply');
    }
    return reply;
  });
}

/** Says whether a reply is a record, as the server promises one for what it has saved. */
export function isRecord<T extends { readonly id: number }>(reply: unknown): reply is T {
  return !!reply && typeof reply === 'object' && 'id' in reply;
}
