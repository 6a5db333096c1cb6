/** A page of text as a PDF file. */
export function createPdf(lines: readonly string[]): Buffer {
  // Brackets delimit a PDF string and a backslash escapes, so all three need a backslash. The
  // curly apostrophe has no place in latin1 and becomes a straight one.
  const text = lines
    .map((line) => line.replaceAll('’', "'").replace(/[\\()]/g, '\\$&'))
    .map((line) => `(${line}) Tj T*`)
    .join(' ');
  const page = `BT /F1 16 Tf 60 770 Td 26 TL ${text} ET`;
  // The position gives the object number, so the references such as "4 0 R" depend on this order.
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${page.length}>>stream\n${page}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // Must be read before the object is appended: the table needs the offset of its first byte.
    const place = file.length;
    file += `${index + 1} 0 obj${object}endobj\n`;
    // Each entry must be exactly 20 bytes long, including the space before the line break.
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = `${objects.length + 1}`;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  // The table isn't part of file yet, so its length is where the table begins.
  const end = `trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`;
  // One byte for each character, as the positions in the table count on.
  return Buffer.from(file + table + end, 'latin1');
}
