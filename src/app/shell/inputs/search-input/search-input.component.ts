import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SharedAnimations } from '../../shared-animations';
import { LoadingItemComponent } from '../../widgets/status/loading-item/loading-item.component';

/** The search bar of a list. It searches when the user says so, not at each letter. */
@Component({
  selector: 'zen-base-search-input',
  imports: [LoadingItemComponent, TranslatePipe],
  templateUrl: './search-input.component.html',
  styleUrl: './search-input.component.scss',
})
export class SearchInputComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);

  /** The look inside a header. */
  readonly headermode = input(false);
  readonly placeholder = input('Suchen');
  readonly searching = input(false);
  /** Texts that the page puts into the field. */
  readonly setValue = input<Observable<unknown>>();
  /** Each event empties the field and forgets the last search. */
  readonly clearValue = input<Observable<unknown>>();

  readonly search = output<string>();

  /** What stands in the field, as typed. */
  protected readonly text = signal('');
  private readonly _searchText = computed(() => this.text().trim());
  private readonly _lastSearch = signal('');
  protected readonly isReset = computed(() => !this._searchText() && !!this._lastSearch());
  protected readonly hasButton = computed(() => !!this._searchText() || this.isReset());
  protected readonly fade = SharedAnimations.fadeInOut;

  ngOnInit(): void {
    this.setValue()
      ?.pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe((value) => this.text.set(typeof value === 'string' ? value.trim() : ''));
    this.clearValue()
      ?.pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => {
        this.text.set('');
        this._lastSearch.set('');
      });
  }

  protected submit(event: Event): void {
    event.preventDefault();
    this._lastSearch.set(this._searchText());
    this.search.emit(this._searchText());
  }
}
