import type { FastifyRequest } from 'fastify';

import { refuse } from './refuse.ts';

/** The options of a route that is answered without a login, too. */
export const PUBLIC = { config: { isPublic: true } };

/** The number that the address has in the place of that name. */
export function idOf({ params }: FastifyRequest, name = 'id'): number {
  return Number((params as Record<string, string>)[name]);
}

/** A list that form data carry as a JSON text. */
export function readJsonList<T>(text = '[]'): T[] {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? (list as T[]) : refuse(400);
  } catch {
    return refuse(400);
  }
}
