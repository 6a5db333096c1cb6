/*
 * Fills a new forms state with sample records by driving the same functions that change fills
 * elsewhere: submit, review and toggleProcessed. Templates come first, because each holiday
 * request needs the holiday template. A request is added with its answers, then send submits it,
 * lets approvers review it in turn and runs a last step. The times are counted back from now, so
 * the day numbers of one request must fall from step to step.
 */
import { createComment } from '../../comments/comments.ts';
import type { Installation } from '../../frame/installation.ts';
import { type Person, pick } from '../../people.ts';
import type { Answer } from '../answers.ts';
import { type Fill, review, submit, toggleProcessed } from '../fill.ts';
import type { FormsState } from '../state.ts';
import { fieldsOf, type Template } from '../template.ts';
import { daysAgo, TemplateWriter } from './templates.ts';

const LONG_TITLE =
  'Antrag auf Kostenbeteiligung an einer berufsbegleitenden Weiterbildung ausserhalb der Arbeitszeit';

/** The templates of the first day, and holiday requests of Carla's in every state. */
export function writeStory(forms: FormsState, installation: Installation): void {
  const writer = new TemplateWriter(forms, installation);
  const { anna, bruno, carla } = writer;
  const holidays = writer.holidays();
  writer.expenses();
  writer.damage();
  writer.order('Material < 50 Franken & Kleinteile', 60, null);
  writer.order(LONG_TITLE, 70);
  writer.order('Parkkarte (alt)', 400).hiddenFor.add(carla.id).add(anna.id);
  // order publishes what it makes, so this one is taken back afterwards to have an unpublished
  // template.
  writer.order('Schlüssel bestellen', 10).is_published = false;

  const request = (owner: Person, days: number, month: number) => {
    // Next year keeps the holidays in the future on whatever day the story is written.
    const year = new Date().getFullYear() + 1;
    // The extra 0.1 puts the creation about two and a half hours before the submission, which send
    // dates at the plain number of days.
    return answer(forms.addFill(holidays, owner, daysAgo(days + 0.1)), [
      { content_from: `${year}-${month}-3`, content_until: `${year}-${month}-9` },
      { content: 5 },
      { content: 'Lea Meier' },
    ]);
  };
  send(request(carla, 30, 2), 30, [bruno, anna], (fill) =>
    toggleProcessed(fill, anna, daysAgo(27)),
  );
  send(request(carla, 14, 4), 14, [bruno, anna]);
  send(request(carla, 9, 7), 9, [bruno], (fill) => {
    const explanation_message = 'In dieser Woche ist das halbe Team weg.';
    const created_at = daysAgo(7);
    review(fill, { person: anna, response_state: 'rejected', explanation_message, created_at });
  });
  send(request(carla, 4, 8), 4, [bruno], ({ comments }) => {
    const question = createComment(
      installation.nextId(),
      anna,
      'Ist das mit dem Team besprochen?',
      {
        created_at: daysAgo(2),
      },
    );
    const given = { parent_comment: question.id, created_at: daysAgo(1) };
    comments.push(question, createComment(installation.nextId(), carla, 'Ja, danke!', given));
  });
  send(request(pick(installation.people, 11), 2, 9), 2, []);
  // Without send, this one remains the draft that addFill made.
  request(carla, 1, 10);

  if (installation.isLarge) {
    writeMany(forms, writer, holidays);
  }
}

/** Anna's draft with a page of 100 fields has the address "forms/fills/100/100". */
function writeMany(forms: FormsState, writer: TemplateWriter, holidays: Template): void {
  // Replaces the drawn id by a fixed one. The installation counts from 1001, so 100 can't meet a
  // drawn id.
  Object.assign(forms.addFill(writer.inventory(), writer.anna), { id: 100 });
  for (let index = 1; index <= 300; index++) {
    writer.order(`Bestellung Lieferant ${index}`, 100 + index);
    // Submitted 51 to 350 days ago, with Bruno's approval alone.
    send(forms.addFill(holidays, writer.carla, daysAgo(50 + index)), 50 + index, [writer.bruno]);
  }
}

/** Answers the fields in their order. */
function answer(fill: Fill, answers: readonly Answer[]): Fill {
  // The index runs on over all pages and skips info items. For a holiday request, answer 0 goes to
  // the period, 1 to the working days and 2 to the deputy; the remark has none and stays unset.
  fieldsOf(fill.template).forEach(({ item }, index) => {
    if (answers[index]) {
      fill.answers.set(item.id, answers[index]);
    }
  });
  return fill;
}

function send(fill: Fill, days: number, approvers: readonly Person[], then?: (fill: Fill) => void) {
  submit(fill, daysAgo(days));
  approvers.forEach((person, index) => {
    // One day passes between steps. With 30 days, Bruno approves 29 days ago and Anna 28, which
    // leaves day 27 for the processing. Approvers must be listed in the order of the template's
    // review groups.
    const created_at = daysAgo(days - index - 1);
    review(fill, { person, response_state: 'approved', explanation_message: '', created_at });
  });
  then?.(fill);
  // Can only clear the flag, not set it: outcomes of requests sent ten or more days ago count as
  // seen. It runs last, so it also covers what the final step changed.
  fill.isOutcomeUnseen &&= days < 10;
}
