import { AsyncSubject, filter, map, Observable, share, Subject, take, tap } from 'rxjs';

import { LOG } from '../logger';
import { tracker } from '../state/tracker';
import { randomUuid } from '../uuid';
import { CloudSpecificationPrototype } from './specification';

const ORIGIN = 'Manager.API';

export type ApiSubject = string | CloudSpecificationPrototype;

export interface ApiData {
  readonly request: unknown;
  readonly response?: unknown;
  /** Present after a failure. */
  readonly error?: unknown;
}

/** A request with what became of it, in the fields of a CloudEvents event. */
export interface ApiRecord {
  readonly id: string;
  readonly source: string;
  readonly specversion: string;
  readonly type: string;
  /** Milliseconds since the epoch. */
  readonly time: string;
  readonly subject: string;
  readonly data: ApiData;
}

export interface ApiRequest {
  readonly subject: ApiSubject;
  readonly request?: unknown;
  readonly id?: string;
  readonly callback?: (data: ApiData) => void;
}

/** What somebody listens for; without an id, every record of the subject. */
export type ApiConfig = Pick<ApiRequest, 'subject' | 'id' | 'callback'>;

/** Says who answers the requests of a subject. */
export class ConfigLink {
  constructor(
    readonly iql: ApiSubject,
    readonly callback: (record: ApiRecord) => Promise<ApiRecord>,
  ) {}
}

const REFERENCE: ApiRecord = {
  id: '',
  source: '',
  specversion: '',
  type: '',
  time: String(Date.now()),
  subject: '',
  data: { request: null },
};

/** Carries requests to those who answer them, and the answers to everybody who listens. */
export class Api {
  private readonly _records$ = new Subject<ApiRecord>();
  private readonly _errors$ = new Subject<ApiRecord>();

  private _links: readonly ConfigLink[] = [];
  private _reference = REFERENCE;
  private _isInitialised = false;

  get isInitialised(): boolean {
    return this._isInitialised;
  }

  /** The reference fills the fields that a request leaves open. */
  initConfig(links: readonly ConfigLink[], reference = REFERENCE): void {
    this._links = links;
    this._reference = reference;
    LOG.debug.log({ origin: ORIGIN, action: 'initConfig' });
    this._isInitialised = true;
  }

  emit(
    subject: ApiSubject,
    request?: unknown,
    callback?: ApiRequest['callback'],
  ): Observable<ApiData> {
    return this.emitCustom({ subject, request, callback });
  }

  /** Sends the request, also when nobody subscribes, and delivers its outcome once. */
  emitCustom({ subject, request, id = randomUuid(), callback }: ApiRequest): Observable<ApiData> {
    const record = {
      ...this._reference,
      id,
      time: String(Date.now()),
      subject: String(subject),
      data: { ...this._reference.data, request, response: null },
    };
    LOG.debug.log({ origin: ORIGIN, action: 'EMIT' }, record);
    const outcome$ = new AsyncSubject<ApiData>();
    this.onEvent(subject, id)
      .pipe(
        take(1),
        map(({ data }) => data),
        tap(callback),
      )
      .subscribe(outcome$);
    void this._answer(record);
    return outcome$;
  }

  /** Listens from now on, also when nobody subscribes. */
  on(target: ApiSubject | ApiConfig): Observable<ApiData> {
    const { subject, id, callback } = this.getConfig(target);
    const data$ = this.onEvent(subject, id).pipe(
      map(({ data }) => data),
      tap(callback),
      share(),
    );
    data$.subscribe();
    return data$;
  }

  onEvent(subject: ApiSubject, id?: string): Observable<ApiRecord> {
    return this._records$.pipe(
      filter((record) => record.subject === String(subject) && (!id || record.id === id)),
    );
  }

  onError(subject: ApiSubject): Observable<ApiRecord> {
    return this._errors$.pipe(filter((record) => record.subject === String(subject)));
  }

  getConfig(target: ApiSubject | ApiConfig): ApiConfig {
    return typeof target === 'string' || target instanceof CloudSpecificationPrototype
      ? { subject: target }
      : target;
  }

  private async _answer(record: ApiRecord): Promise<void> {
    const { id, subject } = record;
    tracker.start(subject, id);
    let answer: ApiRecord;
    try {
      answer = await this._handle(record);
    } catch (error) {
      const failure = { ...record, data: { ...record.data, error } };
      this._errors$.next(failure);
      this._records$.next(failure);
      tracker.finish(subject, id);
      return;
    }
    this._records$.next(answer);
    tracker.finish(subject, id);
    if (answer.data.error) {
      this._errors$.next(answer);
    }
  }

  // Asynchronous, so that a handler that fails at once is answered like any other.
  private async _handle(record: ApiRecord): Promise<ApiRecord> {
    const link = this._links.find(({ iql }) => String(iql) === record.subject);
    if (!link) {
      throw new Error(`nobody answers "${record.subject}"`);
    }
    return link.callback(record);
  }
}
