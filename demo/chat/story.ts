/*
 * Fills a chat state with invented groups and direct chats, using the state's own calls for
 * opening, writing and reading. A chat is opened at a time in the past, gets its messages from
 * oldest to newest, and then a reading time for its members; one direct chat is left empty. Times
 * are given as distances back from one start moment and become texts in a single helper. The chats
 * are not created in order of age: the group opened 90 days ago comes last.
 */
import type { Installation } from '../frame/installation.ts';
import { createPdf } from '../frame/pdf.ts';
import { DAY, HOUR, MINUTE } from '../frame/time.ts';
import { FORMER_COLLEAGUE, type Person, pick, scatter } from '../people.ts';
import type { Chat, ChatState, Message, MessageContent } from './state.ts';
import { formatTime } from './time.ts';

const SMALL_TALK = [
  'Guten Morgen! Wer öffnet heute den Laden?',
  'Ich bin in zehn Minuten da.',
  'Die Lieferung aus Lugano ist angekommen. Es fehlen zwei Kisten, ich habe schon nachgefragt.',
  'Danke 👍',
  'Kann jemand am Freitag meine Schicht übernehmen? Ich würde dafür den Montag machen.',
  'Je peux le faire.',
  'Kaffee ist fertig ☕',
  'Der Kunde mit dem blauen Tandem kommt erst nächste Woche.',
  'Bitte denkt an die Inventur:\n1. Schläuche\n2. Bremsbeläge\n3. Ketten',
  'Perfetto, grazie!',
  'Hat jemand den grossen Drehmomentschlüssel gesehen?',
  'Liegt in der Werkstatt, hinten links.',
];

interface Cast {
  readonly anna: Person;
  readonly bruno: Person;
  readonly carla: Person;
  readonly others: readonly Person[];
}

/** Fills the chats of the first day. */
export function tellStory(installation: Installation, state: ChatState): void {
  // The first three people play the named parts, so the installation needs at least three; the
  // tuple type is not checked at run time.
  const [anna, bruno, carla] = installation.people as [Person, Person, Person];
  // The slice comes before the filter, so hidden people shorten the list: with 10 hidden among 55
  // taken, 45 remain. The methods below take fixed ranges of it: the first three for the workshop,
  // the next two for the party, and the answering colleague from the sixth on.
  const others = installation.people.slice(5, 60).filter(({ is_hidden }) => !is_hidden);
  const story = new Story(installation, state, { anna, bruno, carla, others });
  story.workshop();
  story.party();
  story.directChats();
  story.pastChats();
}

class Story {
  private readonly _installation: Installation;
  private readonly _state: ChatState;
  private readonly _cast: Cast;
  /**
   * Taken once, so that equal distances give equal times and the order of messages does not depend
   * on how long the building takes.
   */
  private readonly _start = Date.now();

  constructor(installation: Installation, state: ChatState, cast: Cast) {
    this._installation = installation;
    this._state = state;
    this._cast = cast;
  }

  /** The long one. */
  workshop(): void {
    const { anna, bruno, carla, others } = this._cast;
    const count = this._installation.isLarge ? 2200 : 180;
    const step = 70 * MINUTE;
    const members = [bruno, carla, ...others.slice(0, 3)];
    // One step earlier than the first message. With 180 messages the group opens 185 × 70 minutes
    // ago, about nine days; with 2200 it is about 107 days.
    const opened = (count + 5) * step;
    const chat = this._state.createGroup(anna, members, 'Werkstatt & Laden', this._ago(opened));
    chat.subtitle = 'Schichten, Lieferungen, Kaffee';
    chat.image = '/media/news/tools-1.webp';
    this._say(chat, bruno, opened - step, 'Der Ersatzschlüssel hängt hinter dem Kalender.');
    for (let index = 0; index < count; index++) {
      // The distance shrinks by one step per message: of 180, the first is 183 steps old and the
      // last 4 steps, which is 4 hours 40 minutes. Pictures come with index 7, 47, 87, 127 and
      // 167.
      this._say(chat, pick(chat.members, scatter(index, 3)), (count + 3 - index) * step, {
        text: pick(SMALL_TALK, index),
        images: index % 40 === 7 ? [`/media/news/bike-${index}.webp`] : [],
      });
    }
    // Must stay later than the last message, 4 hours 40 minutes ago, if the whole chat is to lie
    // before the members' reading.
    this._readAll(chat, 3 * HOUR);
  }

