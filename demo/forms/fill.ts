import type { Comment } from '../comments/comments.ts';
import { now } from '../frame/time.ts';
import type { Person } from '../people.ts';
import { type Answer, isAnswered } from './answers.ts';
import { fieldsOf, type Group, groupsOf, type Member, type Template } from './template.ts';

export interface Review {
  readonly group: number;
  readonly person: Person;
  readonly response_state: 'approved' | 'rejected';
  readonly explanation_message: string;
  readonly created_at: string;
}

export interface Fill {
  readonly id: number;
  readonly template: Template;
  readonly owner: Person;
  readonly created_at: string;
  /** By the id of the item. */
  readonly answers: Map<number, Answer>;
  readonly reviews: Review[];
  readonly comments: Comment[];
  /** The ids of those who don't want to see it. */
  readonly hiddenFor: Set<number>;
  state: 'draft' | 'review' | 'rejected' | 'approved' | 'processed';
  submitted_at: string | null;
  /** The group whose turn it is. */
  activeGroup: Group | null;
  /** Whom the filler chose, by the id of the group. */
  choices: Map<number, readonly Member[]>;
  processed: { readonly person: Person; readonly created_at: string } | null;
  /** The review is over, and the filler hasn't looked since. */
  isOutcomeUnseen: boolean;
  /** The PDF is ready once its state was asked for so many more times. */
  pdf: { readonly url: string; asksLeft: number } | null;
}

export function isMember(fill: Fill, group: Group, person: Person): boolean {
  const members = [...(fill.choices.get(group.id) ?? []), ...group.members];
  return members.some((member) => member.person === person);
}

/** The groups in which the person has a say; a draft is nobody's business but the filler's. */
export function placesOf(fill: Fill, person: Person): Group[] {
  const groups = fill.state === 'draft' ? [] : groupsOf(fill.template);
  return groups.filter((group) => isMember(fill, group, person));
}

export function isTurnOf(fill: Fill, person: Person, type: Group['group_type']): boolean {
  return fill.activeGroup?.group_type === type && isMember(fill, fill.activeGroup, person);
}

export function incompletenessOf(fill: Fill): { page: number; item: number }[] {
  return fieldsOf(fill.template)
    .filter(({ item }) => item.is_required && !isAnswered(item, fill.answers.get(item.id)))
    .map(({ page, item }) => ({ page: page.id, item: item.id }));
}

export function submit(fill: Fill, submitted_at = now()): void {
  fill.submitted_at = submitted_at;
  passOn(fill);
}

/** One member decides for the whole group, and one rejection ends the fill. */
export function review(fill: Fill, given: Omit<Review, 'group'>): void {
  fill.reviews.push({ ...given, group: fill.activeGroup?.id ?? 0 });
  if (given.response_state === 'approved') {
    passOn(fill);
  } else {
    fill.state = 'rejected';
    fill.activeGroup = null;
  }
  fill.isOutcomeUnseen = fill.state !== 'review';
}

export function toggleProcessed(fill: Fill, person: Person, created_at = now()): void {
  fill.processed = fill.processed ? null : { person, created_at };
  fill.state = fill.processed ? 'processed' : 'approved';
}

function passOn(fill: Fill): void {
  const groups = groupsOf(fill.template);
  fill.activeGroup = groups[groups.findIndex(({ id }) => id === fill.activeGroup?.id) + 1] ?? null;
  fill.state = fill.activeGroup?.group_type === 'review' ? 'review' : 'approved';
}
