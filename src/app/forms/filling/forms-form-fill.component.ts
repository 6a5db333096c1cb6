/*
 * Loads a filled-in form and its template by the two ids in the route and hands both to the fill
 * screen. Each emission of the route parameters starts a new load. If one fails, `_giveUp$` leads
 * back to the overview and reports the problem.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, NEVER, Observable } from 'rxjs';

import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { hideNavigation, showBackground, showTitle } from '@shell/page/slots/page-frame';
import { FormFill, FormsRoutes, FormTemplate } from '../forms.model';
import { FormsService } from '../forms.service';
import { FillScreenComponent } from './screen/fill-screen.component';

/** The page of one filled-in form. Each fill gets a fresh screen, which holds no former answers. */
@Component({
  selector: 'zen-forms-form-fill',
  imports: [FillScreenComponent, LoadStateComponent],
  template: `
    @if (loading.status() === 'ready' && loading.value(); as reply) {
      <zen-forms-fill-screen [form]="reply.form" [loadedFill]="reply.fill" />
    } @else {
      <zen-base-load-state [loading]="loading" />
    }
  `,
})
export class FormsFormFillComponent {
  private readonly _formsService = inject(FormsService);
  private readonly _messageService = inject(MessageService);
  private readonly _router = inject(Router);

  protected readonly loading = new Loading<{ form: FormTemplate; fill: FormFill }>();

  constructor() {
    showBackground(() => BEHIND_CARDS);
    showTitle(() => ({ text: '', backLink: FormsRoutes.formsOverview }));
    hideNavigation();
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((params) => {
        const request$ = this._formsService.formFill$(
          Number(params.get('form_id')),
          Number(params.get('id')),
        );
        // The error is caught within the request, so `loading` doesn't receive it and the route
        // subscription lives on.
        this.loading.load(request$.pipe(catchError((error) => this._giveUp$(error))));
      });
  }

  private _giveUp$(error: unknown): Observable<never> {
    // Only a 403 has a text of its own here; for other failures the key is null.
    const key = (error as HttpErrorResponse).status === 403 ? 'connector_no_permission' : null;
    // The message waits for the navigation to finish, so it isn't raised on the page that is being
    // left.
    void this._router
      .navigateByUrl(`/${FormsRoutes.formsOverview}`, { replaceUrl: true })
      .then(() => this._messageService.tellProblem(key, 'forms'));
    // Neither emits nor ends, so `loading` gets no value for the screen while the navigation runs.
    return NEVER;
  }
}
