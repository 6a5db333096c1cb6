/*
 * Renders the wrapper with a content object and an author, reads back which inputs reach its two
 * report options, and lets both options emit a block. The language is set before the component is
 * created, because the labels are compared in English.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';

import { TranslateService } from '@core/i18n/translate.service';
import { startCore } from '@testing/core-testing';
import { BlockedUserRecord, ReportData } from '../report.model';
import { ReportOptionComponent } from '../report-option/report-option.component';
import { ReportOptionWrapperComponent } from './report-option-wrapper.component';

const CONTENT: ReportData = { object_id: 7, object_type: 'message', label: 'Hello' };
const AUTHOR: ReportData = { object_id: 3, object_type: 'user', label: 'Ann Muster' };
const BLOCK = { id: 1 } as BlockedUserRecord;

describe('ReportOptionWrapperComponent', () => {
  it('offers the content, then the author, whose menu alone opens upwards', async () => {
    startCore();
    TestBed.inject(TranslateService).use('en');
    const fixture = TestBed.createComponent(ReportOptionWrapperComponent);
    fixture.componentRef.setInput('reportContentData', CONTENT);
    fixture.componentRef.setInput('reportUserData', AUTHOR);
    fixture.componentRef.setInput('menuBottom', false);
    const blocked: BlockedUserRecord[] = [];
    fixture.componentInstance.userBlocked.subscribe((block) => blocked.push(block));
    await fixture.whenStable();

    const options = fixture.debugElement
      .queryAll(By.directive(ReportOptionComponent))
      .map((element) => element.componentInstance as ReportOptionComponent);
    options.forEach((option) => option.userBlocked.emit(BLOCK));

    // The wrapper's menuBottom is false, yet the content's row reads true: that option isn't given
    // the input and keeps its own default. menuLeft is false in both rows, since the wrapper
    // passes on its default of false in place of the option's true.
    expect(
      options.map((option) => [
        option.text(),
        option.data(),
        option.menuLeft(),
        option.menuBottom(),
      ]),
    ).toEqual([
      ['Report content', CONTENT, false, true],
      ['Report contact', AUTHOR, false, false],
    ]);
    // Both options emitted, but the wrapper listens to the author's alone, so one block arrives.
    expect(blocked).toEqual([BLOCK]);
  });
});
