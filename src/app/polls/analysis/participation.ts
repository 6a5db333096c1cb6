import { PollAnalyzeOverview, PollParticipants, PollParticipationGroup } from '../poll.model';

/** The keys of the texts, in the order in which the groups are shown. */
export const GROUP_LABELS: Readonly<Record<PollParticipationGroup, string>> = {
  completed: 'poll_analyze.participations_completed',
  started: 'poll_analyze.participations_started',
  not_started: 'poll_analyze.participations_none',
};

/** In percent. The order of the divisions decides how halves are rounded. */
export function shareOf(count: number, total: number): number {
  return total ? count / (total / 100) : 0;
}

export function participantsOf(overview: PollAnalyzeOverview): Required<PollParticipants> {
  const read = <K extends keyof PollParticipants>(key: K) =>
    (overview.participants_info[key] ?? overview[key] ?? []) as NonNullable<PollParticipants[K]>;
  return {
    received: read('received'),
    completed: read('completed'),
    started: read('started'),
    not_started: read('not_started'),
    hidden: read('hidden'),
    inactive: read('inactive'),
    completed_info: read('completed_info'),
  };
}
