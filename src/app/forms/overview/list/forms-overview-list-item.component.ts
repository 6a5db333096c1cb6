/*
 * Displays a single row and reports the wish to open or hide it to its parent. The facts derive
 * from the row together with the channel, so one row can read differently from tab to tab. The
 * title prefers a translation and falls back on the row's own.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { DynamicTranslationInfoComponent } from '@shell/widgets/translation/dynamic-translation-info.component';
import { FormChannel } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { PersonNameComponent } from '../../process/person-name.component';
import { FormsRow, templateIdOf } from '../../records/forms-channel-data.service';
import { factsOf } from './row-facts';

/** One template or fill of a list. */
@Component({
  selector: 'zen-forms-overview-list-item',
  imports: [
    DatePipe,
    DynamicTranslationInfoComponent,
    PersonNameComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-overview-list-item.component.html',
  styleUrl: './forms-overview-list-item.component.scss',
})
export class FormsOverviewListItemComponent {
  protected readonly formsService = inject(FormsService);

  readonly row = input.required<FormsRow>();
  readonly channel = input.required<FormChannel>();
  /** A tap selects it, and it can't be hidden. */
  readonly attachmentMode = input(false);
  readonly attachmentSelected = input(false);
  readonly requestOpen = output();
  readonly requestArchiveToggle = output();

  protected readonly facts = computed(() => factsOf(this.row(), this.channel()));
  /**
   * With `requireSync` the stream has to emit on subscription, otherwise `toSignal` throws. In
   * return the signal is never `undefined`, and the search below needs no check.
   */
  private readonly _titles = toSignal(this.formsService.formTranslationTitles$, {
    requireSync: true,
  });
  /**
   * Searched by the id that `templateIdOf` gives, not by `row.id`, since a fill has an id of its
   * own. Without a match the result is `undefined`.
   */
  protected readonly translation = computed(() =>
    this._titles().find(({ id }) => id === templateIdOf(this.row())),
  );
  /**
   * Only a missing title falls back; an empty translated one would be shown as it is.
   */
  protected readonly title = computed(() => this.translation()?.title ?? this.row().title);
}
