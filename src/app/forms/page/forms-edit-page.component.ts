import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import { EMPTY } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormContentItem, FormFieldError, FormItemError } from '@form-fields/form-field.model';
import { PageItemListComponent } from '@shell/widgets/pages/page-item-list/page-item-list.component';
import { PageTranslation } from '@shell/widgets/pages/page-translation/page-translation';
import { PageTranslationComponent } from '@shell/widgets/pages/page-translation/page-translation.component';
import { FormItemPlace, FormPage, FormTemplate } from '../forms.model';
import { FormsService } from '../forms.service';
import { FormsEditPageContentListItemComponent } from './forms-edit-page-content-list-item.component';

const CONTROLS = ':is(input, textarea, button):not([hidden], [tabindex="-1"])';

/** The items of one page: as fields to fill in, or as previews for the template's author. */
@Component({
  selector: 'zen-forms-edit-page',
  imports: [
    FormsEditPageContentListItemComponent,
    PageItemListComponent,
    PageTranslationComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-edit-page.component.html',
  styles: ':host { display: block; }',
})
export class FormsEditPageComponent {
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _formsService = inject(FormsService);

  readonly form = input.required<FormTemplate>();
  /**
   * The host's draft, replaced at every input. The host puts the stored answers into its items
   * (`withAnswer`) before it shows the page, and reads them from there when it saves.
   */
  readonly page = model.required<FormPage>();
  readonly fillMode = input(true);
  readonly disabled = input(true);
  /** Entries of other pages do no harm, here and in `incompleteItems`. */
  readonly errors = input<readonly FormItemError[]>([]);
  readonly incompleteItems = input<readonly FormItemPlace[]>([]);
  readonly requestContentBlockCreate = output();
  readonly requestContentItemEdit = output<FormContentItem>();
  readonly requestContentItemRemove = output<FormContentItem>();
  /** The page with its items in the order in which they were dropped. */
  readonly requestUpdateOrder = output<FormPage>();

  /** For the author: the page is translated anew when an item changes, but not when it moves. */
  private readonly _texts = computed(
    () =>
      !this.fillMode() &&
      this.page()
        .items.map((item) => JSON.stringify(item))
        .sort()
        .join(),
  );
  protected readonly translation = new PageTranslation({
    pageId: () => this.page().id,
    texts: this._texts,
    activeLanguage: () => this._formsService.activeTranslation,
    setActiveLanguage: (language) => (this._formsService.activeTranslation = language),
    request$: (pageId, language, isManual) =>
      language
        ? this._formsService.formPageTranslate$(this.form().id, pageId, language, isManual)
        : EMPTY,
  });
  protected readonly translatedItems = computed(
    () => new Map(this.translation.value()?.items?.map((item) => [item.id, item])),
  );
  protected readonly errorsByItem = computed(() => {
    const byItem = new Map<number, readonly FormFieldError[]>();
    for (const { item, error } of this.errors()) {
      byItem.set(item, [...(byItem.get(item) ?? []), error]);
    }
    return byItem;
  });
  protected readonly incompleteIds = computed(() => this.incompleteItems().map(({ item }) => item));
  protected readonly faultyIds = computed(() => [
    ...this.errorsByItem().keys(),
    ...this.incompleteIds(),
  ]);

  private readonly _firstFaultyId = computed(
    () => this.page().items.find(({ id }) => this.faultyIds().includes(id))?.id,
  );

  constructor() {
    const firstError = computed(() => this.errors()[0]);
    // Again at each refusal, but not while the user types.
    afterRenderEffect(() => {
      firstError();
      this._showFaulty();
    });
  }

  /** The items with a box that looks answered and isn't: it holds half a date, or a minus alone. */
  unreadableIds(): number[] {
    return this._unreadableBoxes().map((box) =>
      Number(box.closest<HTMLElement>('[data-item]')?.dataset.item),
    );
  }

  /** False while the page isn't drawn with its faults yet; the caller then tries again. */
  focusFaulty(): boolean {
    const control = this._showFaulty()?.querySelector<HTMLElement>(CONTROLS);
    control?.focus({ preventScroll: true });
    return !!control;
  }

  /** Says if there is one. */
  focusUnreadable(): boolean {
    const [box] = this._unreadableBoxes();
    box?.focus();
    return !!box;
  }

  protected store(changed: FormContentItem): void {
    this.page.update((page) => ({
      ...page,
      items: page.items.map((item) => (item.id === changed.id ? changed : item)),
    }));
  }

  protected reorder(items: readonly FormContentItem[]): void {
    this.requestUpdateOrder.emit({ ...this.page(), items });
  }

  private _showFaulty(): Element | null {
    const item = this._element.querySelector(`[data-item="${this._firstFaultyId()}"]`);
    item?.scrollIntoView({ block: 'center' });
    return item;
  }

  private _unreadableBoxes(): HTMLInputElement[] {
    return [...this._element.querySelectorAll('input')].filter(
      ({ validity }) => validity.badInput || validity.customError,
    );
  }
}
