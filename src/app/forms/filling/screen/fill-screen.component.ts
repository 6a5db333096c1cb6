/*
 * Puts a fill on the screen and joins the parts that work on it. The writable signal `fill` is
 * shared with the flow, which saves, turns pages and writes the server's replies into it; buttons
 * and header text are derived from it. A click goes through `navigate` either to the flow or to a
 * panel over the pages, and `_state` says which panel is open. Changing it through `setState` also
 * ends questions, comments and dialogs of the state before. Submitting and deleting are reported
 * back by streams of the dialog service, which the constructor listens to.
 */
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { map, of, switchMap, timer } from 'rxjs';

import { CommentService } from '@comments/comment.service';
import { CommentDialogsComponent } from '@comments/host/comment-dialogs.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DialogButton } from '@shell/frame/header/header.model';
import { HeaderService } from '@shell/frame/header/header.service';
import { HeldPageService } from '@shell/page/held-page.service';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import {
  CustomDialogContentDirective,
  HeaderLeftContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { holdPage, showBackdrop } from '@shell/page/slots/page-frame';
import { saveBeforeLeaving } from '@shell/page/unsaved-work';
import { SharedAnimations } from '@shell/shared-animations';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { DynamicTranslationInfoComponent } from '@shell/widgets/translation/dynamic-translation-info.component';
import {
  FormFill,
  FormsRoutes,
  FormTemplate,
  ProcessGroup,
  ReviewDecision,
} from '../../forms.model';
import { FormsDialogService } from '../../forms-dialog.service';
import { FormsFormFillMenuComponent } from '../../menu/forms-form-fill-menu.component';
import { FormsFormMenuExportCsvComponent } from '../../menu/forms-form-menu-export-csv.component';
import { FormsEditPageComponent } from '../../page/forms-edit-page.component';
import { FormsFormHeaderComponent } from '../../page/forms-form-header.component';
import { hostFillComments } from '../../process/comments/fill-comments';
import { FormsFormFillCommentsComponent } from '../../process/comments/forms-form-fill-comments.component';
import { formFillProcessUserContextState } from '../../process/process-rules';
import { FormsFormFillProcessViewComponent } from '../../process/process-view/forms-form-fill-process-view.component';
import { FormsEditProcessComponent } from '../../process/steps/forms-edit-process.component';
import { FormsFormFillProcessGroupCompleteComponent } from '../panels/forms-form-fill-process-group-complete.component';
import { FormsFormFillReviewCompleteComponent } from '../panels/forms-form-fill-review-complete.component';
import { FillAction, fillButtons } from './fill-buttons';
import { FillFlow } from './fill-flow';
import { fillTranslation } from './fill-translation';

/** What lies over the pages; in `pages` nothing does. */
type FormFillScreenState =
  | 'pages'
  | 'menu'
  | 'editProcessGroup'
  | 'reviewComplete'
  | 'rejectedDialog'
  | 'submitDialog'
  | 'formMenuExportCSV';

/**
 * The left cancel isn't shown over `submitDialog` and `formMenuExportCSV`, which are missing here.
 */
const CANCELLABLE: readonly FormFillScreenState[] = [
  'menu',
  'rejectedDialog',
  'editProcessGroup',
  'reviewComplete',
];
/** Milliseconds that a request may take without the screen showing it. */
const PATIENCE = 500;

/** Shows a fill page by page: to be filled in, reviewed or processed. */
@Component({
  selector: 'zen-forms-fill-screen',
  imports: [
    ButtonsComponent,
    CommentDialogsComponent,
    CustomDialogContentDirective,
    DynamicTranslationInfoComponent,
    FormsEditPageComponent,
    FormsEditProcessComponent,
    FormsFormFillCommentsComponent,
    FormsFormFillMenuComponent,
    FormsFormFillProcessGroupCompleteComponent,
    FormsFormFillProcessViewComponent,
    FormsFormFillReviewCompleteComponent,
    FormsFormHeaderComponent,
    FormsFormMenuExportCsvComponent,
    HeaderLeftContentDirective,
    LoadingItemComponent,
    LoadStateComponent,
    NavigationContentDirective,
    PagesPanelComponent,
    TranslatePipe,
  ],
  templateUrl: './fill-screen.component.html',
  styleUrl: './fill-screen.component.scss',
})
export class FillScreenComponent implements OnInit {
  private readonly _commentService = inject(CommentService);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);
  protected readonly formsDialogService = inject(FormsDialogService);

  readonly form = input.required<FormTemplate>();
  readonly loadedFill = input.required<FormFill>();

  /**
   * Undefined while no page component is rendered, so each use below has to allow for that.
   */
  private readonly _page = viewChild(FormsEditPageComponent);
  /** The open panel, if the user can enter something there; `dismiss` asks before that is lost. */
  private readonly _panel = viewChild<{ dismiss(): void }>('panel');

  /** The reply of every write replaces it. */
  protected readonly fill = linkedSignal(this.loadedFill);
  /**
   * Built in a field initializer because it calls `inject` itself. It gets the signal and not its
   * value, so what it writes shows here at once.
   */
  protected readonly flow = new FillFlow(this.form, this.fill);
  protected readonly comments = hostFillComments(this.fill);
  protected readonly translation = fillTranslation(this.fill);
  private readonly _question = new Question();
  private readonly _isContactShown = inject(HeaderService).isCovered;

  private readonly _state = signal<FormFillScreenState>('pages');
  protected readonly state = this._state.asReadonly();
  protected readonly editProcessGroup = signal<ProcessGroup | null>(null);
  protected readonly showLeftCancel = computed(() => CANCELLABLE.includes(this._state()));
  /**
   * A comment being edited and an open question about comments count as a cover too, though
   * `_state` is still `pages` then.
   */
  private readonly _isCovered = computed(
    () =>
      this._state() !== 'pages' || !!this.comments.commentEdit() || this.comments.question.isOpen(),
  );
  /**
   * `switchMap` drops the timer when the request ends: one of 300 ms never shows, one of 800 ms
   * shows from 500 ms to its end.
   */
  protected readonly takesLonger = toSignal(
    this.flow.isSubmitting$.pipe(
      switchMap((isBusy) => (isBusy ? timer(PATIENCE).pipe(map(() => true)) : of(false))),
    ),
  );
  /**
   * Buttons stay for the first moments of a request, so they don't flicker with short ones; `turn`
   * ignores a click meanwhile.
   */
  protected readonly hasButtons = computed(
    () => !this._isCovered() && !this.takesLonger() && !this._isContactShown(),
  );
  protected readonly buttons = computed(() => {
    const state = formFillProcessUserContextState(this.fill(), this.form());
    return fillButtons(this.form(), this.flow.index(), state).map((button) => ({
      ...button,
      text: this._translatePipe.transform(...button.text),
    }));
  });
  /**
   * Index 0 of three pages passes 1 and 3 to the text; -1 names the process instead.
   */
  protected readonly headerSubText = computed(() => {
    const [index, count] = [this.flow.index(), this.form().pages.length];
    return index < 0
      ? this._translatePipe.transform('fill_page_process', 'forms')
      : this._translatePipe.transform('fill_page_number_of', 'forms', [index + 1, count]);
  });
  protected readonly slide = SharedAnimations.enterLeaveMenu;
  protected readonly fade = SharedAnimations.fadeInOut;

  private _isDeleted = false;

  constructor() {
    const { dialogClosed$, formFillDeleted$, formFillSubmitted$ } = this.formsDialogService;
    // A function, so that the ids are read at the moment of leaving. Without a page component
    // there are none.
    const unreadableIds = () => this._page()?.unreadableIds() ?? [];
    // Once the fill is deleted, leaving is granted without a save, which would have nothing left
    // to write to.
    saveBeforeLeaving(
      () => this.flow.hasUnsavedInput(),
      () => (this._isDeleted ? of(true) : this.flow.saveBeforeLeaving$(unreadableIds)),
    );
    // Two sources can be busy: the flow with its own requests, and the dialog service with one for
    // this fill.
    holdPage(
      () => this.flow.isSubmitting() || this.formsDialogService.isSubmitting(this.loadedFill()),
    );
    const { isHeld } = inject(HeldPageService);
    // Runs after rendering, because the flow may have just opened the page with the missing answer
    // and its fields must exist to be focused. Boxes that can't be read come before faulty ones,
    // as `||` stops at the first that takes the focus.
    afterRenderEffect(() => {
      const page = this._page();
      // What takes no input yet can't have the focus.
      if (this.flow.isRefused() && !isHeld() && (page?.focusUnreadable() || page?.focusFaulty())) {
        // Cleared only once a field has the focus. Until then the wish stands, and a later run,
        // such as after the page has loaded, tries again.
        this.flow.isRefused.set(false);
      }
    });
    // Does nothing in `pages`. Otherwise a dialog that reports its closing late would cancel a
    // comment being edited there.
    const uncover = () => this._state() !== 'pages' && this.setState('pages');
    // A panel with input decides for itself through `dismiss`; whatever else lies over the pages
    // is taken away at once.
    showBackdrop(
      () => this._state() !== 'pages',
      () => (this._panel() ? this._panel()?.dismiss() : uncover()),
    );
    dialogClosed$.pipe(takeUntilDestroyed()).subscribe(uncover);
    // The stream isn't bound to this screen, so the id decides. `showProgress` then takes over the
    // reply and shows the process.
    formFillSubmitted$.pipe(takeUntilDestroyed()).subscribe((fill) => {
      if (fill.id === this.fill().id) {
        this.flow.showProgress(fill);
      }
    });
    formFillDeleted$.pipe(takeUntilDestroyed()).subscribe((id) => {
      // The deletion of another may have taken until now.
      if (id === this.fill().id) {
        // Must be set before closing, since the navigation asks whether the page may be left.
        this._isDeleted = true;
        // Replaces the entry in the history, so that going back doesn't lead to the deleted fill.
        this._close({ replaceUrl: true });
      }
    });
    inject(DestroyRef).onDestroy(() => this.formsDialogService.dialogReset(false));
  }

  /**
   * Inputs aren't set yet in the constructor, where reading a required one throws. The check runs
   * once: a fill rejected while it is shown doesn't open the dialog.
   */
  ngOnInit(): void {
    if (this.fill().state === 'rejected' && this.fill().is_own) {
      this._tellOfRejection();
    }
  }

  /** Ends the questions that belonged to the state before. */
  protected setState(state: FormFillScreenState): void {
    // The new state comes first, so that a handler run by closing the question finds it and leaves
    // it alone.
    this._state.set(state);
    this._question.close();
    this.comments.cancel();
    this.formsDialogService.dialogReset(false);
  }

  protected navigate(action: string): void {
    // Stops every action, going back included, since turning a page of a draft saves it. The box
    // in question takes the focus.
    if (this._page()?.focusUnreadable()) {
      return this._messageService.tellProblem('fill_check_input', 'forms');
    }
    // The `Record` type makes the compiler ask for an entry whenever `FillAction` gets a new
    // member.
    const actions: Record<FillAction, () => void> = {
      fill_back: () => this.flow.turn(-1),
      fill_process: () => this.flow.turn(-1),
      fill_forward: () => this._goForward(),
      // The flow saves first and calls back only if no answer is missing, so the dialog never
      // opens over an incomplete fill.
      fill_submit: () => this.flow.prepareSubmit(() => this._askToSubmit()),
      fill_review_complete: () => this.setState('reviewComplete'),
      fill_complete_approve_toggle: () => this.flow.toggleProcessed(),
      fill_create: () => this.flow.resubmit(),
    };
    // The cast relies on ids made by `fillButtons`; any other text would find no entry and throw.
    actions[action as FillAction]();
  }

  /**
   * Takes back a failure told before, such as the one about missing choices, as the user is now
   * dealing with the group.
   */
  protected editGroup(group: ProcessGroup): void {
    this._messageService.withdrawFailure();
    this.editProcessGroup.set(group);
    this.setState('editProcessGroup');
  }

  /**
   * The panel closes only when the decision has been taken. If the request fails, it stays open
   * with the reason that was typed.
   */
  protected requestApprove(decision: ReviewDecision): void {
    this.flow.decide(decision, () => this.setState('pages'));
  }

  /**
   * Takes away a cover first, so leaving may need a second click. Without one, a fill that is no
   * draft closes at once and a draft asks first; while a draft is being sent the click does
   * nothing.
   */
  protected closeClicked(): void {
    if (this._isCovered()) {
      this.setState('pages');
    } else if (!this.flow.isDraft()) {
      this._close();
    } else if (!this.flow.isSubmitting()) {
      this._question.confirm$('fill_cancel_dialog', 'forms').subscribe(() => this._close());
    }
  }

  /** A comment that isn't sent goes with the process page. */
  private _goForward(): void {
    this._question
      .confirmIf$(this._commentService.hasUnsentDraft(), 'discard_changes')
      .subscribe(() => this.flow.turn(1));
  }

  private _close(extras?: NavigationBehaviorOptions): void {
    void this._router.navigateByUrl(`/${FormsRoutes.formsOverview}`, extras);
  }

  private _askToSubmit(): void {
    // Has to come before the dialog is requested, because `setState` resets the dialog service and
    // would undo the request.
    this.setState('submitDialog');
    this.formsDialogService.formFillSubmit(this.fill());
  }

  private _tellOfRejection(): void {
    const text = (key: string) => this._translatePipe.transform(key, 'forms');
    this._state.set('rejectedDialog');
    this._question
      .ask$(text('dialog_service_fill_rejected'), [
        new DialogButton('close', text('go_to_form'), 'dark'),
      ])
      .subscribe({
        // Goes back to the pages only if nothing else was opened meanwhile: when `menu` has
        // replaced the dialog, the end of this question leaves `menu` in place.
        complete: () =>
          this._state.update((state) => (state === 'rejectedDialog' ? 'pages' : state)),
      });
  }
}
