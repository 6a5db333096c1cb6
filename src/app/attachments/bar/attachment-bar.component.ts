import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SettingsService } from '@core/settings/settings.service';
import { FileDropDirective } from '@shell/inputs/files/file-drop.directive';
import { uniqueId } from '@shell/inputs/unique-id';
import { MessageService } from '@shell/page/message.service';
import { pauseButtons } from '@shell/page/slots/page-frame';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { AttachedEvent, AttachmentBarItem } from '../attachment.model';
import { AttachmentItemService } from '../attachment-item.service';
import '../attachments.texts';
import { isPickerType, PICKER_KINDS } from '../picker/picker-kinds';
import { deviceItems } from './device-items';
import { photoPreview } from './photo-preview';

/** What the file chooser offers, for the types that have one. */
const ACCEPTED: Partial<Record<AttachmentBarItem['type'], string>> = {
  image: 'image/gif,image/jpeg,image/png,image/webp',
  video: 'video/mp4,video/x-m4v,video/*',
  file: '',
};
const CLEAR_TIME = 250;

/**
 * The row of things that can be attached: photos, files, a video, and the features' entries. It keeps
 * nothing; the host takes all from `attached`:
 *
 * ```html
 * <zen-base-attachment-bar [small]="true" [excludeIds]="['poll']" (attached)="attach($event)" />
 * ```
 *
 * Photos arrive once their previews are made, and a picker closes with the bar. So a host that folds
 * the bar away does that on `attached`, not on the tap.
 */
@Component({
  selector: 'zen-base-attachment-bar',
  imports: [SpinnerComponent],
  templateUrl: './attachment-bar.component.html',
  styleUrl: './attachment-bar.component.scss',
  host: { '[class.active]': 'dropEnabled() && dragZoneOver()' },
  hostDirectives: [FileDropDirective],
})
export class AttachmentBarComponent {
  private readonly _attachmentItemService = inject(AttachmentItemService);
  private readonly _fileDrop = inject(FileDropDirective);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _messageService = inject(MessageService);
  private readonly _settingsService = inject(SettingsService);
  private readonly _translatePipe = inject(TranslatePipe);

  /** In the place of all entries, the features' too. */
  readonly items = input<readonly AttachmentBarItem[] | null>(null);
  /** Ids are "photo", "file", "video", "document", "poll", "form" and "timeslot". */
  readonly excludeIds = input<readonly string[] | null>(null);
  readonly includeIds = input<readonly string[] | null>(null);
  readonly alignment = input<'left' | 'center' | 'right'>('center');
  readonly small = input(false);
  /** When false, the host emits `barDestroyed$` of `AttachmentItemService` at its own end. */
  readonly emitDestroyment = input(true);
  readonly dropEnabled = input(false);
  readonly attached = output<AttachedEvent>();

  private readonly _deviceItems = computed(() => deviceItems(this._translatePipe));
  private readonly _registeredItems = toSignal(this._attachmentItemService.additionalItems$, {
    requireSync: true,
  });
  private readonly _hasVideo =
    this._settingsService.getContentByKey('OPTION_VIDEO_ENABLED', '1') === '1';
  protected readonly shownItems = computed(() =>
    (this.items() ?? [...Object.values(this._deviceItems()), ...this._registeredItems()]).filter(
      (item) => this._isShown(item),
    ),
  );
  protected readonly dragZoneOver = this._fileDrop.isOver;
  /** The choices of photos whose previews are still being made. */
  protected readonly waitingChoices = signal(0);
  /** Photos were chosen and have not arrived yet. */
  readonly isPreviewing = computed(() => this.waitingChoices() > 0);
  protected readonly barId = uniqueId('_bar');
  protected readonly ACCEPTED = ACCEPTED;

  private _previews = Promise.resolve();

  constructor() {
    const { itemObjectsSelected$, barDestroyed$ } = this._attachmentItemService;
    itemObjectsSelected$
      .pipe(takeUntilDestroyed())
      .subscribe((selection) => this.attached.emit(selection));
    this._fileDrop.dropped.subscribe(
      (files) => this.dropEnabled() && this._emitFiles(this._deviceItems().file, files),
    );
    // A save in the meantime would leave the photos out.
    pauseButtons(this.isPreviewing);
    this._destroyRef.onDestroy(() => this.emitDestroyment() && barDestroyed$.next(true));
  }

  protected getTitle({ id, title }: AttachmentBarItem): string {
    return (isPickerType(id) && this._translatePipe.find(...PICKER_KINDS[id].title)) || title;
  }

  protected itemClicked(item: AttachmentBarItem, entry: HTMLElement): void {
    entry.querySelector('input')?.click();
    this._attachmentItemService.itemClicked$.next(item);
  }

  protected fileChange(chooser: HTMLInputElement, item: AttachmentBarItem): void {
    const files = [...(chooser.files ?? [])];
    // Else choosing the same file again would be no change.
    timer(CLEAR_TIME).subscribe(() => (chooser.value = ''));
    if (item.type !== 'image') {
      this._emitFiles(item, files);
      return;
    }
    this.waitingChoices.update((count) => count + 1);
    this._previews = this._previews
      .then(() => this._emitPhotos(item, files))
      .finally(() => this.waitingChoices.update((count) => count - 1));
  }

  private _isShown({ id, type }: AttachmentBarItem): boolean {
    const includeIds = this.includeIds();
    return (
      (type !== 'video' || this._hasVideo) &&
      !this.excludeIds()?.includes(id) &&
      (!includeIds?.length || includeIds.includes(id))
    );
  }

  private async _emitPhotos(item: AttachmentBarItem, files: readonly File[]): Promise<void> {
    const previews = new Map<File, string>();
    // One after the other, so that only one is ever there at its full size.
    for (const file of files) {
      const preview = await photoPreview(file);
      if (this._destroyRef.destroyed) {
        return;
      }
      if (preview) {
        previews.set(file, preview);
      }
    }
    this._emitFiles(item, [...previews.keys()], [...previews.values()]);
    const unread = files.filter((file) => !previews.has(file)).map(({ name }) => name);
    if (unread.length) {
      this._messageService.tellProblem('photo_unreadable', 'attachments', [unread.join(', ')]);
    }
  }

  private _emitFiles(item: AttachmentBarItem, files: File[], base64: string[] = []): void {
    if (files.length) {
      this.attached.emit({ event: { target: { files } }, item, base64 });
    }
  }
}
