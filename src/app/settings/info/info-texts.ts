/**
 * Describes and holds the text of the info page, one entry per language code, for a component that
 * looks up the entry and adds the link itself. An entry is a heading, some paragraphs and a
 * lead-in to the link, which either gets a paragraph of its own or ends the last one.
 */
interface InfoText {
  readonly heading: string;
  /**
   * With `isLinkInline`, the last of these is taken out of the loop and joined with `more` and the
   * link, so such an entry needs at least one paragraph.
   */
  readonly paragraphs: readonly string[];
  /** Leads to the link. */
  readonly more: string;
  /** The link ends the last paragraph, instead of having one of its own. */
  readonly isLinkInline?: boolean;
}

/**
 * The type promises an entry for any key, but a language that isn't listed gives undefined, so
 * readers have to check. In `de`, the third paragraph, `more` and the link form one paragraph; in
 * `en`, all three stand alone and the link follows in a fourth.
 */
export const INFO_TEXTS: Readonly<Record<string, InfoText>> = {
  de: {
    heading: 'Über Zentory',
    paragraphs: [
      'Zentory bringt alle zusammen, die in deinem Unternehmen arbeiten: mit Neuigkeiten, Chat, Dokumenten, Umfragen, Formularen und Terminen an einem Ort.',
      'Mach mit: Lies, was läuft, sag deine Meinung und bleib mit deinen Kolleginnen und Kollegen in Kontakt, wo immer du gerade bist.',
      'Dein Unternehmen betreibt seine eigene Zentory-Installation. Dort liegen deine Daten; was mit ihnen geschieht, steht in der Datenschutzerklärung in den Einstellungen.',
    ],
    more: 'Mehr erfährst du auf',
    isLinkInline: true,
  },
  en: {
    heading: 'About Zentory',
    paragraphs: [
      'Zentory brings together everybody who works in your company, with news, chat, documents, polls, forms and dates in one place.',
      'Take part: read what is going on, have your say, and stay in touch with your colleagues wherever you are.',
      'Your company runs its own installation of Zentory. That is where your data is kept; the privacy statement in the settings says what is done with it.',
    ],
    more: 'Find out more at',
  },
  fr: {
    heading: 'À propos de Zentory',
    paragraphs: [
      'Zentory réunit toutes les personnes de ton entreprise, avec les actualités, le chat, les documents, les sondages, les formulaires et les dates au même endroit.',
      'Participe: lis ce qui se passe, donne ton avis et reste en contact avec tes collègues, où que tu sois.',
      "Ton entreprise exploite sa propre installation de Zentory. C'est là que se trouvent tes données; la déclaration de confidentialité, dans les paramètres, dit ce qui en est fait.",
    ],
    more: 'Pour en savoir plus:',
  },
  it: {
    heading: 'Informazioni su Zentory',
    paragraphs: [
      'Zentory riunisce tutte le persone della tua azienda, con notizie, chat, documenti, sondaggi, moduli e appuntamenti in un unico posto.',
      'Partecipa: leggi che cosa succede, di’ la tua e resta in contatto con colleghe e colleghi, ovunque tu sia.',
      'La tua azienda gestisce una propria installazione di Zentory. È lì che si trovano i tuoi dati; l’informativa sulla privacy nelle impostazioni spiega come vengono trattati.',
    ],
    more: 'Scopri di più su',
    isLinkInline: true,
  },
};
