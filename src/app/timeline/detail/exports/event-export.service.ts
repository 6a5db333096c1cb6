/*
 * Offers two downloads that end in the same call of the file transfer service, under a name made
 * from the event's title. The calendar file is built right here; the address of the participants'
 * list comes from the timeline service.
 */
import { inject, Service } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { EventRecord, TimeslotRecord } from '../../timeline.model';
import { TimelineService } from '../../timelines/timeline.service';
import { calendarText } from './calendar-text';

/** Hands an occurrence, or the list of who comes to it, to the user as a file. */
@Service()
export class EventExportService {
  private readonly _fileTransferService = inject(FileTransferService);
  private readonly _timelineService = inject(TimelineService);

  downloadICS({ title, description, location }: EventRecord, { start, end }: TimeslotRecord): void {
    const times = { start: new Date(start), end: new Date(end) };
    const text = calendarText({ ...times, summary: title, description, location });
    // The text travels inside the URL, so it has to be encoded: a bare # in a title would cut it
    // off.
    const url = `data:text/calendar;charset=utf-8,${encodeURIComponent(text)}`;
    this._fileTransferService.download(url, fileNameOf(title, 'ics'));
  }

  /**
   * The download hangs on the returned Observable, so nothing is saved until the caller
   * subscribes.
   */
  downloadParticipations$({ title }: EventRecord, { id }: TimeslotRecord): Observable<unknown> {
    return this._timelineService
      .exportParticipation(id)
      .pipe(tap(({ url }) => this._fileTransferService.download(url, fileNameOf(title, 'csv'))));
  }
}

/**
 * A title such as "???" leaves nothing, and the file is then called event.ics or event.csv.
 */
function fileNameOf(title: string, extension: string): string {
  return `${title.replace(/[/\\:*?"<>|\p{Cc}]/gu, '').trim() || 'event'}.${extension}`;
}
