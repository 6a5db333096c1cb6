/*
 * Fetches the calendar link of a timeline, lets the user create or delete it, and copies it to the
 * clipboard. The stored link is loaded once the input is known, with null for none. After that
 * `subscription` is what changes: a successful request writes its result there directly, so
 * nothing has to be loaded again.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, input, linkedSignal, OnInit, output } from '@angular/core';
import { catchError, of, throwError } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { showTitle } from '@shell/page/slots/page-frame';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PSEUDO_TIMELINE_ID } from '../../timeline.constants';
import { SubscriptionRecord, TimelineRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { TimelineNamesPipe } from '../../timelines/timeline-names.pipe';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** Makes, copies and ends the link with which a calendar program follows a timeline. */
@Component({
  selector: 'zen-timeline-timeline-subscription',
  imports: [
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    LoadStateComponent,
    StateIconComponent,
    TimelineNamesPipe,
    TranslatePipe,
  ],
  templateUrl: './timeline-subscription.component.html',
  styleUrl: './timeline-subscription.component.scss',
})
export class TimelineSubscriptionComponent implements OnInit {
  /**
   * Taken once at creation, so loading, making and ending the link use the same value.
   */
  private readonly _category = inject(TimelineStateService).currentTarget;
  private readonly _messageService = inject(MessageService);
  private readonly _timelineService = inject(TimelineService);

  readonly timeline = input<TimelineRecord>();
  readonly requestClose = output<boolean>();

  /**
   * Without a timeline the requests go out under the pseudo id.
   */
  protected readonly timelineId = computed(() => this.timeline()?.id ?? PSEUDO_TIMELINE_ID);
  protected readonly stored = new Loading<SubscriptionRecord | null>();
  /**
   * Follows the loaded value but can also be set by hand, which a plain `computed` wouldn't allow.
   * A new value from `stored` would replace what was set.
   */
  protected readonly subscription = linkedSignal(() => this.stored.value());
  protected readonly change = new Sending();

  constructor() {
    const text = inject(TranslatePipe).transform('ical_info_header_events', 'timeline');
    showTitle(() => ({ text, backText: null }));
  }

  /**
   * Inputs aren't set yet in the constructor; loading there would ask for the pseudo id instead of
   * the given timeline.
   */
  ngOnInit(): void {
    this.stored.load(
      this._timelineService
        .timelineSubscriptionGet$(this.timelineId(), this._category)
        .pipe(
          catchError((error: HttpErrorResponse) =>
            meansNoLink(error) ? of(null) : throwError(() => error),
          ),
        ),
    );
  }

  protected subscribe(): void {
    const subject = { timeline: this.timelineId(), category: this._category };
    this.change.send(this._timelineService.timelineSubscriptionPost$(subject), {
      // Runs after success, so a failed request leaves the link shown before.
      done: (subscription) => this.subscription.set(subscription),
    });
  }

  protected unsubscribe(): void {
    this.change.send(
      this._timelineService.timelineSubscriptionDelete$(this.timelineId(), this._category),
      { done: () => this.subscription.set(null) },
    );
  }

  protected async copy(url: string): Promise<void> {
    // Catches a refused permission as well as a browser that offers no `clipboard` here, since
    // reading `writeText` of undefined throws inside the `try`.
    try {
      await navigator.clipboard.writeText(url);
      this._messageService.tell('ical_info_link_copy_info', 'timeline');
    } catch {
      this._messageService.tellProblem();
    }
  }
}

/** Every refusal means that there is no link. A lost connection or a broken server doesn't. */
function meansNoLink({ status }: HttpErrorResponse): boolean {
  // A 404 gives null and so an empty panel. Status 0, which Angular reports when no response came,
  // and a 503 fall outside the range and are thrown on to `stored`.
  return status >= 400 && status < 500;
}
