/*
 * Checks what the logger hands to the console for each level: method, style, column widths and
 * data. Every console method is replaced by one that records its own name and arguments in
 * `lines`. Level and widths are static and shared by all loggers, so they are set back before each
 * test.
 */
import { LOG, LogLevel } from './logger';

const METHODS = ['log', 'debug', 'info', 'trace', 'warn', 'error'] as const;

describe('LOG', () => {
  let lines: unknown[][];

  beforeEach(() => {
    lines = [];
    for (const method of METHODS) {
      vi.spyOn(console, method).mockImplementation((...parts: unknown[]) => {
        lines.push([method, ...parts]);
      });
    }
    LOG.logLevel = LogLevel.any;
    // Widths only grow, so without this reset the expected lines would depend on the order of the
    // tests.
    LOG.defaultOriginLength = 10;
    LOG.defaultActionLength = 10;
  });

  afterEach(() => vi.restoreAllMocks());

  it.each([
    { level: 'any', method: 'log', color: ' color: #b1b5bd' },
    { level: 'debug', method: 'debug', color: ' color: #557dda' },
    { level: 'info', method: 'info', color: ' color: #bada55' },
    { level: 'trace', method: 'trace', color: ' color: #bada55' },
    { level: 'warn', method: 'warn', color: '' },
  ] as const)('writes "$level" in its colour, with the data behind', ({ level, method, color }) => {
    LOG[level].log({ origin: 'Chat', action: 'send', message: 'late' }, 7, { id: 1 });

    // Each text is padded to 11, the width plus one, and a space follows: 4 letters and 8 spaces.
    const line = '%c Chat        send        late';
    expect(lines).toEqual([[method, line, `background: #222;${color}`, 7, { id: 1 }]]);
  });

  it('writes errors without a style', () => {
    LOG.error.log({ origin: 'Chat', action: 'send' }, 'lost');

    expect(lines).toEqual([['error', 'Chat        send       ', 'lost']]);
  });

  it('keeps the columns of all levels as wide as the widest text so far', () => {
    // The origin has 20 letters, so its width becomes 22 and the column 23; `constructor` has 11,
    // which gives 13 and 14. The later, shorter lines keep these columns.
    LOG.error.log({ origin: 'x'.repeat(20), action: 'constructor', message: 'first' });
    // An empty action stays empty, as the default only replaces an undefined one.
    LOG.error.log({ origin: 'Chat', action: '', message: 'second' });
    LOG.warn.log('third');

    expect(lines.map(([, line]) => line)).toEqual([
      `${'x'.repeat(20)}    constructor    first`,
      `Chat${' '.repeat(19)} ${' '.repeat(14)} second`,
      `%c LOGGER${' '.repeat(17)} warn${' '.repeat(10)} third`,
    ]);
  });

  it('takes the last context of the level for a line without one', () => {
    LOG.error.log({ origin: 'Chat', action: 'send', message: 'late' });
    LOG.warn.log('elsewhere');
    // Each level keeps its own context, so the warning in between does not replace the one from
    // `Chat`.
    LOG.error.log(undefined, 'again');

    expect(lines[2]).toEqual([...(lines[0] ?? []), 'again']);
  });

  it('drops the lines below its level', () => {
    // A trace ranks just below a warning, so it is the highest level dropped here.
    LOG.logLevel = LogLevel.warn;
    for (const level of ['any', 'debug', 'info', 'trace', 'warn', 'error'] as const) {
      LOG[level].log('here');
    }

    expect(lines.map(([method]) => method)).toEqual(['warn', 'error']);
  });

  it('still writes the line when the console method fails', () => {
    // Replaces the recording mock for `debug` only; the fallback goes through `console.log`, which
    // still records.
    vi.spyOn(console, 'debug').mockImplementation(() => {
      throw new Error('no console');
    });

    LOG.debug.log('here', 7);

    expect(lines).toEqual([['log', expect.stringContaining(' here'), expect.anything(), 7]]);
  });
});
