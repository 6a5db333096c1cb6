/*
 * Lays out up to two report options, the content's before the author's, and leaves asking and
 * sending to them. An entry is drawn only while its data is set, so null or an omitted input takes
 * it away. A block emitted by the author's option is passed on to the parent unchanged.
 */
import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { BlockedUserRecord, ReportData } from '../report.model';
import '../report.texts';
import { ReportOptionComponent } from '../report-option/report-option.component';

/** Lets the reader report a piece of content and its author, side by side. */
@Component({
  selector: 'zen-base-report-option-wrapper',
  imports: [ReportOptionComponent, TranslatePipe],
  template: `
    <ul class="options">
      @if (reportContentData(); as data) {
        <li>
          <zen-base-report-option
            [text]="'report_content' | translate: 'report'"
            [menuLeft]="menuLeft()"
            [data]="data"
          />
        </li>
      }
      @if (reportUserData(); as data) {
        <li>
          <zen-base-report-option
            [text]="'report_user' | translate: 'report'"
            [menuLeft]="menuLeft()"
            [menuBottom]="menuBottom()"
            [data]="data"
            (userBlocked)="userBlocked.emit($event)"
          />
        </li>
      }
    </ul>
  `,
  styleUrl: './report-option-wrapper.component.scss',
})
export class ReportOptionWrapperComponent {
  readonly reportContentData = input<ReportData | null>();
  readonly reportUserData = input<ReportData | null>();
  /**
   * Goes to both options and replaces their own default of true, so the menus open towards the
   * right unless the parent asks otherwise.
   */
  readonly menuLeft = input(false);
  /** Only the author's menu follows it. */
  readonly menuBottom = input(true);
  readonly userBlocked = output<BlockedUserRecord>();
}
