/*
 * Offers the languages from the environment settings in a select field. Each choice reaches the
 * parent at once through the two-way model language, before the button is pressed. The button only
 * emits applied, without a value, and leaves it to the parent what happens then.
 */
import { Component, inject, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { EnvironmentService } from '@core/settings/environment.service';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';

/** Chooses the language of the login page, and speaks it at once. */
@Component({
  selector: 'zen-base-login-language-choose',
  imports: [FormsModule, ProgressButtonComponent, SelectFieldComponent],
  template: `
    <h2 class="title">{{ text('language_change') }}</h2>
    <zen-base-select-field
      textProp="text"
      valueProp="value"
      [label]="text('user_account.language', 'settings')"
      [options]="languages"
      [(ngModel)]="language"
    />
    <zen-base-progress-button [primary]="true" [text]="text('apply')" (click)="applied.emit()" />
  `,
  styleUrl: './login-choice.scss',
})
export class LoginLanguageChooseComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly language = model.required<string>();
  readonly applied = output();

  /**
   * Read once, when the component is created; without configured languages the field has no
   * options.
   */
  protected readonly languages = inject(EnvironmentService).settings.languages ?? [];

  /** Unlike the pipe, this follows the language. */
  protected text(key: string, scope?: string): string {
    // The template calls this again whenever the component is checked, so no translated text is
    // kept from the language before.
    return this._translatePipe.transform(key, scope);
  }
}
