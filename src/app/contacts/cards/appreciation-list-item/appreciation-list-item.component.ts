/*
 * Draws one card in the colours of its own theme and passes on what the user wants done with it.
 * It changes no data itself: request() emits the card through one of the outputs, and the parent
 * has to act on it.
 */
import { Component, computed, inject, input, output, OutputEmitterRef } from '@angular/core';

import { ProfileService } from '@core/account/profile.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { AppreciationRecord, isPublished, pictureOf } from '../appreciation.model';
import '../appreciations.texts';

/** A card in a list. Whoever places it takes the taps on it, but for those on its marks. */
@Component({
  selector: 'zen-base-appreciation-list-item',
  imports: [DatePipe, PersonNamePipe, StateIconComponent, TranslatePipe, TruncatePipe],
  templateUrl: './appreciation-list-item.component.html',
  styleUrl: './appreciation-list-item.component.scss',
  host: {
    '[style.background-color]': 'item().color_theme.background_color',
    '[style.color]': 'item().color_theme.color',
  },
})
export class AppreciationListItemComponent {
  private readonly _profileService = inject(ProfileService);

  readonly item = input.required<AppreciationRecord>();
  /** The user's own card: it names its receivers, and can be changed while it is scheduled. */
  readonly selfCreated = input(false);
  readonly requestReceiverDetail = output<AppreciationRecord>();
  readonly requestEdit = output<AppreciationRecord>();
  readonly requestDelete = output<AppreciationRecord>();

  protected readonly picture = computed(() => pictureOf(this.item()));
  /**
   * A card whose owner_info is null or absent is taken for the user's own, so the account stands
   * in as sender.
   */
  protected readonly sender = computed(
    () => this.item().owner_info ?? this._profileService.account,
  );
  /**
   * The clock is no signal, so this result is kept until item changes.
   */
  protected readonly isScheduled = computed(() => !isPublished(this.item()));

  /**
   * Stops the event first, since the parent listens for taps on the whole card and would otherwise
   * react to this one as well. The output comes in as a parameter, so one handler serves all three
   * wishes.
   */
  protected request(event: Event, wish: OutputEmitterRef<AppreciationRecord>): void {
    event.stopPropagation();
    wish.emit(this.item());
  }
}
