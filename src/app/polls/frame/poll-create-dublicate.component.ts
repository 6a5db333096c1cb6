/*
 * Asks for a title, has the server copy the poll under it, and moves on to the copy's pages. The
 * title starts as that of the source poll and is sent together with the source's id. Once the
 * reply is there, the input is forgotten, the panel asks to be closed, and the router opens the id
 * from the reply. Leaving by way of the panel first passes the question about unsaved input, while
 * the cancel button emits at once.
 */
import { Component, inject, input, linkedSignal, output, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { Poll } from '../poll.model';
import { PollService } from '../polls/poll.service';

/** Copies a poll under a new title, and opens the copy in the page editor. */
@Component({
  selector: 'zen-poll-create-dublicate',
  imports: [
    FormsModule,
    PagesPanelComponent,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-pages-panel
      [heading]="'poll_create_dublicate.page_title' | translate: 'poll' : [poll().title]"
      (dismissed)="dismiss()"
    >
      <zen-base-text-box
        [singleRow]="true"
        [maxLength]="255"
        [placeholder]="'title' | translate"
        [(ngModel)]="title"
      />
      <ng-container panelFooter>
        <zen-base-progress-button [text]="'cancel' | translate" (click)="requestAbort.emit()" />
        <zen-base-progress-button
          [primary]="true"
          [text]="'poll_create_dublicate.dublicate' | translate: 'poll'"
          [submitting]="sending.isBusy()"
          (click)="submit()"
        />
      </ng-container>
    </zen-base-pages-panel>
  `,
  hostDirectives: [SlidingPanelDirective],
})
export class PollCreateDublicateComponent {
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);

  readonly poll = input.required<Poll>();
  readonly requestAbort = output();

  /**
   * The poll is read untracked, so a later change of it doesn't overwrite what the user has typed.
   * The signal is also lazy: a required input has no value yet while the fields are initialised.
   */
  protected readonly title = linkedSignal(() => untracked(this.poll).title);
  protected readonly sending = new Sending();
  private readonly _input = askAfterInput();

  constructor() {
    // Hands over the signal itself and not its present value, so that the busy state can be
    // followed as it changes.
    holdPage(this.sending.isBusy);
  }

  /** For Escape, Android's button and the arrow of the header. */
  dismiss(): void {
    this._input.mayClose$().subscribe(() => this.requestAbort.emit());
  }

  protected submit(): void {
    const body = { title: this.title(), poll_id: this.poll().id };
    this.sending.send(this._pollService.pollDublicate$(body), {
      done: ({ id }) => {
        // The title has been used by now, so it is dropped before the panel closes and the route
        // changes.
        this._input.forget();
        // Over the page editor, the panel would stay open: the same editor then shows the copy.
        this.requestAbort.emit();
        // This is the id of the copy, from the reply, and not that of `poll`.
        void this._router.navigate(['/polls/edit_pages', id]);
      },
    });
  }
}
