import {
  CdkDrag,
  CdkDragDrop,
  CdkDragHandle,
  CdkDropList,
  moveItemInArray,
  transferArrayItem,
} from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  output,
  signal,
} from '@angular/core';

function textOf(item: unknown): string {
  return typeof item === 'string' ? item : JSON.stringify(item);
}

/**
 * A list whose rows the user drags into another order, or into another list of the same
 * `cdkDropListGroup`. Both lists change in place, so that the page, which hears only of the one
 * that took the row, finds the other one changed too.
 */
@Component({
  selector: 'zen-base-drag-and-drop-list',
  imports: [CdkDrag, CdkDragHandle, CdkDropList],
  templateUrl: './drag-and-drop-list.component.html',
  styleUrl: './drag-and-drop-list.component.scss',
})
export class DragAndDropListComponent<T> {
  private readonly _injector = inject(Injector);

  readonly data = input<T[]>([]);
  readonly labelFactory = input<(item: T) => string>(textOf);
  readonly dataChange = output<T[]>();

  private readonly _moves = signal(0);
  protected readonly rows = computed(() => {
    this._moves();
    return this.data().map((item) => ({ item, text: this.labelFactory()(item) }));
  });

  protected drop(event: CdkDragDrop<DragAndDropListComponent<T>>): void {
    const { previousIndex, currentIndex } = event;
    const source = event.previousContainer.data;
    if (source === this) {
      moveItemInArray(this.data(), previousIndex, currentIndex);
    } else {
      transferArrayItem(source.data(), this.data(), previousIndex, currentIndex);
      source._redraw();
    }
    this._redraw();
    this.dataChange.emit(this.data());
  }

  /** Moves a row with the arrow keys. */
  protected shift(event: Event, from: number, to: number): void {
    event.preventDefault();
    if (to < 0 || to >= this.data().length) {
      return;
    }
    const handle = event.currentTarget as HTMLElement;
    moveItemInArray(this.data(), from, to);
    this._redraw();
    this.dataChange.emit(this.data());
    // The row has lost the focus when its element changed its place.
    afterNextRender(() => handle.focus(), { injector: this._injector });
  }

  private _redraw(): void {
    this._moves.update((moves) => moves + 1);
  }
}
