/** Rows as a spreadsheet reads them. */
export function createCsv(rows: readonly (readonly string[])[]): string {
  return rows.map((row) => `${row.map(cellOf).join(';')}\r\n`).join('');
}

/** A spreadsheet must not take an answer for a formula; a negative number stays one. */
function cellOf(text: string): string {
  return `"${text.replace(/^[=+@]|^-(?![\d.]+$)/, "'$&").replaceAll('"', '""')}"`;
}
