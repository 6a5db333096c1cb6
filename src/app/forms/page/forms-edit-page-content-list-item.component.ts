/*
 * Puts together one form item: its label as a heading, its field, and at most one note below. The
 * item is a two-way model, so what the field changes goes straight up to the parent that holds the
 * page. The note on a missing answer takes precedence over the one on an optional item.
 */
import { Component, computed, input, model } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormFieldComponent } from '@form-fields/field/field.component';
import {
  FormContentItem,
  FormContentTranslation,
  FormFieldError,
} from '@form-fields/form-field.model';

/** One item of a page: its question, its field, and whether it may stay empty. */
@Component({
  selector: 'zen-forms-edit-page-content-list-item',
  imports: [FormFieldComponent, TranslatePipe],
  template: `
    @if (label(); as label) {
      <h2 class="label">{{ label }}</h2>
    }
    <zen-base-form-components-field
      [disabled]="disabled()"
      [errors]="errors()"
      [isDescription]="!fillMode()"
      [translation]="translation()?.content_values"
      [(item)]="item"
    />
    @if (isIncomplete()) {
      <p class="note missing">{{ 'edit_page_item_field_is_required' | translate: 'forms' }}</p>
    } @else if (!item().is_required) {
      <p class="note">{{ 'edit_page_item_is_optional' | translate: 'forms' }}</p>
    }
  `,
  styleUrl: './forms-edit-page-content-list-item.component.scss',
  host: {
    role: 'group',
    '[attr.aria-label]': 'label() || null',
    '[class.faulty]': 'errors().length',
  },
})
export class FormsEditPageContentListItemComponent {
  readonly item = model.required<FormContentItem>();
  readonly fillMode = input(false);
  /**
   * Locked unless the parent unlocks it.
   */
  readonly disabled = input(true);
  readonly errors = input<readonly FormFieldError[]>([]);
  /** It needs an answer, and has none. */
  readonly isIncomplete = input(false);
  /**
   * Stays apart from the item, which keeps its original texts whatever language is shown.
   */
  readonly translation = input<FormContentTranslation | null>();

  /**
   * With the label 'Grund' and the translation 'Motif' this gives 'Motif', and without a
   * translated label 'Grund'. An item without a label of its own gets no heading, even if the
   * translation has one.
   */
  protected readonly label = computed(
    () => this.item().label && (this.translation()?.label ?? this.item().label),
  );
}
