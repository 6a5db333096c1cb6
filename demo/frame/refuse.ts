import type { FastifyError, FastifyReply, FastifyRequest } from 'fastify';

/** What is wrong with the fields of a form, by their names. */
export type FieldErrors = Readonly<Record<string, string>>;

/** Ends the request with this status. */
export function refuse(statusCode: number, errors?: FieldErrors): never {
  throw Object.assign(new Error('refused'), { statusCode, errors });
}

/** The body that names the problem of each field by a code, for which the app has a text. */
export function problems(codes: Readonly<Record<string, string>>) {
  return Object.fromEntries(Object.entries(codes).map(([field, code]) => [field, [{ code }]]));
}

export function sendRefusal(
  error: FastifyError & { errors?: FieldErrors },
  _request: FastifyRequest,
  reply: FastifyReply,
): void {
  const { errors, message, statusCode } = error;
  if (!statusCode) {
    console.error(error);
  }
  reply.code(statusCode ?? 500).send({ detail: message, errors });
}
