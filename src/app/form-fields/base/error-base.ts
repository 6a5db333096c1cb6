import { computed, Directive } from '@angular/core';

import { FormFieldError } from '../form-field.model';
import { AnswerField } from './answer-field';

/** A field that tells what the server found wrong with its answer. */
@Directive()
export abstract class FormComponentErrorBase<Answer> extends AnswerField<Answer> {
  /** The texts of the error codes that the field knows. */
  protected readonly errorContent: ReadonlyMap<string, string> = new Map();

  protected readonly errorLines = computed(() =>
    this.errors().map((error) => this.errorMessage(error)),
  );

  errorMessage(error: FormFieldError): string {
    return Object.values(error ?? {})
      .flat()
      .flatMap((entry) => this.errorContent.get(entry?.message) ?? [])
      .join(', ');
  }
}
