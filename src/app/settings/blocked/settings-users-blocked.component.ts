/*
 * Lists the people whom the user has blocked, each with the moment of the block and a button that
 * lifts it. The list follows the report service's stream, and lifting a block only sends a request
 * and tells the user about its success. A row therefore goes away once that stream delivers a list
 * without it, not through any code here.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { tap } from 'rxjs';

import { BlockedUserRecord } from '@contacts/reports/report.model';
import { ReportService } from '@contacts/reports/report.service';
import '@contacts/reports/report.texts';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { MessageService } from '@shell/page/message.service';
import { Sendings } from '@shell/page/sendings';
import { showTitle } from '@shell/page/slots/page-frame';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';

/** Whom the user has blocked; one tap lifts a block. */
@Component({
  selector: 'zen-base-settings-users-blocked',
  imports: [ContactListItemComponent, TranslatePipe],
  template: `
    @for (block of usersBlocked(); track block.id) {
      <zen-base-contact-list-item [contact]="block.block_user_info" [subline]="subline(block)">
        <button type="button" class="unblock" (click)="userBlockRemove(block)">
          {{ 'remove_block' | translate: 'report' }}
        </button>
      </zen-base-contact-list-item>
    }
  `,
  styles: `
    @use '../settings-page' as *;

    :host {
      @include settings-page($gap: 0);

      padding-top: 0;
    }

    .unblock {
      @include link-button;

      margin-left: auto;
      color: var(--color-error);
    }
  `,
})
export class SettingsUsersBlockedComponent {
  private readonly _datePipe = inject(DatePipe);
  private readonly _messageService = inject(MessageService);
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _reportService = inject(ReportService);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * With `requireSync`, the stream has to deliver a value on subscribing, or `toSignal` throws.
   * The template can then loop over the list without a fallback.
   */
  protected readonly usersBlocked = toSignal(this._reportService.blockedUsers$, {
    requireSync: true,
  });
  /**
   * One sending for each block id, so that blocks can be lifted independently of each other.
   */
  private readonly _sendings = new Sendings<number>();

  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform('blocked_users', 'report'),
      backLink: RoutePaths.appSettings,
    }));
  }

  /**
   * Formats the same moment twice, because the text takes date and time as two separate values.
   * Their order matters: first a date such as 05.03.2024, then a time such as 14:30.
   */
  protected subline({ created_at }: BlockedUserRecord): string {
    const moment = ['dd.MM.yyyy', 'HH:mm'].map((format) =>
      this._datePipe.transform(created_at, format),
    );
    return this._translatePipe.transform('blocked_subline', 'report', moment);
  }

  /**
   * Sends without asking first. The name is worked out before the request, so the message doesn't
   * depend on the block still being in the list afterwards. `tap` tells it only when the request
   * delivers a value.
   */
  protected userBlockRemove(block: BlockedUserRecord): void {
    const name = this._personNamePipe.transform(block.block_user_info);
    this._sendings
      .of(block.id)
      .send(
        this._reportService
          .blockUserRemoveSubmit$(block)
          .pipe(
            tap(() => this._messageService.tell('block_user_removed_confirm', 'report', [name])),
          ),
      );
  }
}
