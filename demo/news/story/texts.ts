/*
 * Composes the texts of a demo company's posts, remarks and shares from fixed lists in four
 * languages, so that the same number leads to the same text each time. composeDraft turns a post's
 * number into a topic, one of its stories and an ending, then fills the words in braces from
 * common lists or from those of the topic's language. Remarks, answers and share titles are
 * finished sentences that only get picked. No state is kept between calls, so they may come in any
 * order, but changing the order or length of a list changes the results.
 */
import { FIRST_NAMES, LOCATIONS, pick, scatter } from '../../people.ts';
import type { Scene } from './pictures.ts';

/**
 * WORDS, REMARKS, ANSWERS and SHARE_TITLES need an entry for each member, so a fifth language does
 * not compile until all four know it. The compiler checks neither which words a language has
 * inside WORDS nor the separate list that translate uses.
 */
export type Language = 'de' | 'en' | 'fr' | 'it';

/** Something that people write about, again and again. */
interface Topic {
  /**
   * Chooses the lists in WORDS that fill the braces, so it must be the language in which the
   * stories and endings are written. First names, places and numbers come from common lists
   * instead.
   */
  readonly language: Language;
  /**
   * Not translated with the texts: 'Aktuell' is the channel of German, Italian, English and French
   * topics alike.
   */
  readonly channel: string;
  /**
   * Belongs to the topic and not to a single story, so all stories of a topic have to suit the
   * same scene.
   */
  readonly scene: Scene;
  /** The texts are written in Markdown. */
  readonly isMarkdown?: boolean;
  /**
   * composeDraft takes these in turn, one further each round, so with three stories the first
   * comes back in the fourth round. At least one is needed, because picking from an empty list
   * gives undefined, which cannot be taken apart into title and text.
   */
  readonly stories: readonly (readonly [title: string, text: string])[];
  /** What may stand below any of the stories. */
  readonly endings: readonly string[];
}

/** The text of a post before anybody has posted it. */
export interface Draft extends Pick<Topic, 'language' | 'channel' | 'scene'> {
  readonly title: string;
  /**
   * Story and ending in one string, with a blank line between them and the braces filled.
   */
  readonly text: string;
  /**
   * Set in every draft, unlike in Topic: composeDraft puts false where the topic says nothing.
   */
  readonly isMarkdown: boolean;
}

// What stands for a word in braces, so that the same sentence tells something else each time.
const WORDS: Readonly<Record<Language, Readonly<Record<string, readonly string[]>>>> = {
  de: {
    day: ['Montag', 'Dienstag', 'Mittwoch', 'Donnerstag', 'Freitag'],
    hour: ['8.30 Uhr', '10 Uhr', '13.15 Uhr', '15 Uhr', '16.45 Uhr'],
    dish: [
      'Älplermagronen mit Apfelmus',
      'Geschnetzeltes mit Rösti',
      'Linsencurry mit Basmatireis',
      'Kürbisrisotto',
      'Fischknusperli mit Kartoffelsalat',
      'Gemüselasagne',
      'Capuns mit Salsiz',
    ],
    item: [
      'Kindersitz fürs Velo',
      'Esstisch aus Eiche',
      'Kaffeemaschine, frisch revidiert',
      'Wanderschuhe, Grösse 42',
      'zwei Balkonstühle',
      'Holzeisenbahn mit viel Zubehör',
      'Schlitten für zwei',
    ],
  },
  en: {
    day: ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday'],
    hour: ['8:30', '10:00', '13:15', '15:00', '16:45'],
    item: [
      'a desk lamp',
      'a guitar for beginners',
      'garden chairs',
      'a tent for three',
      'a juicer',
    ],
  },
  fr: {
    day: ['lundi', 'mardi', 'mercredi', 'jeudi', 'vendredi'],
    hour: ['8h30', '10h', '13h15', '15h', '16h45'],
    dish: [
      'Papet vaudois',
      'Émincé de veau et rösti',
      'Curry de lentilles',
      'Risotto à la courge',
      'Filets de perche',
      'Gratin de cardons',
    ],
    item: [
      'une poussette légère',
      'un vélo d’enfant 20 pouces',
      'une étagère en sapin',
      'des skis de fond',
      'un service à fondue',
    ],
  },
  it: {
    day: ['lunedì', 'martedì', 'mercoledì', 'giovedì', 'venerdì'],
    hour: ['8.30', '10.00', '13.15', '15.00', '16.45'],
    dish: [
      'Polenta e brasato',
      'Risotto allo zafferano',
      'Gnocchi al pomodoro',
      'Insalata di farro',
      'Minestrone con pane di segale',
    ],
    item: [
      'una scrivania bianca',
      'un passeggino',
      'una macchina per la pasta',
      'due racchette da tennis',
      'una libreria in noce',
    ],
  },
};

