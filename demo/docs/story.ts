/*
 * Builds the document tree that an installation starts with, and hands it out through docsOf.
 * Contents go to installation.keepFile, while the tree holds just their address and size. A folder
 * must be added before what lies in it, because children take the parent object itself. The order
 * of the files matters too, since the first one gets a fixed id. Times are counted back from the
 * moment of building, so the ages stay the same on whatever day that is.
 */
import { featureState, type Installation } from '../frame/installation.ts';
import { createPdf } from '../frame/pdf.ts';
import { DAY } from '../frame/time.ts';
import { FORMER_COLLEAGUE, type Person, pick, scatter } from '../people.ts';
import { type Folder, type Stamp, Tree } from './tree.ts';

// Posts, messages and events point to these.
export const HOUSE_RULES_ID = 1;
/**
 * Folders and files are kept in separate maps, so folder 1, the top one, and file 1, the house
 * rules, don't clash.
 */
export const WAGES_ID = 2;
export const TEMPLATES_ID = 3;
export const DELETED_FILE_ID = 0;

/** With `isLarge`, this folder holds 2,000 files. */
export const ARCHIVE_ID = 9;

/** The documents of the company. */
export const docsOf = featureState((installation) => {
  const tree = new Tree();
  // The first two people are needed: with fewer, reading their ids below would throw.
  const [anna, bruno] = installation.people as [Person, Person];
  const root = tree.addFolder(1, null, 'root', ago(900, null));
  // A higher id makes a younger folder: 2 is 338 days old and 9 is 121. From 13 on, the time would
  // lie in the future.
  const addFolder = (id: number, parent: Folder, name: string, given?: Partial<Folder>) =>
    tree.addFolder(id, parent, name, ago(400 - 31 * id, anna), given);
  // A name that doesn't end in .pdf needs its content passed in, as the default is a PDF whatever
  // the name says.
  const addFile = (folder: Folder, name: string, stamp: Stamp, content = pdfOf(name)) => {
    const type = name.endsWith('.pdf') ? 'application/pdf' : 'text/plain; charset=utf-8';
    const address = installation.keepFile({ name, type, content });
    // The tree has no files only at the first call, so the house rules must stay the first file
    // that is added.
    const id = tree.files.size ? installation.nextId() : HOUSE_RULES_ID;
    tree.addFile({ id, folder, name, address, size_bytes: content.length }, stamp);
  };

  addFile(
    root,
    'Hausordnung.pdf',
    ago(200, anna),
    createPdf(['Hausordnung', 'Wer zuletzt geht, löscht das Licht.']),
  );
  addFile(root, 'Telefonliste.txt', ago(3, bruno), linesOf('Empfang: 044 555 10 00', 900));
  addFile(root, 'anfahrt.txt', ago(40, FORMER_COLLEAGUE), linesOf('Bus 31 bis Seeblick.', 200));

  // The read list has an effect only because is_public is false: canRead lets everybody into a
  // public folder without a look at the list.
  const wages = addFolder(WAGES_ID, root, 'Löhne', { is_public: false, read: [anna.id] });
  addFile(wages, 'Lohnbänder.pdf', ago(60, anna));

  const templates = addFolder(TEMPLATES_ID, root, 'Vorlagen');
  addFile(templates, 'Briefpapier.pdf', ago(90, anna));
  addFile(templates, 'Protokoll.txt', ago(12, bruno), linesOf('Traktandum:', 300));
  addFile(templates, 'Offerte <neu> & Rechnung für Geschäftskunden.pdf', ago(5, bruno));

  // Everybody can read this folder, but the write list also binds the folder inside it, as
  // permissionsOf asks the whole line of folders above.
  const handbook = addFolder(4, root, 'Handbuch', { write: [anna.id, bruno.id] });
  addFile(handbook, 'Personalhandbuch.pdf', ago(30, anna));
  const safety = addFolder(5, handbook, 'Sicherheitsblätter');
  addFile(safety, 'Kettenöl.pdf', ago(75, bruno));
  addFile(safety, 'Akkus lagern.pdf', ago(20, bruno));
  addFile(safety, 'Gefahrstoffe.txt', ago(8, null), linesOf('Bremsreiniger: entzündlich', 50_000));

  const rosters = addFolder(6, root, 'Dienstpläne');
  addFile(rosters, 'Dienstplan Werkstatt.pdf', ago(1, bruno));
  addFile(rosters, 'Dienstplan Verkauf.pdf', ago(2, anna));
  addFolder(7, rosters, 'Entwürfe <Sommer> & Aushilfen der Gastronomie');

  if (installation.isLarge) {
    fillArchive(installation, tree, addFolder(ARCHIVE_ID, root, 'Archiv'));
  }
  return tree;
});

/**
 * The content is kept once, and the 2,000 files share its address. Each still counts with its full
 * size in the sums.
 */
function fillArchive(installation: Installation, tree: Tree, folder: Folder): void {
  const content = pdfOf('Beleg');
  const address = installation.keepFile({ name: 'Beleg.pdf', type: 'application/pdf', content });
  for (let number = 1; number <= 2000; number++) {
    const kind = pick(
      ['Lieferschein', 'Rechnung', 'Reparaturauftrag Werkstatt'],
      scatter(number, 1),
    );
    // Four digits keep the numbers in order when names are sorted as text: 7 becomes 0007 and
    // comes before 0010.
    const name = `${kind} ${String(number).padStart(4, '0')}.pdf`;
    const stamp = ago(1 + (scatter(number, 2) % 700), pick(installation.people, number % 20));
    tree.addFile(
      { id: installation.nextId(), folder, name, address, size_bytes: content.length },
      stamp,
    );
  }
}

/**
 * Zero days is the present moment, and the person may be null where nobody is to be named.
 */
function ago(days: number, by: Person | null): Stamp {
  return { at: new Date(Date.now() - days * DAY).toISOString(), by };
}

function pdfOf(name: string): Buffer {
  return createPdf([name.replace(/\.pdf$/, ''), 'Seeblick AG']);
}

/**
 * The size follows from the count: "Traktandum:" with its line break is 12 bytes, so 300 lines
 * make 3,600.
 */
function linesOf(line: string, count: number): Buffer {
  return Buffer.from(`${line}\n`.repeat(count));
}
