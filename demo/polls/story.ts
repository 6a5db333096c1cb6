/*
 * Fills a new PollState with sample polls: drafts, coming, running, closed and past ones, with
 * answers. Each is built from items that already have ids, added to the state, then published
 * relative to today by a number of days. Only after that do people answer, since recipients depend
 * on the settings and the time of an answer on the publishing date. The answers are drawn from the
 * ids of person and item through scatter and pick.
 */
import type { Installation } from '../frame/installation.ts';
import { createPdf } from '../frame/pdf.ts';
import { DAY, inDays } from '../frame/time.ts';
import { type Person, pick, scatter } from '../people.ts';
import {
  type Information,
  itemsOf,
  type MultipleChoice,
  NO_ANSWER,
  participate,
  type Poll,
  type Publication,
  type Question,
  UNPUBLISHED,
  type Upload,
} from './poll.ts';
import type { PollState } from './state.ts';

/** Those one signs in as have answered only where the story says so. */
const CAST_SIZE = 5;
/**
 * Answers directly through _answer, without being looked up among the recipients.
 */
const FORMER_COLLEAGUE = 99_999;
const LARGE_COUNT = 500;
const [NEWS, SAFETY, CANTEEN, WORKSHOP, LEISURE] = [1, 2, 3, 5, 9];
/**
 * Includes a line break, an ampersand and a lone angle bracket, which must survive wherever text
 * is shown or exported.
 */
const REMARKS = [
  'Gerne wieder so wie letztes Jahr.',
  'Bitte nicht an einem Montag & nicht vor 8 Uhr.',
  'Pour moi, tout va bien. Merci !',
  'Mehr Zeit für die Pause wäre schön.\nSonst passt alles.',
  'Va benissimo così <3',
];

/** The polls of the first day: one in each state. */
export function writeStory(state: PollState, installation: Installation): void {
  const story = new Story(state, installation);
  // The order decides ids and places. The outing becomes poll 1 and the canteen poll 9, and as the
  // state puts the newest first, the outing ends up last. Another poll in between shifts all later
  // ids.
  story.writeOuting();
  story.writeFinished();
  story.writeComing();
  story.writeRunning();
  if (installation.isLarge) {
    story.writeMany();
  }
}

class Story {
  private readonly _state: PollState;
  private readonly _anna: Person;
  private readonly _bruno: Person;
  private readonly _carla: Person;

  constructor(state: PollState, { people }: Installation) {
    this._state = state;
    // The first three people play the named parts, so their order in the installation matters.
    [this._anna, this._bruno, this._carla] = people as [Person, Person, Person];
  }

  /** The one that posts link to. */
  writeOuting(): void {
    const programme = this._state.keep({
      name: 'Programm und Packliste für den Ausflug.pdf',
      type: 'application/pdf',
      content: createPdf(['Ausflug', 'Gute Schuhe, Regenjacke, Sonnencreme.']),
    });
    const welcome = this._information(
      'Ein Tag für alle',
      'Wir schliessen für einen Tag die Türen.\nDas Ziel bestimmt <b>ihr</b>.',
      { images: [this._picture('lake', 3)], attachments: [programme] },
    );
    const journey = this._choice('Wie reist du an?', [
      'Mit dem Zug',
      'Mit dem Velo',
      'Im Kleinbus',
    ]);
    const poll = this._state.add(
      this._anna,
      {
        title: 'Wohin geht der nächste Ausflug?',
        permission_channel: NEWS,
        is_public_result: true,
      },
      [
        [welcome, this._choice('Wohin möchtest du?', ['An den See', 'In die Berge', 'Ins Museum'])],
        [
          this._question('Was war letztes Jahr dein schönster Moment?', {
            is_photo_allowed: true,
            is_video_allowed: true,
            text_answer_max_length: 200,
          }),
        ],
        [journey],
      ],
    );
    this._publish(poll, -4, { closing_date: inDays(10), is_uncompletable: true });
    this._letAnswer(poll, 28, 6);
    // Counts as having completed twice; _answer itself sets no more than 1.
    this._answer(poll, FORMER_COLLEAGUE, true).completed_count = 2;

    // One seat in the minibus is left.
    const bus = journey.options[2]!;
    // Has to follow all answers, as it counts the completed ones that chose the minibus. With 7
    // seats taken, the limit becomes 8.
    const taken = [...poll.participations.values()].filter(
      ({ choices, is_completed }) => is_completed && choices.get(journey.id)?.includes(bus.id),
    );
    const options = journey.options.with(2, { ...bus, limit: taken.length + 1 });
    // Only the limit differs. Item and option ids stay, so the answers given above still match.
    poll.pages[2]!.items = [{ ...journey, options }];
  }

