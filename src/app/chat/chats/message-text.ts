/** What a message's markup says, with its line breaks. */
export function plainText(markup: string | null | undefined): string {
  if (!markup || !/[<&]/.test(markup)) {
    return markup?.trim() ?? '';
  }
  // Such a document runs no script and loads no picture.
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  body.querySelectorAll('script, style').forEach((element) => element.remove());
  body.querySelectorAll('br').forEach((element) => element.replaceWith('\n'));
  return body.textContent.trim();
}