/**
 * Order and count decide which number gets which text, so adding or moving a topic gives other
 * drafts to the same numbers. composeDraft steps through the 23 topics by 7, which reaches each of
 * them once per round only while the count is no multiple of 7. The words day, hour, item, name,
 * place and number can be used in all four languages, dish in German, French and Italian only.
 */
const TOPICS: readonly Topic[] = [
  {
    language: 'de',
    channel: 'Aktuell',
    scene: 'bike',
    stories: [
      [
        '{number} E-Bikes in einer Woche: {place} legt vor',
        'So viele Velos hat die Filiale noch nie ausgeliefert. Am {day} standen die Leute schon vor der Öffnung an.',
      ],
      [
        'Lastenvelos sind gefragt wie nie',
        'Vor allem Familien aus {place} fragen danach. Die Lieferzeit beträgt zurzeit {number} Tage.',
      ],
      [
        'Danke für einen starken Monat',
        'Vom Verkauf bis zur Werkstatt haben alle angepackt, und das sieht man auch an den Zahlen.',
      ],
      [
        'Viel Lob aus {place}',
        'In der Umfrage heisst es vor allem, dass wir uns für jede Beratung Zeit nehmen.',
      ],
    ],
    endings: ['Herzlichen Dank euch allen!', 'Weiter so!', 'Darauf dürfen wir stolz sein.', ''],
  },
  {
    language: 'fr',
    channel: 'Kantine',
    scene: 'plate',
    stories: [
      ['{dish} ce {day}', 'Servi dès 11h30, avec une petite salade.'],
      ['Le coup de cœur de {name}: {dish}', 'La recette vient de sa grand-mère.'],
      ['Au menu: {dish}', 'Il y en aura pour {number} personnes, ne tardez pas trop.'],
    ],
    endings: ['Bon appétit!', 'Aussi à l’emporter.', 'Sans gluten sur demande.'],
  },
  {
    language: 'de',
    channel: 'Werkstatt',
    scene: 'tools',
    isMarkdown: true,
    stories: [
      [
        'Bremsen: so vermeiden wir Reklamationen',
        'Bitte bei **jedem** Service:\n\n- Schrauben von Hand ansetzen\n- Drehmoment am Schlüssel einstellen\n- Probefahrt im Hof, immer mit Helm',
      ],
      [
        'Kurztipp von {name}: Ketten messen',
        '1. Kette reinigen\n2. An drei Stellen messen\n3. Wert auf der Auftragskarte notieren',
      ],
      [
        'Ordnung am Werkzeugwagen',
        'Am {day} haben wir {number} Minuten nach einem Schlüssel gesucht. Darum gilt ab jetzt:\n\n- Werkzeug zurück an die Wand\n- Defektes in die **rote Kiste**',
      ],
    ],
    endings: ['Fragen? {name} hilft gern.', 'Danke fürs Mitdenken!', ''],
  },
  {
    language: 'it',
    channel: 'Aktuell',
    scene: 'shop',
    stories: [
      [
        'La filiale di Lugano si rinnova',
        'Dopo tre settimane di lavori tutto è al suo posto: da {day} i clienti trovano le e-bike subito all’entrata.',
      ],
      [
        'Porte aperte a Lugano',
        'Si parte {day} alle {hour}, con un caffè e {number} bici da provare.',
      ],
      [
        'Benvenuta formazione!',
        'Da questo mese {name} insegna a chi comincia come si revisiona un motore elettrico.',
      ],
    ],
    endings: [
      'Passate a trovarci!',
      'Grazie a chi ha dato una mano.',
      'Altre notizie la settimana prossima.',
    ],
  },
  {
    language: 'de',
    channel: 'Marktplatz',
    scene: 'parcels',
    stories: [
      ['Zu verschenken: {item}', 'Abholen kann man es in {place}, am besten am {day}.'],
      ['Gesucht: {item}', 'Darf gern gebraucht sein.'],
      ['Günstig abzugeben: {item}', 'Kaum gebraucht, Preis nach Absprache.'],
    ],
    endings: ['Bei Interesse einfach kommentieren.', 'Meldet euch bei {name}.', 'Danke!'],
  },
  {
    language: 'en',
    channel: 'Aktuell',
    scene: 'desk',
    isMarkdown: true,
    stories: [
      [
        'Short break for the booking system on {day}',
        'It starts at **{hour}** and takes about {number} minutes.\n\n- save your work before\n- use the paper forms meanwhile\n- call **{name}** if something looks odd afterwards',
      ],
      [
        'New phones for all branches',
        'Our IT team brings them to {place} on {day}. Your contacts move along, you only need your password.',
      ],
      [
        'Faster internet in {place}',
        'Orders now open in a second instead of {number}. Please restart your device once, that is all.',
      ],
    ],
    endings: [
      'More about it: [questions and answers](https://www.seeblick.example/it/help)',
      'Thank you for your patience.',
    ],
  },
  {
    language: 'de',
    channel: 'Freizeit',
    scene: 'lake',
    stories: [
      [
        'Wanderung am {day}: Wer kommt mit?',
        'Treffpunkt ist um {hour} beim Bahnhof {place}. Gemütliches Tempo, lange Pause.',
      ],
      [
        'Feierabendrunde mit dem Velo',
        'Rund {number} Kilometer dem See entlang, danach gibt es etwas vom Grill.',
      ],
      ['Baden über Mittag', 'Das Wasser ist herrlich! {name} kennt die schönste Stelle.'],
    ],
    endings: [
      'Bei Regen verschieben wir um eine Woche.',
      'Kinder und Hunde sind willkommen.',
      'Schreibt kurz, ob ihr dabei seid.',
    ],
  },
  {
    language: 'fr',
    channel: 'Aktuell',
    scene: 'bike',
    stories: [
      [
        'Genève livre maintenant à domicile',
        'Depuis {day}, nos clients peuvent essayer leur vélo devant chez eux. Le premier tour a eu lieu sous la pluie, avec le sourire quand même.',
      ],
      ['Bienvenue à {name}!', 'L’équipe de {place} s’agrandit, et ça se fête.'],
      [
        'Un grand merci à l’équipe de {place}',
        '{number} messages de clients contents en une semaine, c’est un record.',
      ],
    ],
    endings: ['Rendez-vous {day} à {hour} pour un café à l’atelier.', 'Bravo!', ''],
  },
  {
    language: 'de',
    channel: 'Sicherheit',
    scene: 'sign',
    isMarkdown: true,
    stories: [
      [
        'Räumungsübung am {day} um {hour}',
        '1. Ruhe bewahren\n2. Den markierten Wegen folgen\n3. Am Sammelplatz bei der Teamleitung melden',
      ],
      [
        'Achtung: gefälschte Rechnungen per E-Mail',
        'Seit {day} sind schon {number} davon eingetroffen. Öffnet **keine Anhänge** von unbekannten Absendern und ruft im Zweifel zuerst an.',
      ],
      [
        'Der Hinterausgang in {place} ist gesperrt',
        'Der Weg über den Hof muss darum frei bleiben. Bitte stellt dort **keine Paletten** ab.',
      ],
    ],
    endings: ['Die Notfallnummer ist **intern 118**.', 'Fragen beantwortet {name}.'],
  },
  {
    language: 'it',
    channel: 'Kantine',
    scene: 'plate',
    stories: [
      ['Oggi in tavola: {dish}', 'Il pane lo ha fatto {name} questa mattina.'],
      ['{dish}: il piatto di {day}', 'Ne abbiamo preparate {number} porzioni.'],
    ],
    endings: ['Buon appetito!', 'Anche da asporto, basta portare il proprio contenitore.'],
  },
  {
    language: 'de',
    channel: 'Verkauf',
    scene: 'shop',
    stories: [
      [
        'Probefahrten ohne Wartezeit',
        'Am Wochenende gab es {number} Anfragen, aber nur wenige Velos standen bereit. Ab {day} reservieren wir sie im Kalender.',
      ],
      ['Aktion auf Helme bis {day}', 'Bitte weist bei jeder Beratung kurz darauf hin.'],
      [
        'Die häufigsten Fragen zu Leasingvelos',
        '{name} hat die Antworten auf einer Seite gesammelt. Sie liegt in {place} an der Kasse.',
      ],
    ],
    endings: ['Was sind eure Erfahrungen?', 'Danke für euren Einsatz!', ''],
  },
  {
    language: 'de',
    channel: 'Kantine',
    scene: 'plate',
    stories: [
      ['{dish} am {day}', 'Ab 11.30 Uhr, solange es hat.'],
      ['Heute: {dish}', 'Mit Salat vom Buffet und einem Stück Brot.'],
      [
        'Auf Wunsch von {name}: {dish}',
        'Wer später kommt: Wir stellen gern einen Teller auf die Seite.',
      ],
    ],
    endings: ['Neu auch zum Mitnehmen im Depotglas.', 'En Guete!', ''],
  },
  {
    language: 'fr',
    channel: 'Freizeit',
    scene: 'party',
    stories: [
      ['Soirée fondue {day}', 'On se retrouve à {hour}. Il reste {number} places.'],
      ['Tournoi de pétanque à {place}', 'Débutants bienvenus, {name} explique tout.'],
      [
        'Chorale: première répétition {day}',
        'Pas besoin de savoir lire les notes, l’envie suffit.',
      ],
    ],
    endings: [
      'Répondez en commentaire!',
      'Les familles sont les bienvenues.',
      'On compte sur vous.',
    ],
  },
  {
    language: 'de',
    channel: 'Logistik',
    scene: 'parcels',
    stories: [
      [
        'Lieferung aus {place} kommt erst am {day}',
        'Der Lastwagen steht im Stau. Wir rechnen mit {number} Paletten um {hour}.',
      ],
      ['Neue Scanner im Lager', 'Sie lesen die Etiketten auch bei schlechtem Licht.'],
      [
        'Tor {number} bleibt bis {day} geschlossen',
        'Plant für den Weg ins Hochregal bitte etwas mehr Zeit ein.',
      ],
    ],
    endings: ['{name} koordiniert.', 'Danke für eure Geduld!', 'Fragen bitte an die Disposition.'],
  },
  {
    language: 'en',
    channel: 'Freizeit',
    scene: 'party',
    stories: [
      ['Board games on {day} evening', 'We meet at {hour} in the break room, snacks included.'],
      ['English lunch table: join us!', 'No grammar, just good company. {name} saves you a seat.'],
      ['Photo walk through {place}', 'Bring any camera, your phone is fine too.'],
    ],
    endings: [
      'Leave a comment if you are in.',
      'There is room for {number} people.',
      'See you there!',
    ],
  },
  {
    language: 'de',
    channel: 'Büro',
    scene: 'desk',
    stories: [
      [
        'Spesen bis {day} einreichen',
        'Belege könnt ihr fotografieren, das Original braucht es nicht mehr.',
      ],
      ['Der grosse Drucker ist zurück', 'Er druckt jetzt beidseitig, ohne zu klemmen.'],
      ['Unsere Sitzungszimmer heissen neu nach Seen', 'Die Tafeln werden am {day} montiert.'],
    ],
    endings: ['Bei Fragen hilft {name}.', 'Vielen Dank!', ''],
  },
  {
    language: 'it',
    channel: 'Marktplatz',
    scene: 'parcels',
    stories: [
      ['Regalo {item}', 'Si può ritirare a {place}, {day} dopo le {hour}.'],
      ['Cerco {item}', 'Va bene anche di seconda mano.'],
      ['Vendo {item}', 'In ottimo stato, prezzo da concordare.'],
    ],
    endings: ['Scrivetemi nei commenti.', 'Grazie!'],
  },
  {
    language: 'de',
    channel: 'Aktuell',
    scene: 'lake',
    isMarkdown: true,
    stories: [
      [
        'Der neue Dienstplan auf einen Blick',
        'Am {day} haben wir mit Leuten aus allen Abteilungen zusammengesessen. Hier steht, was dabei herausgekommen ist.\n\n## Was sich ändert\n\n- Der Plan steht **drei Wochen** im Voraus\n- Tauschen geht direkt unter Kolleginnen und Kollegen\n- Die Frühschicht beginnt um 6.15 Uhr\n\n## Was gleich bleibt\n\nDie Pausen, die freien Wochenenden und der Kuchen am Freitag.',
      ],
      [
        'Unser Weg zu weniger Abfall',
        'Im letzten Jahr haben wir {number} Tonnen Karton entsorgt. Das geht besser:\n\n- Verpackungen gehen zurück an den Lieferanten\n- In der Kantine gibt es nur noch **Mehrweggeschirr**\n- Aus alten Schläuchen werden Taschen\n\n> «Am Anfang war ich skeptisch. Nach zwei Wochen will ich nicht mehr zurück.»\n> {name}, {place}',
      ],
    ],
    endings: [
      '## Wie es weitergeht\n\nWir probieren es {number} Wochen lang aus und fragen euch danach, was gut war und was nicht. Die Einzelheiten stehen in der [Übersicht](https://www.seeblick.example/intern/uebersicht).',
      '## Wie es weitergeht\n\nAm {day} um {hour} beantwortet {name} eure Fragen im grossen Saal. Wer nicht dabei sein kann, schreibt einen Kommentar.',
    ],
  },
  {
    language: 'fr',
    channel: 'Marktplatz',
    scene: 'parcels',
    stories: [
      ['À donner: {item}', 'À venir chercher à {place}, plutôt {day}.'],
      ['Je cherche {item}', 'Même un peu usé, cela ne fait rien.'],
      ['À vendre: {item}', 'En très bon état, prix à discuter.'],
    ],
    endings: ['Laissez un commentaire.', 'Merci!'],
  },
  {
    language: 'de',
    channel: 'Aktuell',
    scene: 'party',
    stories: [
      [
        '{name} feiert 25 Jahre bei uns',
        'Angefangen hat alles in der Werkstatt in {place}. Mit Kaffee und Kuchen haben wir am {day} angestossen.',
      ],
      ['Willkommen im Team, {name}!', 'Schon am ersten Tag in {place} war klar: Das passt.'],
      ['Lehrabschluss: Wir gratulieren!', 'Alle haben bestanden, {name} sogar mit Auszeichnung.'],
    ],
    endings: ['Wir wünschen alles Gute.', 'Sagt Hallo, wenn ihr euch über den Weg lauft!', ''],
  },
  {
    language: 'it',
    channel: 'Freizeit',
    scene: 'lake',
    stories: [
      ['In bici lungo il lago {day}', 'Partenza alle {hour} da {place}, ritmo tranquillo.'],
      ['Grigliata di fine settimana', 'Ognuno porta qualcosa, alla griglia pensa {name}.'],
      ['Corso di nuoto: ancora {number} posti', 'Adatto anche a chi comincia adesso.'],
    ],
    endings: ['Chi viene?', 'In caso di pioggia si rimanda.', 'Scrivetemi nei commenti.'],
  },
  {
    language: 'de',
    channel: 'Freizeit',
    scene: 'party',
    stories: [
      [
        'Fussball am {day}: Uns fehlt ein Goalie',
        'Los geht es um {hour} auf dem Platz hinter dem Lager.',
      ],
      ['Jassabend in {place}', 'Wir sind {number} Leute und haben noch Platz.'],
      ['Wer spielt in der Firmenband?', '{name} hat ein Schlagzeug, jetzt fehlt uns der Bass.'],
      ['Tauschbörse für Zimmerpflanzen', 'Am {day} in der Kantine. Töpfe sind vorhanden.'],
    ],
    endings: ['Meldet euch!', 'Zuschauen ist auch erlaubt.', ''],
  },
  {
    language: 'en',
    channel: 'Marktplatz',
    scene: 'parcels',
    stories: [
      ['Free to a good home: {item}', 'Pick up in {place}, preferably on {day}.'],
      ['Wanted: {item}', 'Second hand is fine.'],
      ['For sale: {item}', 'Hardly used, make me an offer.'],
    ],
    endings: ['Just leave a comment.', 'Thanks!'],
  },
];

