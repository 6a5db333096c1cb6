/*
 * Drives the picker service through a rendered header and attachment bar: a tap on the bar's entry
 * opens the dialog, and applying, Escape, another tap or the end of the bar closes it.
 * `EditorComponent` plays the page that holds the bar, and `ListComponent` plays a feature's
 * picker, which calls back into the same service. `show` registers the loader before the bar is
 * made.
 */
import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { page, userEvent } from 'vitest/browser';

import { TranslateService } from '@core/i18n/translate.service';
import { ComponentLoader } from '@shell/frame/features/feature.model';
import { HeaderComponent } from '@shell/frame/header/header.component';
import { startCore } from '@testing/core-testing';
import { AttachmentBarComponent } from '../bar/attachment-bar.component';
import { AttachmentPickerComponent } from './attachment-picker/attachment-picker.component';
import { AttachmentPickerService } from './attachment-picker.service';

@Component({
  imports: [AttachmentPickerComponent],
  template: `
    <zen-base-attachment-picker
      heading="Choose"
      [canApply]="true"
      (closed)="picker.close()"
      (applied)="picker.select([{ id: 4 }])"
    />
  `,
})
class ListComponent {
  protected readonly picker = inject(AttachmentPickerService);
}

@Component({
  imports: [AttachmentBarComponent, HeaderComponent],
  template: `
    <zen-base-header />
    @if (hasBar()) {
      <zen-base-attachment-bar (attached)="attached($event)" />
    }
  `,
})
class EditorComponent {
  readonly hasBar = signal(true);
  readonly attached = vi.fn();
}

describe('AttachmentPickerService', () => {
  const picker = page.getByRole('dialog', { name: 'Choose' });
  // Clicks the element directly, without the waiting of a `page` click, so two calls in a row both
  // arrive before the loader's promise has settled.
  const tap = () =>
    (page.getByRole('button', { name: 'Documents' }).element() as HTMLElement).click();

  async function show(loader: ComponentLoader = () => Promise.resolve(ListComponent)) {
    startCore();
    TestBed.inject(TranslateService).use('en');
    TestBed.inject(AttachmentPickerService).register('document', loader);
    const fixture = TestBed.createComponent(EditorComponent);
    await fixture.whenStable();
    return fixture.componentInstance;
  }

  // The second tap finds the same type still opening and does nothing. The entry's type is
  // `document`, but the choice comes out as `documents`, the `selection` of its kind.
  it('opens once on a double tap, and hands the choice to the bar', async () => {
    const editor = await show();
    tap();
    tap();
    await page.getByRole('button', { name: 'Apply' }).click();

    expect(editor.attached).toHaveBeenCalledExactlyOnceWith({
      event: null,
      item: expect.objectContaining({ id: 'documents', type: 'documents' }) as unknown,
      objects: [{ id: 4 }],
    });
    await expect.element(picker).not.toBeInTheDocument();
  });

  // The service ignores taps for 250 ms after showing the picker. The last way starts its own 250
  // ms once the picker is visible, hence later, so its tap closes.
  it.each([
    { way: 'Escape', close: () => userEvent.keyboard('{Escape}') },
    {
      way: 'the end of the bar',
      close: async (editor: EditorComponent) => editor.hasBar.set(false),
    },
    { way: 'another tap', close: () => new Promise((done) => setTimeout(done, 250)).then(tap) },
  ])('closes without a choice by $way', async ({ close }) => {
    const editor = await show();
    tap();
    await expect.element(picker).toBeVisible();

    await close(editor);

    await expect.element(picker).not.toBeInTheDocument();
    expect(editor.attached).not.toHaveBeenCalled();
  });

  // The failure resets the open type; otherwise the second tap would count as closing.
  it('tells when its code does not come, and tries again at the next tap', async () => {
    await show(
      vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(ListComponent),
    );
    tap();
    await expect.element(page.getByText('Oops, something went wrong.')).toBeInTheDocument();

    tap();

    await expect.element(picker).toBeVisible();
  });

  it('offers no entry of a feature that is switched off', async () => {
    await show();
    TestBed.inject(AttachmentPickerService).register('poll', vi.fn(), { settingKey: 'POLLS' });
    TestBed.tick();

    expect(page.getByRole('button', { name: 'Poll' }).query()).toBeNull();
  });
});
