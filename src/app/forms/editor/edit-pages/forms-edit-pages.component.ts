/*
 * Runs the screen on which an author edits a template: it loads the template for the route's id,
 * shows one page or the process, and opens one panel at a time above it. Loaded pages live in
 * EditedPages, and the view follows its signals when an item is saved or removed. The record in
 * panel is also the key for running saves and created ids, which ties a late reply to the panel
 * that sent it. Results of dialogs arrive as streams and are handled in one place.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { defer, filter, merge, Observable, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { isMissing } from '@core/server/is-missing';
import {
  FormContentDraft,
  FormContentItem,
  FormSettingsError,
} from '@form-fields/form-field.model';
import { DialogButton } from '@shell/frame/header/header.model';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { Sendings } from '@shell/page/sendings';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import {
  CustomDialogContentDirective,
  HeaderLeftContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import {
  hideNavigation,
  holdPage,
  showBackdrop,
  showBackground,
  showTitle,
} from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { NO_PAGE } from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { FormsRoutes, FormTemplate, ProcessGroup, ProcessGroupType } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { FormsDialogService } from '../../forms-dialog.service';
import { FormsFormMenuComponent } from '../../menu/forms-form-menu.component';
import { FormsFormMenuExportCsvComponent } from '../../menu/forms-form-menu-export-csv.component';
import { FormsEditPageComponent } from '../../page/forms-edit-page.component';
import { FormsFormHeaderComponent } from '../../page/forms-form-header.component';
import { FormsPagesNavigatorComponent } from '../../page/forms-pages-navigator.component';
import { FormsFormFillCommentsComponent } from '../../process/comments/forms-form-fill-comments.component';
import { FormsEditProcessComponent } from '../../process/steps/forms-edit-process.component';
import { FormsContentEditChooseMenuComponent } from '../content/forms-content-edit-choose-menu.component';
import { FormsContentEditContentComponent } from '../content/forms-content-edit-content.component';
import { FormsContentEditMultipleChoiceComponent } from '../content/forms-content-edit-multiple-choice.component';
import { FormsEditProcessGroupComponent } from '../process/forms-edit-process-group.component';
import { EditedPages } from './edited-pages';
import { publishRefusal } from './publish-refusal';

/** Nothing leads back to a template that is gone. */
const FOR_GOOD = { replaceUrl: true };

/** What hangs from the header. Each opening is a record of its own. */
type Panel =
  | { readonly kind: 'menu' | 'export' | 'choose' | 'question' }
  | { readonly kind: 'item'; readonly item?: FormContentItem; readonly isInfo?: boolean }
  | { readonly kind: 'group'; readonly type: ProcessGroupType; readonly group?: ProcessGroup };

