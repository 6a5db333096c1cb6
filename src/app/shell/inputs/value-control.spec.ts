/*
 * Drives the form controls as a user would, by clicks and typing in a browser, and compares what
 * the form holds afterwards. Each kind of control stands in the page twice, once bound to a signal
 * by `ngModel` and once to a `FormControl`, so both ways of binding go through the same accessor.
 * The first test follows values from the form to the screen and back; the second changes the form
 * from code after the user's choice.
 */
import { Component, computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { ColorChooseComponent } from './color-choose/color-choose.component';
import { FormBooleanInputComponent } from './form-boolean-input/form-boolean-input.component';
import { SelectFieldComponent } from './select-field/select-field.component';

@Component({
  imports: [
    ColorChooseComponent,
    FormBooleanInputComponent,
    FormsModule,
    ReactiveFormsModule,
    SelectFieldComponent,
  ],
  template: `
    <zen-base-form-boolean-input label="Model" [(ngModel)]="isPublic" />
    <zen-base-form-boolean-input label="Control" [formControl]="isPublicControl" />
    <zen-base-color-choose label="Model colour" [(ngModel)]="color" />
    <zen-base-color-choose label="Control colour" [formControl]="colorControl" />
    <zen-base-select-field
      label="Model days"
      textProp="day"
      valueProp="day"
      [multiselect]="true"
      [options]="options"
      [(ngModel)]="days"
    />
    <zen-base-select-field
      label="Control day"
      textProp="day"
      valueProp="day"
      [formControl]="dayControl"
      [options]="options"
    />
    <output>{{ summary() }}</output>
  `,
})
class FormPage {
  readonly isPublic = signal(true);
  readonly isPublicControl = new FormControl(true);
  readonly color = signal('#2f7d6b');
  readonly colorControl = new FormControl('#2f7d6b');
  /**
   * Starts with one day, so that a choice that replaced the list instead of adding to it would
   * show.
   */
  readonly days = signal<readonly string[]>(['Monday']);
  readonly dayControl = new FormControl('Monday');
  readonly summary = computed(() => this.days().join('+'));
  readonly options = [{ day: 'Monday' }, { day: 'Friday' }];
}

describe('The form controls', () => {
  let form: FormPage;

  beforeEach(async () => {
    // The radio buttons are found by their English names, so the language is set before anything
    // is drawn.
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(FormPage);
    form = fixture.componentInstance;
    // `ngModel` writes its first value a moment after creation; without the wait, a control could
    // still be blank.
    await fixture.whenStable();
  });

  // Both groups have a Yes and a No, so the group's label has to tell them apart.
  const choice = (group: string, name: string) =>
    page.getByRole('group', { name: group }).getByRole('radio', { name });

  it('take their values from the form and give it the choices of the user', async () => {
    for (const group of ['Model', 'Control']) {
      await expect.element(choice(group, 'Yes')).toBeChecked();
      await userEvent.click(choice(group, 'No'));
      await userEvent.fill(page.getByLabelText(`${group} colour`), '#c8553d');
    }
    await userEvent.selectOptions(page.getByLabelText('Control day'), 'Friday');
    await userEvent.click(page.getByLabelText('Model days'));
    await userEvent.click(page.getByRole('listbox').getByRole('option', { name: 'Friday' }));

    expect([form.isPublic(), form.isPublicControl.value]).toEqual([false, false]);
    expect([form.color(), form.colorControl.value]).toEqual(['#c8553d', '#c8553d']);
    expect(form.dayControl.value).toBe('Friday');
    // An `output` element has the role `status`; its text shows that the changed signal has also
    // reached the template.
    await expect.element(page.getByRole('status')).toHaveTextContent('Monday+Friday');
  });

  it('show the old value again when the form takes a choice back', async () => {
    await userEvent.click(choice('Control', 'No'));
    // The control went from true to false by the click, so only `writeValue` can bring Yes back on
    // the screen.
    form.isPublicControl.setValue(true);
    await expect.element(choice('Control', 'Yes')).toBeChecked();
  });
});
