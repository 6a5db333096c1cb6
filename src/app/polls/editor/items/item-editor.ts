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
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { PollPage } from '../../poll.model';
import { PollPageService } from '../../polls/poll-page.service';
import { PollPages } from '../poll-pages';

/** What the server has found wrong, by the name of the field. */
export type Problems = Readonly<Record<string, unknown>>;

/** What the editors of items share. They check nothing themselves, and show the server's verdict. */
@Directive()
export abstract class ItemEditor<T> {
  protected readonly pollPageService = inject(PollPageService);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly injector = inject(Injector);
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly pages = input.required<Pick<PollPages, 'page' | 'save$'>>();
  readonly pageId = input.required<number>();
  /** None for a new one. */
  readonly item = input<T>();
  readonly saved = output();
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
    const pageId = this.pageId();
    this.sending.send(this.pages().save$(pageId, this.save$(pageId)), {
      done: () => this.saved.emit(),
      failed: (error) => {
        if (this.markFields((error.error ?? {}) as Problems)) {
          this.showFirstMark();
        } else {
          this._messageService.tellFailure(error);
        }
      },
    });
  }

  /** The text under a field, when the server has found a problem. */
  protected textFor(problem: unknown, key = 'page_create_edit_info.no_empty_field'): string | null {
    return problem ? this._translatePipe.transform(key, 'poll') : null;
  }

  protected abstract save$(pageId: number): Observable<PollPage>;

  /** Says whether the user now sees what is wrong. */
  protected abstract markFields(problems: Problems): boolean;

  /** The user can tap "Save" while the marked field is scrolled out of sight. */
  protected showFirstMark(): void {
    afterNextRender(
      () => this._element.querySelector('[role="alert"]')?.scrollIntoView({ block: 'nearest' }),
      { injector: this.injector },
    );
  }
}
