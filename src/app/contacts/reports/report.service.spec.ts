/*
 * Answers the removal of a block with a 404 and expects the outcome of a success: the caller gets
 * its value, the list is emptied and the lifting is announced once.
 */
import { TestBed } from '@angular/core/testing';

import { API, startCore } from '@testing/core-testing';
import { BlockedUserRecord } from './report.model';
import { ReportService } from './report.service';

const BLOCK: BlockedUserRecord = {
  id: 5,
  block_user_info: { id: 3, first_name: 'Bruno', last_name: 'Favre' },
  created_at: '2025-03-04T10:00:00+01:00',
};

describe('ReportService', () => {
  it('takes a block as lifted that the server has no more, as after a lost reply', () => {
    const server = startCore();
    const service = TestBed.inject(ReportService);
    const [done, lifted] = [vi.fn(), vi.fn()];
    service.userBlockRemove$.subscribe(lifted);
    // The block must be listed beforehand, because blockUserRemoveSubmit$ announces a lifting only
    // for a block it finds there.
    service.blockedUsers$.next([BLOCK]);
    service.blockUserRemoveSubmit$(BLOCK).subscribe(done);
    server
      .expectOne(`${API}/reports/user_block/5/`)
      .flush(null, { status: 404, statusText: 'gone' });

    expect(done).toHaveBeenCalledOnce();
    expect(lifted).toHaveBeenCalledExactlyOnceWith(BLOCK);
    expect(service.blockedUsers$.value).toEqual([]);
  });
});