/**
 * Returned as they are: no braces get filled here, so a {name} would be shown literally. The lists
 * may differ in length between the languages, but none may be empty, or the remark would be
 * undefined.
 */
const REMARKS: Readonly<Record<Language, readonly string[]>> = {
  de: [
    'Super, danke!',
    'Da bin ich gern dabei.',
    'Gilt das auch für die Lernenden?',
    'Endlich! Darauf haben wir lange gewartet.',
    'Sehr schön geworden 👏',
    'Ich habe am Mittwoch leider frei. Gibt es einen zweiten Termin?',
    'Weiss jemand, wo man sich anmeldet?',
    'Tolle Arbeit vom ganzen Team!',
  ],
  en: [
    'Great news, thanks!',
    'Count me in.',
    'Is there a second date?',
    'Well done, everybody 🎉',
    'Good to know.',
  ],
  fr: [
    'Bravo à toute l’équipe!',
    'Merci pour l’info.',
    'Je viens volontiers.',
    'Est-ce que c’est aussi valable à Genève?',
    'Quelle belle idée 😊',
  ],
  it: [
    'Complimenti!',
    'Ci sono anch’io.',
    'Grazie mille.',
    'Bellissimo!',
    'A che ora si comincia?',
  ],
};

/**
 * These have to fit below any remark, since composeRemark picks them by number and does not look
 * at what they reply to.
 */
