/*
 * Draws the controls for a translation whose state the parent owns and passes in as `translation`.
 * The button calls `toggle()` on that state, and the language field beside it is there only while
 * no translation is shown. A choice in the field is written into the state's `language` signal and
 * sends nothing; the next toggle reads it from there.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '../../../inputs/select-field/select-field.component';
import { ProgressButtonComponent } from '../../buttons/progress/progress-button.component';
import { PageTranslation } from './page-translation';

/** The row under a page that switches its translation. Without languages it takes no room. */
@Component({
  selector: 'zen-base-page-translation',
  imports: [FormsModule, ProgressButtonComponent, SelectFieldComponent, TranslatePipe],
  template: `
    @let state = translation();
    @if (state.languages().length) {
      <zen-base-progress-button
        [text]="(state.value() ? 'translate_original' : 'translate_content') | translate"
        [submitting]="state.isBusy()"
        (click)="state.toggle()"
      />
      @if (!state.value()) {
        <zen-base-select-field
          textProp="title"
          valueProp="language"
          [bigScale]="true"
          [colored]="true"
          [chooseLabel]="chooseLabel"
          [options]="options()"
          [ngModel]="state.language()"
          (ngModelChange)="state.language.set($event || null)"
        />
      }
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: grid;
      align-items: center;
      gap: u(20);
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
    }

    :host(:empty) {
      display: none;
    }
  `,
})
export class PageTranslationComponent {
  /**
   * Only what the template reads is asked for, so private members play no part and a
   * `PageTranslation` of any content type fits.
   */
  readonly translation =
    input.required<
      Pick<PageTranslation, 'isBusy' | 'language' | 'languages' | 'toggle' | 'value'>
    >();

  /**
   * Read once, when the component is created; the same text serves as the field's label and, in
   * capitals, as its first option.
   */
  protected readonly chooseLabel = `${inject(TranslatePipe).transform('user_account.language', 'settings')} ...`;
  /**
   * The first option stands for no choice: its empty value becomes null through `$event || null`
   * in the template.
   */
  protected readonly options = computed(() => [
    { title: this.chooseLabel.toUpperCase(), language: '' },
    ...this.translation().languages(),
  ]);
}
