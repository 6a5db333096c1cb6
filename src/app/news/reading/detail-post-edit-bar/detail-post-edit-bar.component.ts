import { Component, DestroyRef, inject, input, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { NewsPost } from '../../news.model';

/** As long as the post takes to slide in. */
const ENTER_DELAY = 300;

/** Tells the editors of a post how many have read it, and offers what they can do with it. */
@Component({
  selector: 'zen-base-detail-post-edit-bar',
  imports: [StateIconComponent, TranslatePipe],
  templateUrl: './detail-post-edit-bar.component.html',
  styleUrl: './detail-post-edit-bar.component.scss',
  host: { '[class.entered]': 'entered()' },
})
export class DetailPostEditBarComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);

  readonly post = input<NewsPost | null>();
  /** Never seen, but it takes the taps. */
  readonly hidden = input(false);
  readonly infoClick = output<Event>();
  readonly deleteClick = output<Event>();
  readonly cloneClick = output<Event>();
  readonly editClick = output<Event>();

  protected readonly entered = signal(false);

  ngOnInit(): void {
    if (!this.hidden()) {
      timer(ENTER_DELAY)
        .pipe(takeUntilDestroyed(this._destroyRef))
        .subscribe(() => this.entered.set(true));
    }
  }
}
