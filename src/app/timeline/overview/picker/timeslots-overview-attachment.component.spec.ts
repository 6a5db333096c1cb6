/*
 * Checks that the picker is registered only when its switch is on, and that it passes on the
 * marked timeslots in the right order. The server and the attachment host are replaced, so the
 * real services in between run against fixed records and recorded calls.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of } from 'rxjs';

import { AttachmentPickerService } from '@attachments/picker/attachment-picker.service';
import { ApiService } from '@core/server/api.service';
import { useServer } from '@testing/core-testing';
import { timeslotRecord } from '@testing/timeline-records';
import { TimelineFeatureSettings } from '../../timeline.constants';
import { TimelineService } from '../../timelines/timeline.service';
import { TimeslotsOverviewAttachmentComponent } from './timeslots-overview-attachment.component';

describe('the timeslot picker', () => {
  const host = { register: vi.fn(), select: vi.fn() };

  beforeEach(() => {
    const page = [1, 2, 3].map((id) => timeslotRecord(id));
    // Requests other than the one for timeslots stay open: they neither deliver nor fail.
    const get$ = (path: string) => (path.endsWith('timeslots') ? of(page) : NEVER);
    localStorage.clear();
    host.register.mockClear();
    useServer({ get$ } as Partial<ApiService>);
    TestBed.overrideProvider(AttachmentPickerService, { useValue: host });
  });

  // The switch lives outside the TestBed and would otherwise stay on for the tests that follow.
  afterEach(() => (TimelineFeatureSettings.attachmentEnabled = false));

  it.each([false, true])('is offered as its switch says: %s', (isOn) => {
    TimelineFeatureSettings.attachmentEnabled = isOn;

    TestBed.inject(TimelineService).init(async () => TimeslotsOverviewAttachmentComponent);

    // Off expects 0 calls, on expects 1.
    expect(host.register).toHaveBeenCalledTimes(Number(isOn));
  });

  it('hands over what is marked, in the order of marking', async () => {
    const fixture = TestBed.createComponent(TimeslotsOverviewAttachmentComponent);
    const element = fixture.nativeElement as HTMLElement;
    const rows = () => element.querySelectorAll<HTMLElement>('.timeslot');
    await expect.poll(() => rows().length).toBe(3);

    // The rows hold the ids 1, 2 and 3. The clicks mark 3, 2 and 1, and the last one takes 2 off
    // again, which leaves 3 and 1.
    [2, 1, 0, 1].forEach((index) => rows()[index]?.click());
    await fixture.whenStable();
    element.querySelector<HTMLElement>('.apply')?.click();

    // The outer array is the argument list of the call, the inner one its single argument.
    expect(host.select.mock.lastCall).toMatchObject([[{ id: 3 }, { id: 1 }]]);
  });
});