const ANSWERS: Readonly<Record<Language, readonly string[]>> = {
  de: ['Ja, klar.', 'Ich frage nach und melde mich.', 'Gern geschehen!', 'Steht im Kalender.'],
  en: ['Yes, of course.', 'I will find out.', 'You are welcome!'],
  fr: ['Oui, bien sûr.', 'Je me renseigne.', 'Avec plaisir!'],
  it: ['Certo!', 'Mi informo e ti dico.', 'Con piacere!'],
};

/**
 * Taken in turn and not scattered, so two neighbouring numbers get different titles as long as a
 * language has at least two.
 */
const SHARE_TITLES: Readonly<Record<Language, readonly string[]>> = {
  de: ['Das könnte euch auch interessieren', 'Zum Nachmachen empfohlen', 'Schaut euch das an!'],
  en: ['You may like this', 'Worth a look'],
  fr: ['À ne pas manquer', 'Cela peut vous intéresser'],
  it: ['Da non perdere', 'Può interessare anche a voi'],
};

/** The text of the post with that number: always the same one, and hardly ever one like another. */
export function composeDraft(index: number): Draft {
  // Counts how often the whole list of topics has been gone through: posts 0 to 22 are round 0,
  // and post 23 opens round 1. The index has to be a whole number from 0 up, because a negative
  // one can make pick return undefined.
  const round = Math.floor(index / TOPICS.length);
  // Steps of 7 keep neighbours on different topics: posts 0, 1 and 2 get positions 0, 7 and 14,
  // which are German, French and English. As 7 and 23 have no common factor, a round visits each
  // topic exactly once. The shift by round * 3 makes the next round begin elsewhere: post 23 gets
  // (161 + 3) % 23 = 3 and not 0 again.
  const topic = pick(TOPICS, index * 7 + round * 3);
  // A topic without isMarkdown counts as plain text.
  const { language, channel, scene, isMarkdown = false } = topic;
  // Since a topic comes once a round, the round alone moves it on to its next story. Post 24 is in
  // round 1 and gets topic (168 + 3) % 23 = 10, the one for 'Verkauf', with its second story,
  // 'Aktion auf Helme bis {day}'. A topic with two stories starts over in round 2.
  const [title, story] = pick(topic.stories, round);
  // Scattered and not taken by round, so a story that comes back need not bring the same ending.
  // Salt 1 stays clear of the salts in fill, which are character codes and far higher.
  const ending = pick(topic.endings, scatter(index, 1));
  // The same word stands for the same thing in the whole post.
  const fill = (text: string) =>
    text.replace(/\{(\w+)\}/g, (_, word: string) =>
      String(pick(wordsFor(word, language), scatter(index, word.charCodeAt(0)))),
    );
  // The blank line ends a Markdown list or quote; without it, an ending of plain words would run
  // on as part of the last item. trim cuts the gap when either side has no text. fill salts
  // scatter with the first letter of the word, so {day} gets one value throughout the post, while
  // day and dish share a scattered number and differ only by their lists.
  const text = fill(`${story}\n\n${ending}`.trim());
  // The title is filled in a call of its own, yet agrees with the text on the day or the name,
  // because fill depends on nothing but the word, the language and the index.
  return { language, channel, scene, isMarkdown, title: fill(title), text };
}

