import { CdkDrag, CdkDragHandle, CdkDropList } from '@angular/cdk/drag-drop';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  inject,
  Injector,
  input,
  output,
  TemplateRef,
} from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NavigationCreateButtonComponent } from '../../buttons/create/navigation-create-button.component';
import { scrollAtEdges } from './scroll-at-edges';

/**
 * The items of one page as cards, with what is projected below them. While it is editable, each card
 * can be dragged, edited and removed, and a last row asks for a new one. It changes nothing itself.
 */
@Component({
  selector: 'zen-base-page-item-list',
  imports: [
    CdkDrag,
    CdkDragHandle,
    CdkDropList,
    NavigationCreateButtonComponent,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  templateUrl: './page-item-list.component.html',
  styleUrl: './page-item-list.component.scss',
})
export class PageItemListComponent<T extends { readonly id: number }> {
  private readonly _injector = inject(Injector);

  readonly items = input.required<readonly T[]>();
  /** Draws one item, which it gets as `let-item`. */
  readonly itemTemplate = input.required<TemplateRef<{ $implicit: T }>>();
  /** A card is built anew when its key changes. */
  readonly keyOf = input<(item: T) => unknown>((item) => item.id);
  /** The ids of the cards that get a border in the colour of errors. */
  readonly faultyIds = input<readonly number[]>([]);
  readonly isEditable = input(false);
  readonly addText = input<string>();
  readonly addClicked = output();
  readonly editClicked = output<T>();
  readonly removeClicked = output<T>();
  /** All items after a drop, also one on the same place. The owner shows this order at once. */
  readonly reordered = output<readonly T[]>();

  protected readonly followPointer = scrollAtEdges();

  protected move(from: number, to: number): void {
    const items = [...this.items()];
    items.splice(to, 0, ...items.splice(from, 1));
    this.reordered.emit(items);
  }

  /** Moves a card with the arrow keys. */
  protected shift(event: Event, from: number, to: number): void {
    event.preventDefault();
    if (to >= 0 && to < this.items().length) {
      const handle = event.currentTarget as HTMLElement;
      this.move(from, to);
      // The card has lost the focus when its element changed its place.
      afterNextRender(() => handle.focus(), { injector: this._injector });
    }
  }
}
