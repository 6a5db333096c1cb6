/*
 * Takes a rating as a row of hearts. The stored answer gives the rating, and `hovered` holds a
 * passing value that never reaches the answer.
 */
import { Component, computed, input, signal } from '@angular/core';

import { AnswerField } from '../base/answer-field';
import { ContentAnswer, FormFieldValues } from '../form-field.model';

const MOST_HEARTS = 10;

@Component({
  selector: 'zen-base-form-components-rating',
  templateUrl: './rating.component.html',
  styleUrl: './rating.component.scss',
})
export class FormComponentRatingComponent extends AnswerField<ContentAnswer> {
  readonly translation = input<FormFieldValues | null>();

  protected readonly hovered = signal<number | null>(null);
  /**
   * No answer, or one that is not a number, counts as 0.
   */
  protected readonly rating = computed(() => Number(this.answer()?.content) || 0);
  /**
   * A maximum of 5 gives 1 to 5; one of 25 is cut to 10 hearts.
   */
  protected readonly hearts = computed(() => {
    const length = Math.min(Number(this.item().answer_max_value), MOST_HEARTS);
    return Array.from({ length }, (_, index) => index + 1);
  });
  /**
   * An item without a label shows none, even if its translation has one.
   */
  protected readonly label = computed(
    () => this.item().label && (this.translation() ?? this.item()).label,
  );

  /**
   * Choosing the current rating again takes it back: at 3, another 3 stores null, while a 4 stores
   * 4.
   */
  protected setRating(value: number): void {
    // Else the pointer that still rests on the heart would hide that the rating is gone.
    this.hovered.set(null);
    this.store({ content: value === this.rating() ? null : value });
  }

  protected hover({ pointerType }: PointerEvent, value: number): void {
    if (pointerType === 'mouse' && !this.disabled()) {
      this.hovered.set(value);
    }
  }
}
