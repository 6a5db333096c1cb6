/*
 * Keeps each company's privacy policies with people's answers and holds back requests until the
 * needed ones are agreed to. `privacyOf` gives the state that belongs to an installation.
 * `refuseWithoutAgreement` asks it whether the person still owes an agreement and replies with 412
 * if so. The two routes here are exempt, since they are the way to read the policies and answer
 * them.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';

import { featureState } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { DAY, now } from '../frame/time.ts';
import { createPeople, type Person } from '../people.ts';
import {
  APP_POLICY,
  CAMERA_POLICY,
  contentOf,
  OLD_POLICY,
  SURVEY_POLICY,
} from './privacy-texts.ts';

/**
 * Adds the flag to Fastify's own route config type, so that any route can set it and
 * `refuseWithoutAgreement` can read it without a cast.
 */
declare module 'fastify' {
  interface FastifyContextConfig {
    /** Answered also to those who still have to agree to a policy. */
    isOpenBeforeAgreement?: boolean;
  }
}

interface Policy {
  readonly token: string;
  readonly is_needed: boolean;
  /**
   * Token of the policy that has taken this one's place; once set, this one no longer needs
   * agreement.
   */
  readonly replacing_policy_token: string | null;
  readonly created_at: string;
  readonly content: ReturnType<typeof contentOf>;
}

interface Answer {
  readonly agreement: boolean;
  readonly updated_at: string;
}

const OPEN = { config: { isOpenBeforeAgreement: true } };

class PrivacyState {
  private _policies: readonly Policy[] = [
    createPolicy('app', APP_POLICY, { age: 90 }),
    createPolicy('surveys', SURVEY_POLICY, { age: 90, is_needed: false }),
    createPolicy('intranet', OLD_POLICY, { age: 900, replacing_policy_token: 'app' }),
  ];
  /**
   * Keyed by person id and token, as in `5 app`, so a new answer overwrites the earlier one.
   */
  private readonly _answers = new Map<string, Answer>();

  constructor() {
    // Whoever was there on the first day has agreed to what was needed then.
    for (const person of createPeople().filter(({ is_ever_logged_in }) => is_ever_logged_in)) {
      // People who have never logged in are left out above and so have to agree first. The answers
      // are dated to the policy's creation, and optional policies stay unanswered.
      for (const { token, is_needed, created_at } of this._policies) {
        if (is_needed) {
          this.answer(person, token, true, created_at);
        }
      }
    }
  }

  /** Publishes one more policy, to which everybody has to agree before they go on. */
  publish(): void {
    // Newest first. As nobody has an answer under the new token, `mustAgree` turns true for
    // everybody at once.
    this._policies = [createPolicy('cameras', CAMERA_POLICY), ...this._policies];
  }

  policiesFor(person: Person) {
    return this._policies.map((policy) => ({
      ...policy,
      agreement: this._answers.get(`${person.id} ${policy.token}`) ?? null,
    }));
  }

  mustAgree(person: Person): boolean {
    // No answer and a refusal count the same here: both leave the person without access.
    return this.policiesFor(person).some(
      ({ agreement, is_needed, replacing_policy_token }) =>
        is_needed && !replacing_policy_token && !agreement?.agreement,
    );
  }

  answer(person: Person, token: string, agreement: boolean, updated_at = now()): Answer {
    const answer = { agreement, updated_at };
    this._answers.set(`${person.id} ${token}`, answer);
    return answer;
  }
}

/** The policies of a company and everybody's answers to them. */
export const privacyOf = featureState(() => new PrivacyState());

function createPolicy(
  token: string,
  texts: Parameters<typeof contentOf>[0],
  { age = 0, ...rest }: Partial<Policy> & { readonly age?: number } = {},
): Policy {
  // `rest` comes last so that it can override the defaults. `age` is taken out beforehand and
  // doesn't end up in the policy; an age of 90 dates it 90 days back.
  return {
    token,
    is_needed: true,
    replacing_policy_token: null,
    created_at: new Date(Date.now() - age * DAY).toISOString(),
    content: contentOf(texts),
    ...rest,
  };
}

/** Closes the company's data to those who still have to agree to a policy. */
export async function refuseWithoutAgreement(
  { installation, person, routeOptions }: FastifyRequest,
  reply: FastifyReply,
): Promise<void> {
  const { isPublic, isOpenBeforeAgreement } = routeOptions.config;
  if (!isPublic && !isOpenBeforeAgreement && privacyOf(installation).mustAgree(person)) {
    await reply.code(412).send(['privacy_agreement_needed']);
  }
}

export async function privacyRoutes(api: FastifyInstance): Promise<void> {
  api.get('/privacy/', OPEN, ({ installation, person }) =>
    privacyOf(installation).policiesFor(person),
  );

  api.post<{ Params: { token: string }; Body: { readonly agreement: boolean } }>(
    '/privacy/:token/agree_or_disagree/',
    OPEN,
    ({ installation, person, params, body }) => {
      const privacy = privacyOf(installation);
      // An unknown token is refused, so no answer is stored for a policy that doesn't exist.
      const isKnown = privacy.policiesFor(person).some(({ token }) => token === params.token);
      return isKnown ? privacy.answer(person, params.token, body.agreement) : refuse(404);
    },
  );
}
