/*
 * Opens the address in a new page and reports true at once, whatever becomes of it.
 */
import { Service } from '@angular/core';
import { Observable, of } from 'rxjs';

/** Brings files onto the device. */
@Service()
export class FileTransferService {
  download(
    url: string,
    _fileName: string | null = null,
    _mimeType: string | null = null,
  ): Observable<boolean> {
    window.open(url, '_blank', 'noopener');
    return of(true);
  }
}
