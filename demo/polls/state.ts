/*
 * Holds the polls of an installation, hands out their ids and decides who may do what. A new state
 * is filled by writeStory before anyone gets to see it. The rights build on two questions:
 * canManage looks at the owner and the authors of the main channel, isRecipient at a list of
 * people or the receivers of the channels. Channels are looked up in the news state at each call,
 * so a change there takes effect at once.
 */
import { featureState, type Installation, type StoredFile } from '../frame/installation.ts';
import { type Channel, isAuthor, isReceiver } from '../news/channels.ts';
import { newsOf } from '../news/state.ts';
import type { Person } from '../people.ts';
import {
  FIRST_SETTINGS,
  isPublic,
  type Item,
  type Page,
  type Poll,
  type Settings,
  UNPUBLISHED,
  type Upload,
  type Video,
} from './poll.ts';
import { writeStory } from './story.ts';

type Kind = Item['type'] | 'poll' | 'page' | 'option' | 'upload';

/** The polls of one company, and who may do what with them. */
export class PollState {
  /** The newest first. */
  polls: readonly Poll[] = [];
  /** The push messages that would have gone out. */
  readonly reminders: { readonly pollId: number; readonly to: readonly number[] }[] = [];

  private readonly _installation: Installation;
  /**
   * Each kind counts for itself from 1, so a poll and a page may share a number.
   */
  private readonly _lastIds = new Map<Kind, number>();

  constructor(installation: Installation) {
    this._installation = installation;
    // Has to come after the installation is set, because the story keeps files and asks for
    // recipients through this state.
    writeStory(this, installation);
  }

  nextId(kind: Kind): number {
    const id = (this._lastIds.get(kind) ?? 0) + 1;
    this._lastIds.set(kind, id);
    return id;
  }

  /**
   * Gives ids to the poll and its pages only; the items must bring theirs. The poll starts as a
   * draft.
   */
  add(owner: Person, settings: Partial<Settings>, pages: readonly (readonly Item[])[]): Poll {
    const poll: Poll = {
      id: this.nextId('poll'),
      owner,
      settings: { ...FIRST_SETTINGS, ...settings },
      publication: UNPUBLISHED,
      pages: pages.map((items) => this.createPage(items)),
      participations: new Map(),
      hiddenFor: new Set(),
      remindedAt: 0,
    };
    this.polls = [poll, ...this.polls];
    return poll;
  }

  createPage(items: readonly Item[] = []): Page {
    return { id: this.nextId('page'), items };
  }

  /** The item under new ids. */
  copy(item: Item): Item {
    const id = this.nextId(item.type);
    if (item.type !== 'multiple_choice') {
      return { ...item, id };
    }
    // Answers refer to options by id, so a copy needs new ones here as well.
    const options = item.options.map((option) => ({ ...option, id: this.nextId('option') }));
    return { ...item, id, options };
  }

  find(id: number): Poll | undefined {
    return this.polls.find((poll) => poll.id === id);
  }

  keep(file: StoredFile): Upload {
    return { id: this.nextId('upload'), name: file.name, url: this._installation.keepFile(file) };
  }

  keepVideo(file: StoredFile): Video {
    return { video: this._installation.keepFile(file), thumbnail: '', is_transcoded: true };
  }

  /**
   * Undefined for an unknown id, which the callers take as a channel without receivers or authors.
   */
  channel(id: number | null): Channel | undefined {
    return newsOf(this._installation).channels.find((channel) => channel.id === id);
  }

  isRecipient({ settings }: Poll, person: Person): boolean {
    // A list of people replaces the channels altogether; otherwise being a receiver of one channel
    // is enough.
    if (settings.is_custom_permission_users) {
      return settings.custom_permission_users.includes(person.id);
    }
    return [settings.permission_channel, ...settings.additional_channels].some((id) => {
      const channel = this.channel(id);
      return channel && isReceiver(channel, person);
    });
  }

  recipientsOf(poll: Poll): Person[] {
    return this._installation.people.filter((person) => this.isRecipient(poll, person));
  }

  canManage({ owner, settings }: Poll, person: Person): boolean {
    const channel = this.channel(settings.permission_channel);
    const isShared = !settings.is_ownly_owner_permission && !!channel;
    // Compares the objects, not their ids, so the person has to come from the same installation.
    return owner === person || (isShared && isAuthor(channel, person));
  }

  canEdit(poll: Poll, person: Person): boolean {
    // Even a publishing date still ahead or a single unfinished participation ends editing, also
    // for the owner.
    const isUntouched = !poll.publication.publishing_date && !poll.participations.size;
    return isUntouched && this.canManage(poll, person);
  }

  canAnalyze(poll: Poll, person: Person): boolean {
    const hasCompleted = !!poll.participations.get(person.id)?.is_completed;
    return this.canManage(poll, person) || (poll.settings.is_public_result && hasCompleted);
  }

  /** A link opens every poll that is not a draft, also for those who are not asked. */
  canOpen(poll: Poll, person: Person): boolean {
    return !!poll.publication.publishing_date || this.canManage(poll, person);
  }

  /**
   * Narrower than canOpen: a poll that opens by link may be absent here. Hidden polls stay in the
   * list, as hiddenFor is not consulted.
   */
  listOf(person: Person): Poll[] {
    return this.polls.filter(
      (poll) => this.canManage(poll, person) || (isPublic(poll) && this.isRecipient(poll, person)),
    );
  }
}

export const pollsOf = featureState((installation) => new PollState(installation));
