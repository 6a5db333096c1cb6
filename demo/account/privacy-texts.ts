/** A policy's text in one language: its title, then its chapters. */
interface PolicyText {
  /**
   * Plain text: `contentOf` passes it on beside `content`, not inside it, and without escaping.
   * The ampersand in 'Cameras & gates' therefore reaches the client as it stands, and whoever puts
   * the title into markup has to escape it there.
   */
  readonly title: string;
  /**
   * Pairs in reading order, which is also the order in the finished content. Both parts are put
   * into HTML unescaped, so a text may carry its own link, as the last chapter of `APP_POLICY`
   * does. For the same reason, a literal ampersand or angle bracket in a heading or text has to be
   * written as an entity, unlike in a title.
   */
  readonly chapters: readonly (readonly [heading: string, text: string])[];
}

/**
 * The record makes the compiler demand all four languages for every policy. They are the same four
 * that the profile form accepts as a person's language, so a new one has to be added in both
 * places. The compiler doesn't compare the chapters between languages.
 */
type PolicyTexts = Readonly<Record<'de' | 'en' | 'fr' | 'it', PolicyText>>;

/**
 * The policy with the token `app`, which people must agree to before they reach the company's
 * data. Each language has the same four chapters in the same order; nothing checks this, so a
 * change in one has to be carried over to the other three by hand. Answers are stored by token and
 * not by text: rewording a chapter leaves earlier agreements standing, and asking everybody again
 * takes a policy with a new token.
 */
export const APP_POLICY: PolicyTexts = {
  de: {
    title: 'Deine Daten in der App',
    chapters: [
      [
        'Was wir speichern',
        'Dein Name, deine Funktion und dein Standort stehen im Verzeichnis. Telefonnummer, Geburtstag und Profilbild zeigen wir nur, wenn du sie selbst einträgst.',
      ],
      [
        'Wer es sieht',
        'Deine Kolleginnen und Kollegen der Seeblick AG. Chats lesen nur jene, die daran teilnehmen. Wir geben nichts an andere Firmen weiter.',
      ],
      [
        'Wie lange',
        'Beiträge bleiben, bis sie gelöscht werden. Verlässt du die Firma, löschen wir dein Konto nach dreissig Tagen.',
      ],
      [
        'Deine Rechte',
        'Du kannst jederzeit fragen, was wir über dich wissen, und es berichtigen lassen. Schreib dafür an <a href="mailto:daten@seeblick.example">daten@seeblick.example</a>.',
      ],
    ],
  },
  en: {
    title: 'Your data in the app',
    chapters: [
      [
        'What we keep',
        'Your name, your job and where you work are listed in the directory. We show your phone number, birthday and picture only if you enter them yourself.',
      ],
      [
        'Who sees it',
        'Your colleagues at Seeblick AG. Only those who take part in a chat can read it. We pass nothing on to other companies.',
      ],
      [
        'For how long',
        'Posts stay until somebody deletes them. When you leave the company, we delete your account after thirty days.',
      ],
      [
        'Your rights',
        'You can ask at any time what we know about you and have it corrected. Write to <a href="mailto:daten@seeblick.example">daten@seeblick.example</a>.',
      ],
    ],
  },
  fr: {
    title: "Tes données dans l'app",
    chapters: [
      [
        'Ce que nous gardons',
        "Ton nom, ta fonction et ton lieu de travail figurent dans l'annuaire. Ton numéro de téléphone, ton anniversaire et ta photo n'apparaissent que si tu les saisis toi-même.",
      ],
      [
        'Qui le voit',
        'Tes collègues de Seeblick AG. Seules les personnes qui participent à un chat peuvent le lire. Nous ne transmettons rien à d’autres entreprises.',
      ],
      [
        'Combien de temps',
        "Les messages restent jusqu'à ce que quelqu'un les supprime. Si tu quittes l'entreprise, nous supprimons ton compte après trente jours.",
      ],
      [
        'Tes droits',
        'Tu peux demander à tout moment ce que nous savons de toi et le faire corriger. Écris à <a href="mailto:daten@seeblick.example">daten@seeblick.example</a>.',
      ],
    ],
  },
  it: {
    title: "I tuoi dati nell'app",
    chapters: [
      [
        'Che cosa conserviamo',
        "Il tuo nome, la tua funzione e la tua sede sono nell'elenco. Mostriamo numero di telefono, compleanno e foto solo se li inserisci tu.",
      ],
      [
        'Chi li vede',
        'I tuoi colleghi di Seeblick AG. Una chat può leggerla solo chi vi partecipa. Non trasmettiamo nulla ad altre aziende.',
      ],
      [
        'Per quanto tempo',
        "I messaggi restano finché qualcuno li elimina. Se lasci l'azienda, eliminiamo il tuo account dopo trenta giorni.",
      ],
      [
        'I tuoi diritti',
        'Puoi chiedere in ogni momento che cosa sappiamo di te e farlo correggere. Scrivi a <a href="mailto:daten@seeblick.example">daten@seeblick.example</a>.',
      ],
    ],
  },
};

