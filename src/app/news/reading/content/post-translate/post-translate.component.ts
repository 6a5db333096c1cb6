/*
 * Offers translating a post or going back to the original, with all state kept in the translator
 * that is passed in. While a translation exists, the button returns to the original; otherwise it
 * starts translating, with a choice of language beside it if there are languages. The component
 * only reads the translator's values and calls its methods, so whoever holds the same translator
 * sees the same state.
 */
import { Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';

import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { SharedAnimations } from '@shell/shared-animations';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PostTranslator } from '../../post-detail-item/post-translator';

/** Translates a post into the language of the reader's choice, and back. */
@Component({
  selector: 'zen-base-post-translate',
  imports: [FormsModule, ProgressButtonComponent, SelectFieldComponent, TranslatePipe],
  template: `
    @let wish = translator();
    @if (wish.translation()) {
      <zen-base-progress-button
        [text]="'translate_original' | translate"
        [submitting]="wish.isTranslating()"
        (click)="wish.showOriginal()"
      />
    } @else {
      <zen-base-progress-button
        [text]="'translate_content' | translate"
        [submitting]="wish.isTranslating()"
        (click)="wish.translate()"
      />
      @if (wish.hasLanguages()) {
        <zen-base-select-field
          textProp="title"
          valueProp="language"
          [animate.enter]="fade.enter"
          [animate.leave]="fade.leave"
          [chooseLabel]="('user_account.language' | translate: 'settings') + ' ...'"
          [colored]="true"
          [bigScale]="true"
          [options]="wish.translationLanguageExtensions()"
          [ngModel]="wish.translationLanguage()"
          (ngModelChange)="wish.translationLanguage.set($event)"
        />
      }
    }
  `,
  styleUrl: './post-translate.component.scss',
})
export class PostTranslateComponent {
  /**
   * A chosen language is written straight into the translator's signal; translate() is then called
   * without one, so the choice isn't passed along with the tap.
   */
  readonly translator = input.required<PostTranslator>();

  /**
   * A template reaches only members of its class, so the shared animation is exposed here.
   */
  protected readonly fade = SharedAnimations.fadeInOut;
}
