import { Component, input, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { ClientChoice } from '@core/account/auth.service';
import '@core/i18n/texts/core.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';

/** Lets somebody who works in several companies choose one. */
@Component({
  selector: 'zen-base-login-environment-choose',
  imports: [FormsModule, ProgressButtonComponent, SelectFieldComponent, TranslatePipe],
  template: `
    <h2 class="title">{{ 'user_login.choose_company' | translate: 'core' }}</h2>
    <zen-base-select-field
      textProp="name"
      valueProp="id"
      [bigScale]="true"
      [options]="clientChoice()"
      [ngModel]="clientChosenId()"
      (ngModelChange)="choose($event)"
    />
    <zen-base-progress-button
      [primary]="true"
      [text]="'apply' | translate"
      (click)="applySubmit($event)"
    />
  `,
  styleUrl: './login-choice.scss',
})
export class LoginEnvironmentChooseComponent {
  readonly clientChoice = input.required<readonly ClientChoice[]>();
  /** The row that was chosen, or null when no row has the chosen id. */
  readonly clientChosenIdChanged = output<ClientChoice | null>();

  protected readonly clientChosenId = signal<number | null>(null);

  /** The select field gives texts, also for the row without an id. */
  protected choose(id: string): void {
    this.clientChosenId.set(Number(id) || null);
  }

  protected applySubmit(event: Event): void {
    event.preventDefault();
    const id = this.clientChosenId();
    this.clientChosenIdChanged.emit(this.clientChoice().find((row) => row.id === id) ?? null);
  }
}
