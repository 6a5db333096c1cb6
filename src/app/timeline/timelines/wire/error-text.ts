import { TranslatePipe } from '@core/i18n/translate.pipe';

type Fields = Readonly<Record<string, unknown>>;

// The server has no codes for these two.
const NOT_FOUND = 'Not found.';
const NO_END_DATE = 'Dieses Feld darf nicht null sein.';

/** The fields of the server's refusal; none when the failure has no readable body. */
export function errorBodyOf(failure: unknown): Fields {
  const body = fieldsOf(failure).error;
  return body instanceof Event || body instanceof Error ? {} : fieldsOf(body);
}

/** The messages of one field of a refusal, be they texts or records. */
export function messagesOf(problems: unknown): string[] {
  return [problems]
    .flat()
    .map((problem) => (typeof problem === 'string' ? problem : fieldsOf(problem).message))
    .filter((message) => typeof message === 'string');
}

/** What to tell the user of a failure, as plain text. */
export function errorText(failure: unknown, translatePipe: Pick<TranslatePipe, 'find'>): string {
  const textOf = (key: unknown) =>
    typeof key === 'string' ? translatePipe.find(key, 'timeline') : null;
  const text = typeof failure === 'string' ? failure : read(errorBodyOf(failure), textOf);
  return text || (textOf('unknown_error') ?? '');
}

function read(body: Fields, textOf: (key: unknown) => string | null): string | null {
  if (typeof body.detail === 'string') {
    return body.detail === NOT_FOUND ? textOf('404_not_found') : body.detail;
  }
  if (body.series) {
    const messages = messagesOf(fieldsOf(body.series).enddate);
    return messages[0] === NO_END_DATE ? textOf('400_enddate_null') : messages.join(',');
  }
  const [problem] = [body.occurences ?? Object.values(body).at(-1)].flat();
  const { code } = fieldsOf(problem);
  return textOf(code === 'limit_reached' ? '400_limit_reached' : code);
}

function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value ? (value as Fields) : {};
}
