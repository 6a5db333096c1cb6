import { Service } from '@angular/core';
import { Observable, Subject, timer } from 'rxjs';

import { safeAddress } from '../../safety/safe-address';
import { nativeBridge } from '../native-bridge';
import { PlatformReady } from '../platform-ready';
import { cleanFileName, fileNameIn, mimeTypeOf } from './file-name';

/** As long as a viewer or a new browser page takes to appear. */
const OPENING_TIME = 200;
const NOTHING_TIME = 50;
/** Not every browser has read an object URL when the click on its link returns. */
const OBJECT_URL_LIFE = 60_000;

/** Brings files onto the device and opens them there. */
@Service()
export class FileTransferService {
  /**
   * Saves the file and opens it with the phone's viewer, or hands it to the browser where that
   * can't be done. Starts at the call, and emits true at the end, whichever way it went.
   */
  download(
    url: string,
    fileName: string | null = null,
    mimeType: string | null = null,
  ): Observable<boolean> {
    const done$ = new Subject<boolean>();
    void transfer(url, cleanFileName(fileName), mimeType).then((time) =>
      timer(time).subscribe(() => done$.next(true)),
    );
    return done$;
  }
}

/** Gives the time after which the end is to be reported. */
async function transfer(url: string, givenName: string, mimeType: string | null): Promise<number> {
  const address = safeAddress(url.startsWith('data:') ? await objectUrlOf(url) : url);
  if (!address) {
    return NOTHING_TIME;
  }
  const { fileTransfer, fileOpener } = nativeBridge();
  if (!fileTransfer || !fileOpener) {
    openInBrowser(address, givenName);
    return OPENING_TIME;
  }
  const fileName = givenName || fileNameIn(address);
  if (!fileName) {
    return NOTHING_TIME;
  }
  try {
    const path = `${downloadFolder()}${fileName}`;
    await fileTransfer.download(address, path);
    await fileOpener.open(path, mimeType ?? mimeTypeOf(fileName));
  } catch {
    openInBrowser(address, givenName);
  }
  return OPENING_TIME;
}

function downloadFolder(): string {
  const { externalRootDirectory, applicationStorageDirectory } = nativeBridge().filePaths ?? {};
  const [root, folder] =
    PlatformReady.platformId === 'android'
      ? [externalRootDirectory, 'Download/']
      : [applicationStorageDirectory, 'Documents/'];
  if (!root) {
    throw new Error('the device has no folder for downloads');
  }
  return root + folder;
}

/** The browser saves a file that has a name, and what the app itself has made; it shows the rest. */
function openInBrowser(address: string, fileName: string): void {
  const isObjectUrl = address.startsWith('blob:');
  const link = document.createElement('a');
  link.hidden = true;
  link.href = address;
  link.target = '_blank';
  if (fileName || isObjectUrl) {
    link.download = fileName;
  }
  document.body.append(link);
  link.click();
  link.remove();
  if (isObjectUrl) {
    timer(OBJECT_URL_LIFE).subscribe(() => URL.revokeObjectURL(address));
  }
}

/** Browsers open no "data:" address in a new page. */
async function objectUrlOf(dataAddress: string): Promise<string | null> {
  try {
    const reply = await fetch(dataAddress);
    return URL.createObjectURL(await reply.blob());
  } catch {
    return null;
  }
}