/**
 * Published under the token `intranet` and marked as replaced by `app`. `mustAgree` passes over
 * replaced policies, so nobody is held up by this one, yet `policiesFor` still lists it together
 * with the answer that people once gave.
 */
export const OLD_POLICY: PolicyTexts = {
  de: {
    title: 'Datenschutz im Intranet',
    chapters: [
      [
        'Im Intranet',
        'Das alte Intranet merkt sich, welche Seiten du öffnest, damit die Suche sie dir wieder vorschlägt.',
      ],
    ],
  },
  en: {
    title: 'Privacy on the intranet',
    chapters: [
      [
        'On the intranet',
        'The old intranet remembers which pages you open, so that the search can suggest them again.',
      ],
    ],
  },
  fr: {
    title: "Confidentialité sur l'intranet",
    chapters: [
      [
        "Sur l'intranet",
        "L'ancien intranet retient les pages que tu ouvres, afin que la recherche te les propose à nouveau.",
      ],
    ],
  },
  it: {
    title: 'Privacy nella intranet',
    chapters: [
      [
        'Nella intranet',
        'La vecchia intranet ricorda le pagine che apri, affinché la ricerca te le proponga di nuovo.',
      ],
    ],
  },
};

/**
 * The one policy created with `is_needed: false`. Declining it, or not answering at all, locks
 * nobody out, because `mustAgree` looks at needed policies alone. The answer is still stored and
 * returned with the policy, where `null` stands for not answered and an `agreement` of false for
 * declined.
 */
export const SURVEY_POLICY: PolicyTexts = {
  de: {
    title: 'Auswertung der Umfragen',
    chapters: [
      [
        'Freiwillig',
        'Bist du einverstanden, werten wir deine Antworten in Umfragen zusammen mit deiner Abteilung aus. Ohne dein Einverständnis zählen sie nur für die ganze Firma.',
      ],
    ],
  },
  en: {
    title: 'How polls are analysed',
    chapters: [
      [
        'Your choice',
        'If you agree, we analyse your answers to polls together with those of your department. If not, they count only for the company as a whole.',
      ],
    ],
  },
  fr: {
    title: 'Analyse des sondages',
    chapters: [
      [
        'Facultatif',
        "Si tu es d'accord, nous analysons tes réponses aux sondages avec celles de ton service. Sinon, elles ne comptent que pour l'ensemble de l'entreprise.",
      ],
    ],
  },
  it: {
    title: 'Analisi dei sondaggi',
    chapters: [
      [
        'Facoltativo',
        "Se sei d'accordo, analizziamo le tue risposte ai sondaggi insieme a quelle del tuo reparto. Altrimenti contano solo per l'intera azienda.",
      ],
    ],
  },
};

/** A policy that is published while people work; its title has signs that mean something in markup. */
export const CAMERA_POLICY: PolicyTexts = {
  de: {
    title: 'Kameras & Tore',
    chapters: [
      [
        'Neu ab heute',
        'Im Lager und in der Werkstatt filmen Kameras die Tore. Die Bilder löschen wir nach drei Tagen.',
      ],
    ],
  },
  en: {
    title: 'Cameras & gates',
    chapters: [
      [
        'New from today',
        'In the store and in the workshop, cameras film the gates. We delete the pictures after three days.',
      ],
    ],
  },
  fr: {
    title: 'Caméras & portes',
    chapters: [
      [
        "Dès aujourd'hui",
        "Au dépôt et à l'atelier, des caméras filment les portes. Nous supprimons les images après trois jours.",
      ],
    ],
  },
  it: {
    title: 'Telecamere & portoni',
    chapters: [
      [
        'Da oggi',
        'In magazzino e in officina le telecamere riprendono i portoni. Eliminiamo le immagini dopo tre giorni.',
      ],
    ],
  },
};

/** The texts as the app gets them. */
export function contentOf(texts: PolicyTexts) {
  // Turns the record into a list with one entry per language, in the order in which the languages
  // are written above. Within an entry, each chapter becomes an h2 heading followed by one
  // paragraph, joined without a separator into a single string. For `APP_POLICY` this gives four
  // entries, the first being `de`, each with four headings and four paragraphs. `createPolicy`
  // calls this once per policy and keeps the result, so the texts aren't converted again for each
  // request.
  return Object.entries(texts).map(([language, { title, chapters }]) => ({
    language,
    title,
    content: chapters.map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`).join(''),
  }));
}
