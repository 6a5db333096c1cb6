const ENTITIES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
};

// In escaped text; a full stop or bracket behind an address doesn't belong to it.
const ADDRESS = String.raw`https?://(?:[^\s&<]|&amp;)*[^\s&<.,;:!?)]`;
const LINK = new RegExp(String.raw`\[([^\]]+)\]\((${ADDRESS})\)|${ADDRESS}`, 'g');

type Block = readonly [mark: RegExp, render: (lines: readonly string[]) => string];

/** How lines of one kind that follow each other become markup; their mark goes. */
const BLOCKS: readonly Block[] = [
  [/^\s*$/, () => ''],
  [/^# /, (lines) => wrapEach('h1', lines)],
  [/^## /, (lines) => wrapEach('h2', lines)],
  [/^### /, (lines) => wrapEach('h3', lines)],
  [/^[-*] /, (lines) => `<ul>${wrapEach('li', lines)}</ul>`],
  [/^\d+\. /, (lines) => `<ol>${wrapEach('li', lines)}</ol>`],
  [/^> ?/, (lines) => `<blockquote>${lines.join('<br>')}</blockquote>`],
  [/^/, (lines) => `<p>${lines.join('<br>')}</p>`],
];

/** Text that people typed, as markup that shows exactly that. */
export function escapeText(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => ENTITIES[sign] as string);
}

/** The same, with addresses that can be followed. */
export function linkText(text: string): string {
  return escapeText(text).replace(
    LINK,
    (address: string, name = address, target = address) =>
      `<a href="${target}" target="_blank" rel="noopener">${name}</a>`,
  );
}

/** The parts of Markdown that people use in a post: titles, lists, quotes, emphasis and links. */
export function renderMarkdown(text: string): string {
  const groups: { render: Block[1]; lines: string[] }[] = [];
  for (const line of text.split(/\r?\n/)) {
    const [mark, render] = BLOCKS.find(([mark]) => mark.test(line)) as Block;
    const markup = emphasize(linkText(line.replace(mark, '')));
    const last = groups.at(-1);
    if (last?.render === render) {
      last.lines.push(markup);
    } else {
      groups.push({ render, lines: [markup] });
    }
  }
  return groups.map(({ render, lines }) => render(lines)).join('');
}

function wrapEach(tag: string, lines: readonly string[]): string {
  return lines.map((line) => `<${tag}>${line}</${tag}>`).join('');
}

function emphasize(line: string): string {
  return line
    .replace(/\*\*(\S.*?)\*\*/g, '<strong>$1</strong>')
    .replace(/\*(\S.*?)\*/g, '<em>$1</em>');
}
