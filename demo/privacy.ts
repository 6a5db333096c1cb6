import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

/** Closes the company's data to those who still have to agree to a policy. */
export async function refuseWithoutAgreement(
  _request: FastifyRequest,
  _reply: FastifyReply,
): Promise<void> {
  // No policy is in force yet.
}

export async function privacyRoutes(api: FastifyInstance): Promise<void> {
  api.get('/privacy/', () => []);
}
