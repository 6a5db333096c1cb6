/*
 * Derives from its data and the lists of ReportService whether the option is shown, whether it
 * needs a menu, and whether it reports or withdraws. open() leads to the menu or straight to
 * ask(), which puts a question; the prepared request is sent once that is confirmed. ReportService
 * then updates its lists, and the signals here follow, so the component keeps no state of its own
 * about what is reported.
 */
import {
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, fromEvent, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { SharedAnimations } from '@shell/shared-animations';
import { OptionsMenuComponent } from '@shell/widgets/menu/options-menu.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { BlockedUserRecord, ReportData, ReportReply } from '../report.model';
import { ReportService } from '../report.service';
import '../report.texts';

/** Reports an object or takes the report back, and blocks a colleague. */
@Component({
  selector: 'zen-base-report-option',
  imports: [FocusLayerDirective, OptionsMenuComponent, TranslatePipe],
  templateUrl: './report-option.component.html',
  styleUrl: './report-option.component.scss',
})
export class ReportOptionComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _messageService = inject(MessageService);
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _reportService = inject(ReportService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly data = input.required<ReportData>();
  /** False opens the menu towards the right. */
  readonly menuLeft = input(true);
  /** False opens the menu above the icon. */
  readonly menuBottom = input(true);
  /** Stands beside the icon. */
  readonly text = input<string>();
  readonly userBlocked = output<BlockedUserRecord>();

  /**
   * requireSync demands a value at the moment of subscribing, or toSignal throws. Both sources are
   * BehaviorSubjects and meet this; a plain Subject in their place would break the component's
   * creation.
   */
  private readonly _isEnabled = toSignal(this._reportService.isEnabled$, { requireSync: true });
  private readonly _reports = toSignal(this._reportService.reports$, { requireSync: true });
  private readonly _canReport = computed(
    () => !!(this.data().object_id && this.data().object_type),
  );
  private readonly _canBlock = computed(() => !!this.data().user);
  /**
   * A deleted user hides the whole option, even if the data also names an object that could be
   * reported.
   */
  protected readonly isShown = computed(
    () =>
      this._isEnabled() && (this._canReport() || this._canBlock()) && !this.data().user?.is_deleted,
  );
  protected readonly hasMenu = computed(() => this._canReport() && this._canBlock());
  /**
   * Compares id and type together, because ids may repeat across types: a report of post 7 says
   * nothing about message 7.
   */
  protected readonly isReported = computed(() => {
    const { object_id, object_type } = this.data();
    return this._reports().some(
      (report) => report.object_id === object_id && report.object_type === object_type,
    );
  });
  /**
   * The report entry comes first and turns into the withdrawal once the object is reported,
   * whatever its type. A contact not yet reported gives 'report_user' and 'block_user', a reported
   * one 'reset_report' and 'block_user'.
   */
  protected readonly menu = computed(() => {
    const reportKey = this.data().object_type === 'user' ? 'report_user' : 'report_content';
    const keys = [this.isReported() ? 'reset_report' : reportKey, 'block_user'];
    return {
      items: keys.map((key) => ({ key, label: this._translatePipe.transform(key, 'report') })),
    };
  });
  protected readonly isMenuOpen = signal(false);
  protected readonly sending = new Sending();
  protected readonly fade = SharedAnimations.fadeInOut;

  /**
   * Belongs to this option alone, so an option that is destroyed leaves another's question
   * standing.
   */
  private readonly _question = new Question();

  constructor() {
    // Only while the menu is open: a chat has an option at every message.
    effect((onCleanup) => {
      if (this.isMenuOpen()) {
        // Listening in the capture phase notices a tap even if an element further in stops the
        // event. Taps inside the option are left out: otherwise the pointerdown would close the
        // menu and the click after it would open it again.
        const taps = fromEvent(document, 'pointerdown', { capture: true })
          .pipe(filter(({ target }) => !this._element.contains(target as Node)))
          .subscribe(() => this.isMenuOpen.set(false));
        // Runs when the menu closes or the component is destroyed, so the listener doesn't outlive
        // the open menu.
        onCleanup(() => taps.unsubscribe());
      }
    });
  }

  protected open(event: Event): void {
    event.preventDefault();
    if (this.hasMenu()) {
      this.isMenuOpen.update((isOpen) => !isOpen);
    } else {
      // Without a menu at most one of the two actions is possible, so _canBlock() alone decides:
      // true asks to block, false asks to report.
      this.ask(this._canBlock());
    }
  }

  protected ask(isBlock: boolean): void {
    this.isMenuOpen.set(false);
    // The menu closes in any case, but no second question is put while a request is under way.
    if (this.sending.isBusy()) {
      return;
    }
    if (isBlock) {
      this._askToBlock(this.data());
    } else {
      this._askToReport(this.data());
    }
  }

  /**
   * Reporting and withdrawing send the same request; the list decides only which question is
   * asked, and the reply which result is told. The data is fixed when asking, so an input that
   * changes before the answer doesn't alter what is sent.
   */
  private _askToReport(data: ReportData): void {
    const reportKey =
      data.object_type === 'user' ? 'question_reporting_user' : 'question_reporting';
    const request$ = this._reportService
      .reportSubmit$(data)
      .pipe(tap((reply) => this._messageService.tell(resultOf(reply, data), 'report')));
    this._question
      .confirm$(this.isReported() ? 'question_reset' : reportKey, 'report', [data.label], {
        staysOpen: true,
      })
      .subscribe(() => this.sending.send(request$));
  }

  private _askToBlock(data: ReportData): void {
    const name = this._personNamePipe.transform(data.user);
    const request$ = this._reportService.blockUserSubmit$(data).pipe(
      // Told last: the post of a blocked author is closing by then, and the message waits for that.
      tap({
        complete: () => this._messageService.tell('question_block_user_confirm', 'report', [name]),
      }),
    );
    // The block handed to the parent is the server's record, which ReportService has already put
    // into its list by then.
    this._question
      .confirm$('question_block_user', 'report', [name])
      .subscribe(() =>
        this.sending.send(request$, { done: (block) => this.userBlocked.emit(block) }),
      );
  }
}

/**
 * Picks the text key for a reply, and the order of the checks matters. A refusal comes first,
 * whatever else the reply holds; then a withdrawal, which reads the same for contacts and content.
 * What remains counts as reported: type 'user' gives 'answer_reported_user', type 'post' gives
 * 'answer_reported'.
 */
function resultOf({ success, additional }: ReportReply, { object_type }: ReportData): string {
  if (!success) {
    return 'answer_couldnt_report';
  }
  if (additional === 'report_removed') {
    return 'answer_report_resetted';
  }
  return object_type === 'user' ? 'answer_reported_user' : 'answer_reported';
}
