/*
 * Shows a panel that switches between the list of absences and an editor for one of them,
 * depending on the `editor` signal. The list comes from the profile service's shared stream, while
 * `loading` tracks the request that fetches it and can be started again. Going back first asks the
 * open editor through `mayClose$`, and then leads to the list or out of the panel. Deletions are
 * confirmed first and sent per absence.
 */
import { Component, inject, output, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, of, tap } from 'rxjs';

import { Absence } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DialogButton } from '@shell/frame/header/header.model';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sendings } from '@shell/page/sendings';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SettingsAbsenceComponent } from './settings-absence.component';
import { SettingsAbsenceCreateEditComponent } from './settings-absence-create-edit.component';

/** The times in which the user is away. */
@Component({
  selector: 'zen-base-settings-absences',
  imports: [
    LoadStateComponent,
    PagesPanelComponent,
    SettingsAbsenceComponent,
    SettingsAbsenceCreateEditComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  template: `
    <zen-base-pages-panel
      [label]="'user_account.edit_absences' | translate: 'settings'"
      (dismissed)="goBack()"
    >
      @if (editor(); as open) {
        <zen-base-settings-absence-create-edit
          [absence]="open.absence"
          (requestClose)="closeEditor()"
        />
      } @else {
        <button type="button" class="create" (click)="editor.set({ absence: null })">
          <zen-base-state-icon state="create" size="big" />
          {{ 'user_account.absences_create' | translate: 'settings' }}
        </button>
        @for (absence of loading.status() === 'ready' ? absences() : []; track absence.id) {
          <zen-base-settings-absence
            [absence]="absence"
            (requestDelete)="delete($event)"
            (requestEdit)="editor.set({ absence: $event })"
          />
        }
        <zen-base-load-state [isEmpty]="!absences().length" [loading]="loading">{{
          'user_account.no_absences' | translate: 'settings'
        }}</zen-base-load-state>
      }
    </zen-base-pages-panel>
  `,
  styles: `
    @use '../settings-page' as *;

    .create {
      @include link-button;
    }
  `,
})
export class SettingsAbsencesComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * Emitted from the list only: with an open editor, `goBack` closes that one first.
   */
  readonly close = output<boolean>();

  /**
   * `requireSync` makes `toSignal` throw unless the stream delivers a value at once on
   * subscribing. In return the signal is never undefined, and the template can read its length
   * without a check.
   */
  protected readonly absences = toSignal(this._profileService.absences$, { requireSync: true });
  protected readonly loading = new Loading(this._profileService.loadAbsences$());
  /** Without an absence, the editor makes a new one. */
  protected readonly editor = signal<{ readonly absence: Absence | null } | null>(null);
  private readonly _openEditor = viewChild(SettingsAbsenceCreateEditComponent);
  /**
   * Keyed by the id of the absence, so each deletion has a sending of its own.
   */
  private readonly _deletions = new Sendings<number>();
  private readonly _question = new Question();

  /** Delivers once the panel may close. */
  mayClose$(): Observable<true> {
    // With no editor open there is nothing to ask about, so it delivers at once. With one open, it
    // may deliver later, after a question, or not at all while the editor is sending.
    return this._openEditor()?.mayLeave$() ?? of(true);
  }

  /** From the editor to the list, and from there out of the panel. */
  protected goBack(): void {
    // Read before asking, so the tap keeps the meaning it had when it was made, even if the answer
    // comes later.
    const isEditing = !!this.editor();
    this.mayClose$().subscribe(() => (isEditing ? this.closeEditor() : this.close.emit(true)));
  }

  /** The list is asked for anew, since what the user tried to save may be stored without a reply. */
  protected closeEditor(): void {
    this.editor.set(null);
    this.loading.load();
  }

  /**
   * The request is prepared first, but handed to the sending only after the question has been
   * answered. The message hangs on `tap`, which runs for a delivered value and not for an error,
   * so a failed deletion is never reported as done.
   */
  protected delete(absence: Absence): void {
    const request$ = this._profileService
      .absenceDelete$(absence)
      .pipe(tap(() => this._messageService.tell('user_account.absence_deleted', 'settings')));
    this._question
      .ask$(this._translatePipe.transform('user_account.absence_delete_confirm', 'settings'), [
        new DialogButton('yes', this._translatePipe.transform('yes')),
        new DialogButton('close', this._translatePipe.transform('no'), 'dark'),
      ])
      .subscribe(() => this._deletions.of(absence.id).send(request$));
  }
}