/** Where the author builds the pages and the process of a template. */
@Component({
  selector: 'zen-forms-edit-pages',
  imports: [
    CustomDialogContentDirective,
    FormsContentEditChooseMenuComponent,
    FormsContentEditContentComponent,
    FormsContentEditMultipleChoiceComponent,
    FormsEditPageComponent,
    FormsEditProcessComponent,
    FormsEditProcessGroupComponent,
    FormsFormFillCommentsComponent,
    FormsFormHeaderComponent,
    FormsFormMenuComponent,
    FormsFormMenuExportCsvComponent,
    FormsPagesNavigatorComponent,
    HeaderLeftContentDirective,
    LoadStateComponent,
    NavigationContentDirective,
    PagesPanelComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-edit-pages.component.html',
  styleUrl: './forms-edit-pages.component.scss',
})
export class FormsEditPagesComponent {
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);
  protected readonly dialogs = inject(FormsDialogService);

  private readonly _groupEditor = viewChild(FormsEditProcessGroupComponent);
  /**
   * Typed by dismiss alone, so that any panel with this method can carry the template name
   * "itemEditor".
   */
  private readonly _itemEditor = viewChild<{ dismiss(): void }>('itemEditor');

  private readonly _formId = signal(0);
  protected readonly formLoading = new Loading<FormTemplate>();
  /**
   * Should the loading still hold template 7 when the route already asks for 8, this gives null
   * instead of the wrong template.
   */
  protected readonly form = computed(() => {
    const form = this.formLoading.value();
    return form?.id === this._formId() ? form : null;
  });
  /**
   * It gets the signal and not its value, so each request is built with the id that applies at
   * that moment.
   */
  protected readonly pages = new EditedPages(this._formId);
  protected readonly pageLoading = new Loading();
  protected readonly activePage = signal(NO_PAGE);
  /**
   * Undefined until the chosen page has been loaded or stored.
   */
  protected readonly currentPage = computed(() => this.pages.get(this.activePage()));
  protected readonly panel = signal<Panel | null>(null);
  protected readonly subText = computed(() => this._subTextOf(this.panel()));
  protected readonly itemError = signal<FormSettingsError | null>(null);
  protected readonly NO_PAGE = NO_PAGE;
  protected readonly fade = SharedAnimations.fadeInOut;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  /** By the panel that saves, which may be closed meanwhile. */
  private readonly _itemSavings = new Sendings<Panel>();
  /**
   * Looks only at the panel that is open now. A save whose panel was closed runs on, but doesn't
   * make the next panel look busy.
   */
  protected readonly isSavingItem = computed(() => {
    const panel = this.panel();
    return !!panel && this._itemSavings.of(panel).isBusy();
  });
  private readonly _pageCreation = new Sending();
  private readonly _question = new Question();
  /** The items that the server has created for a panel that is still open. */
  private readonly _createdIds = new WeakMap<Panel, number>();

  constructor() {
    showTitle(() => ({ text: '', backText: null }));
    showBackground(() => BEHIND_CARDS);
    // An item panel is closed through its own dismiss, which asks about entered input first; the
    // others go through cancel.
    showBackdrop(
      () => !!this.panel(),
      () => (this._itemEditor() ? this._itemEditor()?.dismiss() : this.cancel()),
    );
    hideNavigation();
    holdPage(this.isSavingItem);
    idOfRoute$().subscribe((id) => this._load(id));
    this._followDialogs();
    // The dialogs' state and the active translation are held by injected services, so they are
    // reset here rather than left to vanish with the component.
    inject(DestroyRef).onDestroy(() => {
      this.dialogs.dialogReset(false);
      this._formsService.clearActiveTranslation();
    });
  }

  /**
   * Clears the last refusal, so that the next panel doesn't start with it. Pass a new record for
   * each opening: saves and created ids are looked up by the object itself, and a reused one would
   * bring back the id of an earlier item.
   */
  protected open(panel: Panel | null): void {
    this.itemError.set(null);
    this.panel.set(panel);
  }

  /** The cross in the header, while a panel is open. */
  protected cancel(): void {
    // An open group editor decides for itself what going back means; the panel is not closed here
    // in that case.
    const groupEditor = this._groupEditor();
    return groupEditor ? groupEditor.back() : this.open(null);
  }

  protected leave(extras?: NavigationBehaviorOptions): Promise<boolean> {
    return this._router.navigateByUrl(`/${FormsRoutes.formsOverview}`, extras);
  }

  /**
   * Makes the page active before it is there; currentPage fills in when the reply is stored. A
   * page already held isn't requested again, and NO_PAGE, which stands for the process, has
   * nothing to load.
   */
  protected showPage(id: number): void {
    this.activePage.set(id);
    document.getElementById('content')?.scrollTo({ top: 0 });
    if (id !== NO_PAGE && !this.pages.get(id)) {
      this.pageLoading.load(this.pages.load$(id));
    }
  }

  protected addPage(): void {
    this._pageCreation.send(this._formsService.formPageCreate$(this._formId()), {
      done: (page) => {
        // Stored before showPage, which then finds the page and sends no request for it.
        this.pages.store(page);
        // If a panel was opened meanwhile, the page under it stays: the panel saves into that one.
        if (!this.panel()) {
          this.showPage(page.id);
        }
      },
    });
  }

  protected removePage(form: FormTemplate, id: number): void {
    if (id !== NO_PAGE) {
      // The view changes only once the deletion is reported through formPageDeleted$.
      this.dialogs.formPageDelete(form, id);
    }
  }

  /**
   * Finds the item as the current page holds it. A panel for a new item has no id to look for
   * until a save has created one; from then on _createdIds supplies it.
   */
  protected storedItem(panel: Panel, item?: FormContentItem): FormContentItem | undefined {
    const id = item?.id ?? this._createdIds.get(panel);
    return this.currentPage()?.items.find((other) => other.id === id);
  }

  protected saveItem(panel: Panel, draft: FormContentDraft): void {
    // If a first try created item 41 but its files failed, the draft still has no id; the 41 kept
    // for this panel then makes the second try an edit instead of a second creation.
    const item = { ...draft, id: draft.id ?? this._createdIds.get(panel) };
    // The active page is read when the save starts, so turning to another page later doesn't
    // redirect the request.
    const request$ = this.pages.save$(this.activePage(), item, (id) =>
      this._createdIds.set(panel, id),
    );
    this._itemSavings.of(panel).send(request$, {
      // Only the panel that sent the draft is closed. If the author has opened another one
      // meanwhile, it stays.
      done: () => this.panel() === panel && this.open(null),
      failed: (failure) => {
        // Only a 400 is read as an error in the settings, and only while its panel is still open.
        // Other failures leave no error in the panel and pass a null key to tellFailure.
        const isRefused = failure.status === 400 && this.panel() === panel;
        this.itemError.set(isRefused ? (failure.error as FormSettingsError) : null);
        const key = isRefused ? 'fill_check_input' : null;
        this._messageService.tellFailure(failure, key, 'forms');
      },
    });
  }

  private _load(id: number): void {
    // Set first, because form and isOwn compare with it: from here on the former template no
    // longer counts. The page and the panel belonged to that one and are reset before the new load
    // begins.
    this._formId.set(id);
    this.activePage.set(NO_PAGE);
    this.open(null);
    // With defer, each subscription calls formToEdit$ afresh, so another try builds a new request.
    // The filter holds back an empty result, which would otherwise count as a loaded template.
    this.formLoading.load(
      defer(() => this._formsService.formToEdit$(id)).pipe(
        filter(Boolean),
        tap({ error: (failure: HttpErrorResponse) => void this._leaveIfMissing(failure) }),
      ),
    );
  }

  /** Any other failure offers another try. */
  private async _leaveIfMissing(failure: HttpErrorResponse): Promise<void> {
    if (isMissing(failure)) {
      // Waits for the navigation, so that the message comes after the change to the overview.
      await this.leave(FOR_GOOD);
      this._messageService.tellProblem('edit_pages_template_not_found', 'forms');
    }
  }

  private _followDialogs(): void {
    const { dialogs } = this;
    // Without an argument, takeUntilDestroyed needs an injection context, so this method has to be
    // called during construction.
    const follow = <T>(results$: Observable<T>, react: (result: T) => unknown) =>
      results$.pipe(takeUntilDestroyed()).subscribe(react);
    // The dialogs report the id of the template concerned; a result for another one must not close
    // or leave this screen.
    const isOwn = (id: number) => id === this._formId();

    follow(
      merge(dialogs.formPublished$, dialogs.formUnpublished$),
      ({ id }) => isOwn(id) && this.open(null),
    );
    follow(dialogs.formPublishedError$, ({ error }) => this._explainRefusal(error));
    follow(dialogs.formDeleted$, (id) => isOwn(id) && this.leave(FOR_GOOD));
    // This holds for pages in the background too: dropItem works by the ids alone and remembers
    // the item as removed, so that a later _loadOrder$ doesn't bring it back.
    follow(dialogs.formContentItemDeleted$, ({ page, item }) => this.pages.dropItem(page, item));
    // The author may be at work on another page by now.
    follow(
      dialogs.formPageDeleted$,
      ({ form, page }) =>
        isOwn(form.id) &&
        page === this.activePage() &&
        this.showPage(this.form()?.pages.at(-1) ?? NO_PAGE),
    );
    // While the menu is open, its `duplicateAction` opens the copy.
    follow(dialogs.formDuplicated$.pipe(filter(() => this.panel()?.kind !== 'menu')), ({ id }) =>
      this._router.navigateByUrl(`/${FormsRoutes.formsEdit}/${id}`),
    );
  }

  private _explainRefusal(failure: HttpErrorResponse): void {
    const back = new DialogButton(
      'form_publish_error_message',
      this._translatePipe.transform('back'),
    );
    const key = 'template_publish_error_default';
    const heading = this._messageService.failureText(failure, key, 'forms');
    // The open panel stays until the question emits, and is closed only then.
    this._question
      .ask$(publishRefusal(heading, failure, this._translatePipe), [back])
      .subscribe(() => this.open(null));
  }

  private _subTextOf(panel: Panel | null): string {
    const text = (key: string, scope = 'forms') => this._translatePipe.transform(key, scope);
    switch (panel?.kind) {
      case 'item':
        return text('edit_content_item_header');
      // This kind is the multiple-choice panel; its text comes from "form_components", the others
      // from "forms".
      case 'question':
        return text('formmultiplechoice', 'form_components');
      case 'group':
        return text(
          panel.type === 'review' ? 'process_add_review_group' : 'process_edit_receive_group',
        );
      default:
        // The menu, the export and the choice of content keep the text of what lies behind them,
        // as when no panel is open: the process for NO_PAGE, otherwise the page.
        return text(`edit_pages_edit_${this.activePage() === NO_PAGE ? 'process' : 'page'}`);
    }
  }
}
