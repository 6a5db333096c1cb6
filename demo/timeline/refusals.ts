import type { FastifyError, FastifyReply, FastifyRequest } from 'fastify';

import { sendRefusal } from '../frame/refuse.ts';

/** Ends the request with this very body. */
export function refuseWith(statusCode: number, body: object): never {
  throw Object.assign(new Error('refused'), { statusCode, body });
}

/** Names the problem of a field by a code, for which the app may have a text. */
export function refuseField(field: string, code: string, message = code, status = 400): never {
  refuseWith(status, { [field]: [{ code, message }] });
}

export function notFound(): never {
  refuseWith(404, { detail: 'Not found.' });
}

export function forbidden(): never {
  refuseWith(403, { detail: 'You do not have permission to perform this action.' });
}

export function sendTimelineRefusal(
  error: FastifyError & { body?: object },
  request: FastifyRequest,
  reply: FastifyReply,
): void {
  if (error.body) {
    reply.code(error.statusCode ?? 400).send(error.body);
  } else {
    sendRefusal(error, request, reply);
  }
}
