/*
 * Lets a person report content and block other people, and take both back. Reports work as a
 * switch on one route, where a repeated post withdraws the first; blocks have a route of their own
 * for removal. Both are kept in sets of objects, and the lists show people their own entries
 * alone. The set of blocks is the one that isBlocked reads, so a change here shows in the next
 * search for contacts.
 */
import type { FastifyInstance } from 'fastify';

import { featureState } from '../frame/installation.ts';
import { refuse } from '../frame/refuse.ts';
import { idOf } from '../frame/requests.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';
import { type Block, blocksOf } from './blocks.ts';
import { summaryOf } from './contacts.ts';

interface Report {
  readonly id: number;
  readonly owner: Person;
  readonly object_type: string;
  readonly object_id: number;
  /** Somebody has looked into it; it can be neither withdrawn nor made again. */
  isChecked: boolean;
}

const OBJECT_TYPES = ['user', 'message', 'post', 'comment'];

export const reportsOf = featureState(() => new Set<Report>());

export async function reportRoutes(api: FastifyInstance): Promise<void> {
  api.get('/reports/', async ({ installation, person }) =>
    [...reportsOf(installation)]
      .filter(({ owner, isChecked }) => owner === person && !isChecked)
      .map(showReport),
  );

  api.post<{ Body: { id?: unknown; type?: string } }>('/reports/', async (request) => {
    const { body, installation, person } = request;
    const { id: object_id, type: object_type = '' } = body;
    // The id must be a real number: 5 passes, the string '5' does not. A missing type becomes an
    // empty text, which is not in the list either.
    if (typeof object_id !== 'number' || !OBJECT_TYPES.includes(object_type)) {
      refuse(400);
    }
    const reports = reportsOf(installation);
    // One person has at most one report per type and id; others may report the same object, each
    // with a report of their own.
    const known = [...reports].find(
      (report) =>
        report.owner === person &&
        report.object_type === object_type &&
        report.object_id === object_id,
    );
    // A checked report stays in the set, which is how a repeat is recognised and turned down.
    if (known?.isChecked) {
      return { success: false, report: null, additional: '' };
    }
    if (known) {
      // Posting id 5 with type 'post' twice gives 'reported' and then 'report_removed'; a third
      // time makes a new report with a new id.
      reports.delete(known);
      return { success: true, report: showReport(known), additional: 'report_removed' };
    }
    const id = installation.nextId();
    const report = { id, owner: person, object_type, object_id, isChecked: false };
    reports.add(report);
    return { success: true, report: showReport(report), additional: 'reported' };
  });

  api.get('/reports/user_block/', async ({ installation, person }) =>
    [...blocksOf(installation)].filter(({ owner }) => owner === person).map(showBlock),
  );

  api.post<{ Body: { block_user?: unknown } }>('/reports/user_block/', async (request) => {
    const { body, installation, person } = request;
    const blocked = installation.people.find(({ id }) => id === body.block_user);
    if (!blocked || blocked === person) {
      refuse(400);
    }
    const blocks = blocksOf(installation);
    // An existing block is used again with its id and time, and adding it to the set once more
    // changes nothing, so blocking twice gives the same answer.
    const block = [...blocks].find((old) => old.owner === person && old.blocked === blocked) ?? {
      id: installation.nextId(),
      owner: person,
      blocked,
      created_at: now(),
    };
    blocks.add(block);
    return showBlock(block);
  });

  api.delete('/reports/user_block/:id/', async (request, reply) => {
    const blocks = blocksOf(request.installation);
    const block = [...blocks].find(({ id }) => id === idOf(request));
    // Covers two cases at once: an unknown id leaves block undefined, and someone else's block has
    // another owner. Both give 404, so the answer does not tell them apart.
    if (block?.owner !== request.person) {
      refuse(404);
    }
    blocks.delete(block);
    return reply.code(204).send();
  });
}

function showReport({ id, object_type, object_id }: Report) {
  return { id, object_type, object_id };
}

function showBlock({ id, blocked, created_at }: Block) {
  return { id, block_user_info: summaryOf(blocked), created_at };
}
