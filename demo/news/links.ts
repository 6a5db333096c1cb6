import type { Installation } from '../frame/installation.ts';
import { createPdf } from '../frame/pdf.ts';

/** What a post points to in other parts of the app. */
export interface Links {
  readonly documents: readonly DocumentLink[];
  readonly forms: readonly TitledLink[];
  readonly polls: readonly TitledLink[];
  readonly timeslots: readonly TimeslotLink[];
}

interface DocumentLink {
  readonly type: 'file' | 'folder';
  readonly item: { readonly id: number; readonly name: string; readonly file?: string };
  readonly has_permission: boolean;
  readonly is_existing: boolean;
}

interface TitledLink {
  readonly id: number;
  readonly title: string;
}

interface TimeslotLink {
  readonly id: number;
  readonly item: { readonly name: string };
}

export const NO_LINKS: Links = { documents: [], forms: [], polls: [], timeslots: [] };

/** Everything that posts can point to, for as long as the demo has no such features itself. */
export function createLinkTargets(installation: Installation): Links {
  const name = 'Hausordnung.pdf';
  const content = createPdf(['Hausordnung', 'Wer zuletzt geht, löscht das Licht.']);
  const file = installation.keepFile({ name, type: 'application/pdf', content });
  const isThere = { has_permission: true, is_existing: true };
  return {
    documents: [
      { type: 'file', item: { id: 1, name, file }, ...isThere },
      { type: 'folder', item: { id: 1, name: 'Vorlagen' }, ...isThere },
      { type: 'folder', item: { id: 2, name: 'Löhne' }, has_permission: false, is_existing: true },
      { type: 'file', item: { id: 2, name: '' }, has_permission: true, is_existing: false },
    ],
    forms: [
      { id: 1, title: 'Ferienantrag' },
      { id: 2, title: 'Spesen abrechnen' },
    ],
    polls: [{ id: 1, title: 'Wohin geht der nächste Ausflug?' }],
    timeslots: [{ id: 1, item: { name: 'Sommerfest am See' } }],
  };
}