  /**
   * Three ways to be over: the first poll has passed its end date, the second its closing date,
   * and the third still runs but Carla has completed it.
   */
  writeFinished(): void {
    const past = this._short(this._bruno, 'Comment était la fête de Noël ?', NEWS);
    this._publish(past, -60, { publishing_date_until: inDays(-40) });
    this._letAnswer(past, 41, 2);

    const closed = this._short(this._anna, 'Rückmeldung zum Nothelferkurs', SAFETY);
    this._publish(closed, -30, { closing_date: inDays(-9) });
    this._letAnswer(closed, 35, 4);

    const done = this._state.add(
      this._anna,
      {
        title: 'Neue Arbeitskleidung: <Blau> & Grün, oder doch lieber etwas ganz anderes?',
        permission_channel: NEWS,
        is_ownly_owner_permission: false,
      },
      [[this._choice('Welche Farbe gefällt dir?', ['Blau', 'Grün', 'Grau & Orange'])]],
    );
    this._publish(done, -12);
    this._letAnswer(done, 44, 0);
    // Entered separately, because _letAnswer passes over ids up to 5.
    this._answer(done, this._carla.id, true);
  }

  writeComing(): void {
    // Never published, so it remains a draft, and its second page has no items.
    const draft = this._short(this._anna, 'Ideen für den Pausenraum', NEWS);
    draft.pages = [...draft.pages, this._state.createPage()];
    // Published 20 days ahead: it has a date already, so canOpen lets everyone in and canEdit
    // nobody.
    this._publish(this._short(this._anna, 'Wie war das Sommerfest?', NEWS), 20);
  }

  writeRunning(): void {
    const cards = this._short(this._bruno, 'Jassturnier: War es gut so?', LEISURE);
    cards.settings = { ...cards.settings, is_hideable: true };
    cards.hiddenFor.add(this._carla.id);
    this._publish(cards, -8);
    this._letAnswer(cards, 9, 1);

    const tools = this._short(this._anna, 'Das neue Werkzeug im Alltag', WORKSHOP);
    const custom_permission_users = [6, 11, 16, 21, 26];
    // Has to happen before _letAnswer, which asks for the recipients. From here on the five people
    // count instead of the channel, though the channel's authors still matter to canManage.
    tools.settings = {
      ...tools.settings,
      is_custom_permission_users: true,
      custom_permission_users,
    };
    this._publish(tools, -3);
    // Two complete it and one begins, which leaves two of the five without an answer.
    this._letAnswer(tools, 2, 1);

    const dishes = ['Rösti', 'Risotto', 'Linsencurry', 'Salatbuffet'];
    const canteen = this._state.add(
      this._bruno,
      {
        title: 'Was soll die Kantine öfter kochen?',
        permission_channel: CANTEEN,
        is_anonymous: true,
        is_hideable: true,
        is_public_result: true,
      },
      [
        [
          { ...this._choice('Was isst du gern?', dishes), is_multi_selectable: true },
          this._question('Was fehlt dir?', { is_optional: true }),
        ],
      ],
    );
    this._publish(canteen, -1);
    this._letAnswer(canteen, 17, 3);
  }

  writeMany(): void {
    for (let week = 1; week <= LARGE_COUNT; week++) {
      const poll = this._short(this._anna, `Wie war die Woche ${week}?`, pick([1, 3, 8, 9], week));
      // Week 1 lies 500 days back and week 500 one day, so all of them are published already.
      // Nobody answers them.
      this._publish(poll, week - LARGE_COUNT - 1);
    }
  }

  /**
   * One page with a required rating and an optional remark. Someone who has merely started such a
   * poll has therefore saved its only page without completing it.
   */
  private _short(owner: Person, title: string, permission_channel: number): Poll {
    const rating = this._choice('Wie zufrieden bist du?', ['Sehr', 'Es geht', 'Gar nicht']);
    const remark = this._question('Was möchtest du uns sagen?', { is_optional: true });
    return this._state.add(owner, { title, permission_channel }, [[rating, remark]]);
  }

