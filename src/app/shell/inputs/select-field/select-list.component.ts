import { ListKeyManager } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';

import { SharedAnimations } from '../../shared-animations';
import { SelectEntry } from './select-entry';

/** A button that opens a list of several choices. What the button shows is placed inside. */
@Component({
  selector: 'zen-base-select-list',
  templateUrl: './select-list.component.html',
  styleUrl: './select-list.component.scss',
  host: { '(window:click)': 'close()' },
})
export class SelectListComponent {
  readonly entries = input<readonly SelectEntry[]>([]);
  readonly values = input<readonly unknown[]>([]);
  readonly buttonId = input.required<string>();
  /** For screen readers. */
  readonly label = input.required<string>();
  readonly errorId = input<string | null>(null);
  readonly disabled = input(false);
  readonly toggled = output<SelectEntry>();

  private readonly _list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly _keyManager = new ListKeyManager(this.entries, inject(Injector))
    .withHomeAndEnd()
    .withPageUpDown()
    .withTypeAhead();
  protected readonly multiselectChoose = signal(false);
  /** The row that the keyboard stands on, or -1. */
  protected readonly activeRow = computed(() =>
    this.multiselectChoose() ? (this._keyManager.activeItemIndex ?? -1) : -1,
  );
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    afterRenderEffect(() => {
      const list = this._list()?.nativeElement;
      list?.scrollIntoView({ block: 'nearest' });
      list?.children[this.activeRow()]?.scrollIntoView({ block: 'nearest' });
    });
  }

  protected tapButton(event: MouseEvent): void {
    event.stopPropagation();
    // Enter and the space bar come as clicks too, but count no press.
    const isKey = event.detail === 0;
    const row = this.entries()[this.activeRow()];
    if (isKey && row) {
      this.toggled.emit(row);
    } else if (this.multiselectChoose()) {
      this.close();
    } else {
      this._open(isKey);
    }
  }

  protected tapRow(event: Event, row: SelectEntry): void {
    event.stopPropagation();
    this.toggled.emit(row);
  }

  protected pressKey(event: KeyboardEvent): void {
    if (this.multiselectChoose() && event.key === 'Escape') {
      // Else the panel around the field would close, too.
      event.preventDefault();
      this.close();
    } else if (this.multiselectChoose()) {
      this._keyManager.onKeydown(event);
    } else if (event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      event.preventDefault();
      this._open(true);
    }
  }

  /** Closes the list when the focus goes elsewhere on the page; another window changes nothing. */
  protected leave({ relatedTarget }: FocusEvent): void {
    if (relatedTarget) {
      this.close();
    }
  }

  protected close(): void {
    this.multiselectChoose.set(false);
  }

  private _open(withKeyboard: boolean): void {
    const firstChosen = this.entries().findIndex(({ value }) => this.values().includes(value));
    this._keyManager.updateActiveItem(withKeyboard ? Math.max(0, firstChosen) : -1);
    this.multiselectChoose.set(true);
  }
}