/**
 * The language must be one of the four in Language, although the type allows any string: the cast
 * below checks nothing, and for another one the lookup gives undefined, on which pick throws.
 */
export function composeRemark(language: string, index: number, isAnswer: boolean): string {
  // Neighbouring indexes may land on the same sentence, as scatter does not go through the list in
  // turn. The salt is the same for remarks and answers, so for one index only the list differs.
  return pick((isAnswer ? ANSWERS : REMARKS)[language as Language], scatter(index, 2));
}

/**
 * Has the same precondition as composeRemark: pick throws for a language that has no list.
 */
export function composeShareTitle(language: string, index: number): string {
  // In German, 4 gives 4 % 3 = 1 and so 'Zum Nachmachen empfohlen'; in English the two titles
  // alternate, the first one for even numbers.
  return pick(SHARE_TITLES[language as Language], index);
}

/**
 * Numbers are returned as such, and fill turns the picked one into a string. The smallest is 3, so
 * the sentences can use the plural without a case for one.
 */
function wordsFor(word: string, language: Language): readonly (string | number)[] {
  // The common lists come first and so win over an entry of the same name in WORDS. A word that
  // neither knows gets an empty list; pick then returns undefined, and fill writes 'undefined'
  // into the text instead of throwing. This is what {dish} would become in an English topic.
  return (
    { name: FIRST_NAMES, place: LOCATIONS, number: [3, 12, 18, 24, 31, 7, 40, 15] }[word] ??
    WORDS[language][word] ??
    []
  );
}
