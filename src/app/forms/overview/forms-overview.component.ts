/*
 * Runs the main page of the forms and decides what opening a row means. A fill leads to a page of
 * its own, while a template is kept in `formMenuItem` and its menu is shown through `state`. A
 * template named in the route is loaded first and then takes the same path through `open`. A
 * closed dialog, or a move to a tab other than `forms`, brings `state` back to `overview`.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, DestroyRef, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, EMPTY, filter, map, Observable, switchMap, take } from 'rxjs';

import { MessageService } from '@shell/page/message.service';
import { SharedAnimations } from '@shell/shared-animations';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { FormTemplateRow } from '../forms.model';
import { FormsService } from '../forms.service';
import { FormsDialogService } from '../forms-dialog.service';
import { FormsFormMenuComponent } from '../menu/forms-form-menu.component';
import { FormsFormMenuExportCsvComponent } from '../menu/forms-form-menu-export-csv.component';
import { FormsChannelDataService, FormsRow, isFill } from '../records/forms-channel-data.service';
import { FormsChannelsComponent, OverviewState } from './channels/forms-channels.component';

/**
 * A status that isn't listed, such as 500, gives `undefined`, which is passed to the message
 * service as it is.
 */
const FAILURES: Readonly<Record<number, string>> = {
  403: 'connector_no_permission',
  404: 'edit_pages_template_not_found',
};

/** The templates and fills of the user. A link may name a template, whose menu then opens. */
@Component({
  selector: 'zen-forms-overview',
  imports: [
    FormsChannelsComponent,
    FormsFormMenuComponent,
    FormsFormMenuExportCsvComponent,
    PagesPanelComponent,
  ],
  templateUrl: './forms-overview.component.html',
  styles: ':host { position: absolute; height: 100%; inset: 0; }',
})
export class FormsOverviewComponent {
  private readonly _fcds = inject(FormsChannelDataService);
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  protected readonly state = signal<OverviewState>('overview');
  /** The template whose menu or export is open, or was last. */
  protected readonly formMenuItem = signal<FormTemplateRow | null>(null);
  protected readonly channelBadges = toSignal(this._formsService.formFillBadges$, {
    requireSync: true,
  });
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    this._fcds.resetAll('default');
    this._formsService.updateBadges();
    // Remembers the last channel outside the signals. The effect also runs once at the start, when
    // both values are equal and nothing may be closed. Later, going from `forms` to `review`
    // closes the open panel, while going from `review` to `forms` leaves `state` alone.
    let channel = this._fcds.channelActive();
    effect(() => {
      const former = channel;
      channel = this._fcds.channelActive();
      if (channel !== former && channel !== 'forms') {
        this.state.set('overview');
      }
    });
    inject(FormsDialogService)
      .dialogClosed$.pipe(takeUntilDestroyed())
      .subscribe(() => this.state.set('overview'));
    // Without an id nothing is loaded. When the id changes while a template is still loading,
    // `switchMap` drops the former request, so only the menu of the latest link opens.
    inject(ActivatedRoute)
      .paramMap.pipe(
        map((params) => params.get('id')),
        switchMap((id) => (id ? this._linkedForm$(Number(id)) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((form) => this.open(form));
    // The channel is held by the service, not by this page, so without this step the chosen tab
    // would still be set there after leaving.
    inject(DestroyRef).onDestroy(() => this._fcds.channelActive.set('forms'));
  }

  protected open(row: FormsRow): void {
    if (isFill(row)) {
      void this._router.navigateByUrl(`/forms/fills/${row.form}/${row.id}`);
    } else {
      this.formMenuItem.set(row);
      this.state.set('formMenu');
    }
  }

  /**
   * Empty values are skipped until a template arrives. `take(1)` then ends the stream, so a later
   * update of the same template can't open the menu again.
   */
  private _linkedForm$(id: number): Observable<FormTemplateRow> {
    return this._formsService.form$(id).pipe(
      filter(Boolean),
      take(1),
      catchError(({ status }: HttpErrorResponse) => {
        this._messageService.tellProblem(FAILURES[status], 'forms');
        // Ends only the inner stream. The subscription to the route survives the failure, and a
        // link with another id still works.
        return EMPTY;
      }),
    );
  }
}
