/*
 * Shows the dialog that the header service currently holds and decides when it ends. The service's
 * dialog$ is the shared state: this component reads it, and closes by sending null into it, so
 * every other reader sees the end too. Answers leave through dialogClicked$.
 */
import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { EMPTY, filter, merge, switchMap, timer } from 'rxjs';

import { DialogButton } from '../header/header.model';
import { HeaderService } from '../header/header.service';
import { OverlayService } from '../overlay/overlay.service';
import { DialogComponent } from './dialog.component';

/**
 * Both times are in milliseconds.
 */
const DIALOG_TIME = 3000;
const ERROR_DIALOG_TIME = 5000;

/** Shows the current message or question, sliding down from the header or the top of an overlay. */
@Component({
  selector: 'zen-base-dialog-outlet',
  imports: [DialogComponent],
  template: `
    @if (dialog(); as dialog) {
      <div
        class="dialog"
        animate.enter="dialog-enter"
        animate.leave="dialog-leave"
        [class.over-contact]="isCovered()"
      >
        <zen-base-dialog [dialog]="dialog" (buttonClicked)="answer($event)" (dismissed)="close()" />
      </div>
    }
  `,
  styleUrl: './dialog-outlet.component.scss',
})
export class DialogOutletComponent {
  private readonly _headerService = inject(HeaderService);

  readonly isOverOverlay = input(false);

  private readonly _overlay = toSignal(inject(OverlayService).overlay$);
  private readonly _dialog = toSignal(this._headerService.dialog$);
  /**
   * Shows the dialog only if the outlet's position matches the overlay's state. With isOverOverlay
   * false and an overlay open, false === true fails and nothing is drawn here.
   */
  protected readonly dialog = computed(() =>
    this.isOverOverlay() === !!this._overlay() ? this._dialog() : null,
  );
  protected readonly isCovered = this._headerService.isCovered;

  constructor() {
    const pageLeft$ = inject(Router).events.pipe(
      filter((event) => event instanceof NavigationStart),
    );
    // Each new value of dialog$, null included, cancels the running timer. A message that replaces
    // another after 2 seconds therefore gets its full 3 seconds, or 5 if it is an error. Without
    // fadeOut no timer starts.
    const timeOver$ = this._headerService.dialog$.pipe(
      switchMap((dialog) =>
        dialog?.fadeOut ? timer(dialog.error ? ERROR_DIALOG_TIME : DIALOG_TIME) : EMPTY,
      ),
    );
    merge(pageLeft$, timeOver$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.close());
  }

  /**
   * Only reports the choice; the dialog isn't closed here.
   */
  protected answer(button: DialogButton): void {
    this._headerService.dialogClicked$.next(button);
  }

  protected close(): void {
    this._headerService.dialog$.next(null);
  }
}
