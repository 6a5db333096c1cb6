/*
 * Stores answers, uploaded files and chosen group members in a fill, as long as it is a draft. The
 * routes begin with findDraft, check the whole request, and only then change the fill, so a
 * refused request leaves it as it was. An upload field needs two steps: bulk_answer must first
 * create its empty entry, since the file route refuses a field without one.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';

import { refuse } from '../../frame/refuse.ts';
import { readUpload, type Upload } from '../../frame/uploads.ts';
import { findFill } from '../access.ts';
import { type Answer, type AnswerValues, faultsOf } from '../answers.ts';
import type { Fill } from '../fill.ts';
import { choicesOf, fillFor } from '../records.ts';
import { fieldsOf, groupsOf, type KeptFile, type Member } from '../template.ts';

interface GivenAnswer {
  readonly item: number;
  readonly answer_values: Answer | null;
}

/**
 * Names a person by id; readChoice swaps the id for the person object that a Member holds.
 */
interface GivenChoice {
  readonly group: number;
  readonly users: readonly (Omit<Member, 'person'> & { readonly user: number })[];
}

/** What the filler writes into a draft. */
export async function answerRoutes(api: FastifyInstance): Promise<void> {
  api.post<{ Body: GivenAnswer[] }>(
    '/forms/:form/fills/:fill/bulk_answer/',
    async (request, reply) => {
      const fill = findDraft(request);
      // An item that isn't a field of the template ends the whole request here, before any answer
      // is stored.
      const given = listOf(request.body).map(({ item, answer_values }) => ({
        ...findField(fill, item),
        answer: answer_values,
      }));
      // Makes one record per fault, so an answer with two faulty members yields two records for
      // the same item. Faults from all answers are gathered, and a single one keeps the whole
      // batch from being stored.
      const errors = given.flatMap(({ page, item, answer }) =>
        Object.entries(faultsOf(item, answer)).map(([member, message]) => ({
          page: page.id,
          item: item.id,
          error: { [member]: [{ message }] },
        })),
      );
      if (errors.length) {
        return reply.code(400).send(errors);
      }
      for (const { item, answer } of given) {
        // Whatever the client sent for an upload field is ignored: an existing entry stays, a
        // missing one starts empty. For other fields a null deletes the entry, which makes the
        // field unanswered again.
        if (item.content_type === 'formupload') {
          // Its files change only through their own request.
          fill.answers.set(item.id, fill.answers.get(item.id) ?? { images: [], files: [] });
        } else if (answer) {
          fill.answers.set(item.id, answer);
        } else {
          fill.answers.delete(item.id);
        }
      }
      return fillFor(fill, request);
    },
  );

  api.post('/forms/:form/fills/:fill/manage_answer_file_values/', async (request) => {
    const fill = findDraft(request);
    const upload = await readUpload(request);
    const { item } = findField(fill, Number(upload.fields.fill_answer));
    const answer = fill.answers.get(item.id) as AnswerValues | undefined;
    const { is_images, is_files } = item.content_values;
    // The form field decides the rule: under 'images_new' a PDF is refused even if the item takes
    // files. A request that only removes files has none to check and passes.
    const isAllowed = ({ field, type }: Upload['files'][number]) =>
      field === 'images_new' ? is_images && type.startsWith('image/') : is_files;
    if (item.content_type !== 'formupload' || !answer || !upload.files.every(isAllowed)) {
      refuse(400);
    }
    // Runs after the checks because changeFiles hands new files to the installation for keeping.
    fill.answers.set(item.id, {
      images: changeFiles(request, upload, 'images', answer.images),
      files: changeFiles(request, upload, 'files', answer.files),
    });
    return fillFor(fill, request);
  });

  api.post<{ Body: GivenChoice[] }>(
    '/forms/:form/fills/:fill/bulk_custom_choose_process/',
    async (request) => {
      const fill = findDraft(request);
      // The new map replaces the old one, so a group missing from the body loses its earlier
      // choice. It is complete before it is assigned, so a refusal inside readChoice keeps the old
      // choices.
      fill.choices = new Map(
        listOf(request.body).map((choice) => [choice.group, readChoice(request, fill, choice)]),
      );
      return choicesOf(fill);
    },
  );
}

export function findDraft(request: FastifyRequest): Fill {
  const fill = findFill(request);
  return fill.state === 'draft' ? fill : refuse(403);
}

/** The list without what "<name>_remove" names, and with the files of "<name>_new". */
export function changeFiles(
  { installation }: FastifyRequest,
  { files, texts }: Upload,
  name: string,
  kept: readonly KeptFile[] = [],
): KeptFile[] {
  const removed = texts.filter(({ field }) => field === `${name}_remove`).map(({ text }) => text);
  const added = files
    .filter(({ field }) => field === `${name}_new`)
    .map((file) => ({
      id: installation.nextId(),
      name: file.name,
      url: installation.keepFile(file),
    }));
  // Ids to remove arrive as text, hence String. With 4 and 5 kept, a removal of '4' and one new
  // file, the result is 5 followed by the new file.
  return [...kept.filter(({ id }) => !removed.includes(String(id))), ...added];
}

/**
 * The body's type is just a claim to the compiler, so the array is checked at run time.
 */
function listOf<T>(body: T[]): T[] {
  return Array.isArray(body) ? body : refuse(400);
}

function findField({ template }: Fill, id: number) {
  return fieldsOf(template).find(({ item }) => item.id === id) ?? refuse(400);
}

function readChoice({ installation }: FastifyRequest, fill: Fill, choice: GivenChoice): Member[] {
  const group = groupsOf(fill.template).find(({ id }) => id === choice.group) ?? refuse(400);
  // Option 0 allows no chosen people, 1 allows one and 2 any number; a value outside the table
  // counts as 0.
  const limit = [0, 1, Infinity][group.custom_user_choose_option] ?? 0;
  if (choice.users.length > limit) {
    refuse(400);
  }
  // A notice stays on only if both the filler and the group's settings want it.
  return choice.users.map(({ user, is_push_enabled, is_mail_enabled }) => ({
    person: installation.people.find(({ id }) => id === user) ?? refuse(400),
    is_push_enabled: is_push_enabled && group.is_custom_user_choose_push_enabled,
    is_mail_enabled: is_mail_enabled && group.is_custom_user_choose_mail_enabled,
  }));
}
