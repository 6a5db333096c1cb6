import { computed, Directive, ElementRef, inject, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import '../form-components.texts';
import { FormFieldError, FormFieldValues } from '../form-field.model';

/** What all fields that take an answer have in common. */
@Directive()
export abstract class AnswerField<Answer> {
  private readonly _translatePipe = inject(TranslatePipe);

  /** The field's settings and its answer; every input replaces it. */
  readonly item = model.required<FormFieldValues<Answer>>();
  readonly disabled = input(false);
  readonly errors = input<readonly FormFieldError[]>([]);
  /** Describes the field to a template's author instead of asking for an answer. */
  readonly isDescription = input(false);
  readonly change = output<FormFieldValues<Answer>>();

  protected readonly answer = computed(() => this.item().answer);

  constructor() {
    keepNativeChangeInside();
  }

  protected store(answer: Answer, { isSilent = false } = {}): void {
    if (this.disabled()) {
      return;
    }
    const item = { ...this.item(), answer };
    this.item.set(item);
    if (!isSilent) {
      this.change.emit(item);
    }
  }

  protected text(key: string): string {
    return this._translatePipe.transform(key, 'form_components');
  }
}

/** Whoever listens to a component's output `change` would hear the event of an inner input, too. */
export function keepNativeChangeInside(): void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  element.addEventListener('change', (event) => event.stopImmediatePropagation());
}