  /** The one with everything that a message can carry. */
  party(): void {
    const { anna, bruno, carla, others } = this._cast;
    const members = [anna, carla, ...others.slice(3, 5), FORMER_COLLEAGUE];
    const chat = this._state.createGroup(bruno, members, 'OK <Sommerfest>', this._ago(9 * DAY));
    chat.administrators.add(anna);
    const name = 'Einkaufsliste Sommerfest am See.pdf';
    const content = createPdf(['Einkaufsliste', '40 Bratwürste', '12 Brote']);
    // The file is kept before anything is said, because the message further down refers to it by
    // the returned path.
    const path = this._installation.keepFile({ name, type: 'application/pdf', content });
    this._say(chat, FORMER_COLLEAGUE, 8 * DAY, 'Den Grill habe ich reserviert.');
    // Odd numbers give party and even ones lake: party-1, lake-2, and so on up to lake-6.
    this._say(chat, bruno, 3 * DAY, {
      text: 'So sah es letztes Jahr aus:',
      images: [1, 2, 3, 4, 5, 6].map((n) => `/media/news/${n % 2 ? 'party' : 'lake'}-${n}.webp`),
    });
    this._say(chat, anna, 2 * DAY, {
      text: '',
      files: [{ path, name }],
      documents: [
        { type: 'file', id: 1 },
        { type: 'folder', id: 2 },
        { type: 'file', id: 0 },
      ],
    });
    this._say(chat, bruno, DAY + HOUR, { text: 'Für die Spesen:', forms: [2], timeslots: [1] });
    // The returned message is held because the reply below refers to the object itself, not to an
    // id.
    const answered = this._say(chat, carla, DAY, 'Wer bringt den Kaffee mit?');
    this._say(chat, anna, 2 * HOUR, { text: 'Das mache ich.', answered });
    // Splits the chat: the reply from two hours ago lies before this reading, the message from 40
    // minutes ago after it. Moving the call to the end would leave nothing newer than the reading.
    this._readAll(chat, 100 * MINUTE);
    this._say(chat, bruno, 40 * MINUTE, {
      text: 'Das Wetter hält: https://wetter.example/zuerich',
      isForwarded: true,
    });
  }

  directChats(): void {
    const { anna, bruno, carla, others } = this._cast;
    const plans = this._state.directChat(anna, carla, this._ago(2 * DAY));
    this._say(plans, anna, DAY + HOUR, 'Hallo Carla, hast du am Montag Zeit für die Sitzung?');
    this._say(plans, carla, DAY, 'Yes, from ten o’clock.');
    this._say(plans, anna, 5 * HOUR, 'Danke, bis dann!');
    this._readAll(plans, 4 * HOUR);

    const order = this._state.directChat(bruno, anna, this._ago(6 * DAY));
    this._say(order, bruno, 5 * DAY, { text: '', images: ['/media/news/parcels-2.webp'] });
    this._readAll(order, 4 * DAY);

    // Starts behind the five people already used in the groups and relies on finding somebody
    // there without any absences.
    const colleague = others.slice(5).find(({ absences }) => !absences.length) as Person;
    // The state remembers the same person who promises in the chats below to answer.
    this._state.answeringColleague = colleague;
    for (const person of [anna, bruno, carla]) {
      const chat = this._state.directChat(colleague, person, this._ago(4 * DAY));
      this._say(chat, colleague, 3 * DAY, 'Schreib mir, wenn du etwas brauchst. Ich antworte!');
      this._readAll(chat, 2 * DAY);
    }
    // Opened, and never written in.
    this._state.directChat(carla, pick(others, 0), this._ago(DAY));
  }

  pastChats(): void {
    const { anna, bruno, carla } = this._cast;
    for (const person of [anna, carla]) {
      const chat = this._state.directChat(FORMER_COLLEAGUE, person, this._ago(60 * DAY));
      this._say(chat, FORMER_COLLEAGUE, 50 * DAY, 'Alles Gute, es war schön mit euch!');
      this._readAll(chat, 49 * DAY);
    }
    const move = this._state.createGroup(anna, [bruno, carla], 'Umzug Lager', this._ago(90 * DAY));
    this._say(move, bruno, 80 * DAY, 'Die letzte Palette ist drüben.');
    this._readAll(move, 79 * DAY);
    // Archiving is kept per person: for Bruno, the third in the group, the chat stays unarchived.
    move.archivedBy.add(anna).add(carla);
  }

  private _say(chat: Chat, owner: Person, ago: number, said: string | MessageContent): Message {
    // A bare string is short for a message that carries text alone.
    const content = typeof said === 'string' ? { text: said } : said;
    return this._state.write(chat, owner, content, this._ago(ago));
  }

  private _readAll(chat: Chat, ago: number): void {
    chat.members.forEach((member) => this._state.read(chat, member, this._ago(ago)));
  }

  /** The app takes the colours of names from a chat's time; they stay the same at every start. */
  private _ago(time: number): string {
    // Rounds down to a multiple of 128 milliseconds and adds 116, so the remainder by 128 is the
    // same for each time. A moment of 1000 gives 7 × 128 + 116 = 1012. The shift is at most 116
    // milliseconds forward or 11 back, too little to change the order of messages that lie minutes
    // apart.
    return formatTime(Math.floor((this._start - time) / 128) * 128 + 116);
  }
}
