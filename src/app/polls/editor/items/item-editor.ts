import {
  afterNextRender,
  Directive,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  Signal,
} from '@angular/core';
import { filter, Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { orFind } from '@core/server/or-find';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { PollPage, PollPageItem } from '../../poll.model';
import { findItem, PollPageService } from '../../polls/poll-page.service';

/** What the server has found wrong, by the name of the field. */
export type Problems = Readonly<Record<string, unknown>>;

/** As texts, because a number may have been typed. An empty text is nothing. */
export function hasValues<T extends object>(record: T, values: Partial<T>): boolean {
  const textOf = (value: unknown) => (typeof value === 'number' ? String(value) : value || '');
  return (Object.keys(values) as (keyof T)[]).every(
    (key) => textOf(record[key]) === textOf(values[key]),
  );
}

/** What the editors of items share. They check nothing themselves, and show the server's verdict. */
@Directive()
export abstract class ItemEditor<T> {
  protected readonly pollPageService = inject(PollPageService);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly injector = inject(Injector);
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly pageId = input.required<number>();
  /** What stands on the page already. */
  readonly pageItems = input<readonly PollPageItem[]>([]);
  /** None for a new one. */
  readonly item = input<T>();
  /** With the page as it is now. */
  readonly saved = output<PollPage>();
  readonly requestAbort = output();

  protected abstract readonly changes: Signal<boolean>;
  protected readonly sending = new Sending();
  private readonly _question = new Question();

  constructor() {
    askBeforeLeaving(() => this.changes());
    holdPage(() => this.sending.isBusy());
  }

  /** Asks first when something would be lost. A save that is under way closes it by itself. */
  close(): void {
    if (!this.sending.isBusy()) {
      this._question
        .confirmIf$(this.changes(), 'page_create_edit_info.dialog_cancel', 'poll')
        .subscribe(() => this.requestAbort.emit());
    }
  }

  protected submit(): void {
    const isNew = !this.item();
    const others = this.pageItems();
    const found$ = this.pollPageService
      .page$(this.pageId())
      .pipe(
        filter(({ items }) =>
          items.some((entry) => this.isSavedAs(entry) && !(isNew && findItem(others, entry))),
        ),
      );
    this.sending.send(this.save$(this.pageId()).pipe(orFind(found$)), {
      done: (page) => this.saved.emit(page),
      failed: (error) => {
        if (this.markFields((error.error ?? {}) as Problems)) {
          this.showFirstMark();
        } else {
          this._messageService.tellFailedSending(error);
        }
      },
    });
  }

  /** The text under a field, when the server has found a problem. */
  protected textFor(problem: unknown, key = 'page_create_edit_info.no_empty_field'): string | null {
    return problem ? this._translatePipe.transform(key, 'poll') : null;
  }

  protected abstract save$(pageId: number): Observable<PollPage>;

  /** Whether an item of the server is what was sent, as when its reply got lost. */
  protected abstract isSavedAs(entry: PollPageItem): boolean;

  /** Says whether the user now sees what is wrong. */
  protected abstract markFields(problems: Problems): boolean;

  /** The button stays in sight while the fields scroll. */
  protected showFirstMark(): void {
    afterNextRender(
      () => this._element.querySelector('[role="alert"]')?.scrollIntoView({ block: 'nearest' }),
      { injector: this.injector },
    );
  }
}
