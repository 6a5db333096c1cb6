/*
 * Exports one fill as a PDF or the fills of a template as CSV. Both kinds are stored through
 * keepFile and reached by URL. The CSV route answers with the URL at once, while a PDF is
 * announced in steps: export_pdf creates it, and the client then asks export_info until
 * exportInfoOf shows the URL.
 */
import type { FastifyInstance } from 'fastify';

import { createCsv } from '../../frame/csv.ts';
import { createPdf } from '../../frame/pdf.ts';
import { refuse } from '../../frame/refuse.ts';
import { DAY } from '../../frame/time.ts';
import { fullName } from '../../people.ts';
import { canEdit, findFill, findTemplate } from '../access.ts';
import { startOfDay, textOf } from '../answers.ts';
import type { Fill } from '../fill.ts';
import { exportInfoOf, fillFor } from '../records.ts';
import { formsOf } from '../state.ts';
import { fieldsOf, type Template } from '../template.ts';

export async function exportRoutes(api: FastifyInstance): Promise<void> {
  api.post('/forms/:form/fills/:fill/export_pdf/', async (request) => {
    const fill = findFill(request);
    // Refuses drafts and fills whose last PDF is still pending. Once that one is ready, a new
    // export replaces it.
    if (!exportInfoOf(fill).is_exportable) {
      refuse(400);
    }
    const file = { name: `formular-${fill.id}.pdf`, type: 'application/pdf', content: pdfOf(fill) };
    fill.pdf = { url: request.installation.keepFile(file), asksLeft: 2 };
    return fillFor(fill, request);
  });

  api.get('/forms/:form/fills/:fill/export_info/', async (request) => {
    const fill = findFill(request);
    // Counts down before answering: the first request after an export leaves 1 and still reports
    // it open, the second leaves 0 and already carries the URL. The condition stops the count at
    // 0.
    if (fill.pdf?.asksLeft) {
      fill.pdf.asksLeft--;
    }
    return exportInfoOf(fill);
  });

  api.get<{ Querystring: { start_date?: string; end_date?: string } }>(
    '/forms/:form/export_token_data/',
    async (request) => {
      const { installation, person, query } = request;
      const template = findTemplate(request);
      if (!canEdit(template, person)) {
        refuse(403);
      }
      const start = startOfDay(query.start_date ?? '');
      // Adding a day makes the end date inclusive: the same date for start and end covers that
      // whole day.
      const end = startOfDay(query.end_date ?? '') + DAY;
      // Written as a negation because comparisons with NaN are false, so a NaN bound is refused
      // along with a reversed range.
      if (!(start < end)) {
        refuse(400);
      }
      const fills = formsOf(installation)
        .fillsOf(template)
        .filter(({ submitted_at }) => {
          // A draft has no submission time, which parses to NaN and fails both comparisons, so
          // drafts stay out of the export.
          const time = Date.parse(submitted_at ?? '');
          return time >= start && time < end;
        });
      const name = `formulare-${template.id}.csv`;
      const content = Buffer.from(csvOf(template, fills));
      return { url: installation.keepFile({ name, type: 'text/csv; charset=utf-8', content }) };
    },
  );
}

function pdfOf(fill: Fill): Buffer {
  const answers = fieldsOf(fill.template).map(
    ({ item }) => `${item.label}: ${textOf(item, fill.answers.get(item.id))}`,
  );
  return createPdf([fill.template.settings.title, fullName(fill.owner), ...answers]);
}

function csvOf(template: Template, fills: readonly Fill[]): string {
  // Header and rows are built from this same list, which keeps each answer under its label. A
  // missing answer still takes its cell.
  const items = fieldsOf(template).map(({ item }) => item);
  const rows = [
    ['Name', 'Eingereicht', 'Status', ...items.map(({ label }) => label)],
    ...fills.map((fill) => [
      fullName(fill.owner),
      fill.submitted_at ?? '',
      fill.state,
      ...items.map((item) => textOf(item, fill.answers.get(item.id))),
    ]),
  ];
  return createCsv(rows);
}