  private _publish(poll: Poll, day: number, given: Partial<Publication> = {}): void {
    // Replaces the whole publication, so nothing of an earlier one remains. Negative days lie in
    // the past.
    poll.publication = { ...UNPUBLISHED, publishing_date: inDays(day), ...given };
  }

  /**
   * Takes recipients in the order of the people. With 28 and 6, the first 28 complete the poll and
   * the next 6 only start. If there are fewer recipients, fewer answer, without an error.
   */
  private _letAnswer(poll: Poll, completed: number, started: number): void {
    this._state
      .recipientsOf(poll)
      .filter(({ id }) => id > CAST_SIZE)
      .slice(0, completed + started)
      .forEach(({ id }, index) => this._answer(poll, id, index < completed));
  }

  private _answer(poll: Poll, personId: number, isCompleted: boolean) {
    const participation = participate(poll, personId);
    // Whoever has only started gets no further than the first page, and items of later pages stay
    // unanswered.
    const pages = isCompleted ? poll.pages : poll.pages.slice(0, 1);
    pages.forEach(({ id }) => participation.savedPages.add(id));
    for (const item of itemsOf({ ...poll, pages })) {
      // Item 7 draws with 70 and 71, item 8 with 80 and 81. Salts must stay below 10, or
      // neighbouring ids would share throws.
      const throwOf = (salt: number) => scatter(personId, item.id * 10 + salt);
      if (item.type === 'multiple_choice') {
        // The first option is liked best.
        const liked = [item.options[0]!, ...item.options];
        // Two throws for a multiple selection may hit the same option; the set below then leaves
        // one id.
        const salts = item.is_multi_selectable ? [0, 1] : [0];
        const ids = salts.map((salt) => pick(liked, throwOf(salt)).id);
        participation.choices.set(item.id, [...new Set(ids)]);
      } else if (item.type === 'question' && (!item.is_optional || throwOf(0) % 3 === 0)) {
        const hasPhoto = item.is_photo_allowed && personId % 6 === 0;
        const images = hasPhoto ? [this._picture('party', personId)] : [];
        // Uses another throw than the one that decides whether an optional question is answered,
        // which happens when throwOf(0) is divisible by 3.
        const content = pick(REMARKS, throwOf(1));
        participation.answers.set(item.id, { ...NO_ANSWER, content, images });
      }
    }
    // Answers are dated from the publishing date, less than half a day after it, so _publish has
    // to come first.
    const start = Date.parse(poll.publication.publishing_date ?? '');
    participation.updated_at = new Date(start + (scatter(personId, 1) % (DAY / 2))).toISOString();
    participation.is_completed = isCompleted;
    participation.completed_count = Number(isCompleted);
    return participation;
  }

  /**
   * Points to a picture under /media/news/ and keeps no file, but takes its id from the same count
   * as real uploads.
   */
  private _picture(scene: string, number: number): Upload {
    const name = `${scene}-${number}.webp`;
    return { id: this._state.nextId('upload'), name, url: `/media/news/${name}` };
  }

  private _information(title: string, content: string, given: Partial<Information>): Information {
    const id = this._state.nextId('information');
    const media = { video: null, images: [], attachments: [] };
    return { type: 'information', id, title, content, ...media, ...given };
  }

  /**
   * By default a required question that takes text only; what is given overrides this.
   */
  private _question(content: string, given: Partial<Question>): Question {
    return {
      type: 'question',
      id: this._state.nextId('question'),
      content,
      is_text_allowed: true,
      is_photo_allowed: false,
      is_video_allowed: false,
      is_optional: false,
      text_answer_max_length: null,
      ...given,
    };
  }

  /**
   * Options are counted across all polls, so an option id is unique without its item.
   */
  private _choice(content: string, labels: readonly string[]): MultipleChoice {
    return {
      type: 'multiple_choice',
      id: this._state.nextId('multiple_choice'),
      content,
      is_multi_selectable: false,
      is_optional: false,
      options: labels.map((content) => ({
        id: this._state.nextId('option'),
        content,
        limit: null,
      })),
    };
  }
}
