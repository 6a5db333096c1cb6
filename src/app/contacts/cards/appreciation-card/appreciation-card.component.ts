import { Component, computed, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';

import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { AppreciationRecord, pictureOf } from '../appreciation.model';

/** As long as the card takes to turn edge-on. */
const TURN_TIME = 250;

/** A card, large. A tap turns it over to its message, and back. */
@Component({
  selector: 'zen-base-appreciation-fullscreen-list-item',
  imports: [PersonNamePipe],
  templateUrl: './appreciation-card.component.html',
  styleUrl: './appreciation-card.component.scss',
})
export class AppreciationCardComponent {
  readonly item = input.required<AppreciationRecord>();

  protected readonly picture = computed(() => pictureOf(this.item()));
  protected readonly isBackWanted = signal(false);
  /** Changes halfway through the turn, when the card is seen edge-on. */
  protected readonly showMessage = signal(false);

  private readonly _turns$ = new Subject<void>();

  constructor() {
    this._turns$
      .pipe(debounceTime(TURN_TIME), takeUntilDestroyed())
      .subscribe(() => this.showMessage.set(this.isBackWanted()));
  }

  protected turn(): void {
    this.isBackWanted.update((isWanted) => !isWanted);
    this._turns$.next();
  }
}
