import { Service, signal, TemplateRef } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

import { Place } from '@core/place';
import { Dialog, DialogButton, HeaderBackClickEvent, HeaderData } from './header.model';

/** A piece of a page's view that the header draws, or nothing. */
export type HeaderContent = TemplateRef<unknown> | null;

/**
 * Through it the pages speak with the header: they set its title, show messages and questions, and
 * put pieces of their own view into its places. They do so with the pieces in `shell/page`.
 */
@Service()
export class HeaderService {
  readonly headerData$ = new Place<HeaderData | null>(null);
  readonly backClickEvent$ = new Subject<HeaderBackClickEvent>();
  /** Delivers the id of the user. */
  readonly ownImageClicked$ = new Subject<number>();
  /** A layer lies over the header, so dialogs come from the top of the screen instead. */
  readonly isCovered = signal(false);

  /** A dialog to show, or null to close the one that is shown. */
  readonly dialog$ = new Subject<Dialog | null>();
  readonly dialogClicked$ = new Subject<DialogButton>();

  readonly headerLeftContent$ = new Place<HeaderContent>(null);
  readonly fullWidthHeaderLeft$ = new BehaviorSubject(false);
  readonly headerRightContent$ = new Place<HeaderContent>(null);
  readonly additionalContent$ = new Place<HeaderContent>(null);
  readonly additionalContentZBlock$ = new BehaviorSubject<boolean | null>(null);
  readonly zLowerContent$ = new Place<HeaderContent>(null);
  readonly customDialogContent$ = new Place<HeaderContent>(null);
  readonly attachmentDialogContent$ = new Place<HeaderContent>(null);

  /** The page draws the attachment picker itself. */
  ignoreAttachmentHeaderDialog = false;

  constructor() {
    // The first to listen: the dialog is closed before a page hears of the button.
    this.dialogClicked$.subscribe(({ key }) => {
      if (key === 'close') {
        this.dialog$.next(null);
      }
    });
  }

  get headerData(): HeaderData | null {
    return this.headerData$.value;
  }

  set headerData(data: HeaderData | null) {
    this.headerData$.next(data && { stayTillChange: false, ...data });
  }

  get headerLeftContentValue(): HeaderContent {
    return this.headerLeftContent$.value;
  }

  get headerRightContentValue(): HeaderContent {
    return this.headerRightContent$.value;
  }

  get additionalContentValue(): HeaderContent {
    return this.additionalContent$.value;
  }

  get customDialogContentValue(): HeaderContent {
    return this.customDialogContent$.value;
  }

  setHeaderLeftContent(content: HeaderContent): void {
    this.headerLeftContent$.next(content);
  }

  clearHeaderLeftContent(): void {
    this.headerLeftContent$.next(null);
  }

  /** Lasts until the left content is replaced or cleared. */
  setFullWidthHeaderLeft(): void {
    this.fullWidthHeaderLeft$.next(true);
  }

  setHeaderRightContent(content: HeaderContent): void {
    this.headerRightContent$.next(content);
  }

  clearHeaderRightContent(): void {
    this.headerRightContent$.next(null);
  }

  setAdditionalContent(content: HeaderContent, zBlock = false): void {
    this.additionalContentZBlock$.next(zBlock);
    this.additionalContent$.next(content);
  }

  clearAdditionalContent(): void {
    this.setAdditionalContent(null);
  }

  setZLowerContent(content: HeaderContent): void {
    this.zLowerContent$.next(content);
  }

  clearZLowerContent(): void {
    this.zLowerContent$.next(null);
  }

  setCustomDialog(content: HeaderContent): void {
    this.customDialogContent$.next(content);
  }

  clearCustomDialog(): void {
    this.customDialogContent$.next(null);
  }

  setAttachmentDialog(content: HeaderContent): void {
    this.attachmentDialogContent$.next(content);
  }

  clearAttachmentDialog(): void {
    this.attachmentDialogContent$.next(null);
  }
}
