/** In rising order; a trace ranks above an info. */
export enum LogLevel {
  any,
  debug,
  info,
  trace,
  warn,
  error,
}

/** Who writes a line, and at what. */
export interface LoggerContext {
  /** The name of the class. */
  readonly origin?: string;
  readonly action?: string;
  readonly message?: string;
}

const PLAIN_STYLE = 'background: #222; color: #b1b5bd';
const OUTPUTS = {
  any: { method: 'log', style: PLAIN_STYLE },
  debug: { method: 'debug', style: 'background: #222; color: #557dda' },
  info: { method: 'info', style: 'background: #222; color: #bada55' },
  trace: { method: 'trace', style: 'background: #222; color: #bada55' },
  warn: { method: 'warn', style: 'background: #222;' },
  error: { method: 'error', style: null },
} as const;

/** Writes to the console in columns: `LOG.warn.log({ origin, action, message }, data)`. */
export class LOG {
  /** Lines of a lower level are dropped. */
  static logLevel = LogLevel.any;
  // Both widths grow with the texts and never shrink, so that the lines of all levels stay aligned.
  static defaultOriginLength = 10;
  static defaultActionLength = 10;

  static readonly any = new LOG(LogLevel.any);
  static readonly debug = new LOG(LogLevel.debug);
  static readonly info = new LOG(LogLevel.info);
  static readonly trace = new LOG(LogLevel.trace);
  static readonly warn = new LOG(LogLevel.warn);
  static readonly error = new LOG(LogLevel.error);

  readonly defaultOrigin = 'LOGGER';
  readonly defaultMessage = '';
  /** That of the last line; it holds on for a line without one. */
  context: LoggerContext = {};

  private constructor(readonly type: LogLevel) {}

  log(context?: LoggerContext | string | null, ...data: readonly unknown[]): void {
    if (LOG.logLevel > this.type) {
      return;
    }
    if (context) {
      this.context = typeof context === 'string' ? { message: context } : { ...context };
    }
    this._write(this._line(), data);
  }

  private _line(): string {
    const {
      origin = this.defaultOrigin,
      action = LogLevel[this.type],
      message = this.defaultMessage,
    } = this.context;
    LOG.defaultOriginLength = widthFor(origin, LOG.defaultOriginLength);
    LOG.defaultActionLength = widthFor(action, LOG.defaultActionLength);
    const columns = `${origin.padEnd(LOG.defaultOriginLength + 1)} ${action.padEnd(LOG.defaultActionLength + 1)}`;
    return message ? `${columns} ${message}` : columns;
  }

  private _write(line: string, data: readonly unknown[]): void {
    const { method, style } = OUTPUTS[LogLevel[this.type] as keyof typeof LogLevel];
    try {
      console[method](...(style ? [`%c ${line}`, style] : [line]), ...data);
    } catch {
      console.log(`%c ${line}`, PLAIN_STYLE, ...data);
    }
  }
}

function widthFor(text: string, width: number): number {
  return text.length >= width ? text.length + 2 : width;
}
