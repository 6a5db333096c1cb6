import {
  afterNextRender,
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

/** A list of options, each with an optional list of its own. */
export interface OptionsMenu {
  readonly header?: string | null;
  readonly items?: readonly OptionsMenuItem[];
}

export interface OptionsMenuItem {
  /** Tells the page what to do. */
  readonly key: string;
  readonly label: string;
  readonly value?: unknown;
  /** Can't be chosen, but its submenu opens all the same. */
  readonly disabled?: boolean;
  readonly submenu?: OptionsMenu | null;
}

/** Shows the options of a thing. The page acts on the choice and closes the menu. */
@Component({
  selector: 'zen-base-options-menu',
  templateUrl: './options-menu.component.html',
  styleUrls: ['./menu.scss', './options-menu.component.scss'],
})
export class OptionsMenuComponent {
  private readonly _injector = inject(Injector);

  readonly menu = input<OptionsMenu | null>();
  readonly itemClicked = output<OptionsMenuItem>();

  private readonly _activeSubMenu = signal<OptionsMenu | null>(null);
  protected readonly activeMenu = computed(() => this._activeSubMenu() ?? this.menu());
  private readonly _box = viewChild<ElementRef<HTMLElement>>('box');

  protected choose(item: OptionsMenuItem): void {
    if (!item.disabled) {
      this.itemClicked.emit(item);
      this.open(null);
    }
  }

  /** Shows a submenu, or the main menu again. */
  protected open(menu: OptionsMenu | null): void {
    if (menu === this._activeSubMenu()) {
      return;
    }
    this._activeSubMenu.set(menu);
    // The tapped row is gone, and with it the focus of the keyboard.
    afterNextRender(() => this._box()?.nativeElement.querySelector('button')?.focus(), {
      injector: this._injector,
    });
  }
}
