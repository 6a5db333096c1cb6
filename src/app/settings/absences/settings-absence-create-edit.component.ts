/*
 * Edits a copy of an absence and sends it to the server, as an update if one was given and as a
 * new one if the input is null. Period and message are linked signals: they start from the
 * absence, take the user's edits, and start over when the input changes. Comparing them with their
 * source tells whether there is something to lose, which `mayLeave$` and the leave guard rely on.
 * The parent is asked to close by `requestClose`, after a successful save or on "back".
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { EMPTY, Observable } from 'rxjs';

import { Absence, ApiErrorBody } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormFieldError, FormFieldValues, PeriodAnswer } from '@form-fields/form-field.model';
import { FormComponentDatetimeComponent } from '@form-fields/period/datetime.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { holdPage } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { halfDateCheck } from '../half-date';

/** Enters a new absence, or changes one. */
@Component({
  selector: 'zen-base-settings-absence-create-edit',
  imports: [
    FormComponentDatetimeComponent,
    FormsModule,
    ProgressButtonComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  template: `
    <button type="button" class="back" (click)="requestClose.emit(true)">
      {{ 'back' | translate }}
    </button>
    <zen-base-form-components-datetime
      [errors]="errors()"
      [(item)]="startEndItem"
      (change)="errors.set([])"
    />
    <zen-base-text-box
      [placeholder]="'contacts.absence_notification' | translate: 'contacts'"
      [requestSubmitInvert]="true"
      [(ngModel)]="message"
    />
    @if (startEndItem().answer?.content_from; as start) {
      <zen-base-progress-button
        [primary]="true"
        [submitting]="sending.isBusy()"
        [text]="(absence() ? 'apply' : 'create') | translate"
        (click)="submit(start)"
      />
    }
  `,
  styles: `
    @use '../settings-page' as *;

    :host {
      @include settings-page;

      width: 100%;
      padding: 0;
    }

    .back {
      @include link-button;

      &::before {
        content: '←' / '';
      }
    }
  `,
})
export class SettingsAbsenceCreateEditComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);

  /** Null for a new one. */
  readonly absence = input.required<Absence | null>();
  readonly requestClose = output<boolean>();

  /**
   * The starting value of the form. A new absence covers the whole of today, from 00:00 to 23:59.
   * As a computed value it returns the same object until `absence` changes, which `_isChanged`
   * depends on.
   */
  private readonly _period = computed((): FormFieldValues<PeriodAnswer> => {
    const { start, end } = this.absence() ?? { start: todayAt(0, 0), end: todayAt(23, 59) };
    return { is_until_enabled: true, answer: { content_from: start, content_until: end } };
  });
  protected readonly startEndItem = linkedSignal(() => this._period());
  /**
   * Null when there is no message, and sent as null if the user leaves it alone.
   */
  protected readonly message = linkedSignal(() => this.absence()?.message ?? null);
  protected readonly errors = signal<readonly FormFieldError[]>([]);
  protected readonly sending = new Sending();
  /**
   * The period is compared by reference, so any new item object counts as a change, even with the
   * same times in it. For the message, null and an empty text are equal: typing something and
   * erasing it again is no change.
   */
  private readonly _isChanged = computed(
    () =>
      this.startEndItem() !== this._period() ||
      (this.message() ?? '') !== (this.absence()?.message ?? ''),
  );
  private readonly _question = new Question();
  /**
   * Has to be created while the component is being constructed, because `halfDateCheck` injects
   * the component's element to search its fields.
   */
  private readonly _hasHalfDate = halfDateCheck();

  constructor() {
    askBeforeLeaving(this._isChanged);
    holdPage(this.sending.isBusy);
  }

  /** Delivers once the user may go; never while the server could yet refuse what they entered. */
  mayLeave$(): Observable<true> {
    // `EMPTY` completes without a value, so what the caller does in its `subscribe` callback never
    // runs while a request is under way.
    return this.sending.isBusy()
      ? EMPTY
      : this._question.confirmIf$(this._isChanged(), 'discard_changes');
  }

  /**
   * The template shows the button only when there is a start, and passes that start in, so it
   * needs no check here.
   */
  protected submit(start: string): void {
    // Comes first, because a half-typed end looks like an empty one and could otherwise be sent as
    // an absence without an end.
    if (this._hasHalfDate()) {
      return;
    }
    const absence = this.absence();
    // The end is optional. Without the check below, `new Date(null)` would give 1 January 1970,
    // and an undefined end would make `toISOString` throw.
    const end = this.startEndItem().answer?.content_until;
    const body = {
      start: new Date(start).toISOString(),
      end: end ? new Date(end).toISOString() : null,
      message: this.message(),
    };
    this.sending.send(
      absence
        ? this._profileService.absenceUpdate$({ ...body, id: absence.id })
        : this._profileService.absencesCreate$(body),
      { done: () => this.requestClose.emit(true), failed: (error) => this._showFailure(error) },
    );
  }

  private _showFailure(failure: HttpErrorResponse): void {
    // A reply whose body has a `start` entry is shown at the end field, as a start that isn't
    // before the end. Other failures, also those without a body, go to the general message. The
    // shown error is cleared as soon as the period changes.
    if ((failure.error as ApiErrorBody | null)?.start) {
      this.errors.set([{ content_until: [{ message: 'content_from_before_until' }] }]);
    } else {
      this._messageService.tellFailure(failure);
    }
  }
}

/**
 * `setHours` works in local time, while the result is written in UTC. In a zone two hours ahead of
 * UTC, `todayAt(0, 0)` therefore gives 22:00 of the day before, which is the same moment.
 */
function todayAt(hour: number, minute: number): string {
  return new Date(new Date().setHours(hour, minute, 0, 0)).toISOString();
}
