/*
 * Turns the draft's content into rows and hands out changes without applying them itself. A row
 * carries the change that removes it, worked out beforehand from the content it was built from.
 * The parent has to apply what is emitted and pass the new content back in, which builds the rows
 * anew.
 */
import { Component, computed, input, output } from '@angular/core';

import { AttachedEvent } from '@attachments/attachment.model';
import { AttachmentBarComponent } from '@attachments/bar/attachment-bar.component';
import { VideoPreviewComponent } from '@attachments/media/video-preview/video-preview.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DraftImage, MessageDraft } from '../message-draft';

interface Row {
  readonly icon: string;
  readonly name?: string;
  /** The change that takes it out. */
  readonly without: Partial<MessageDraft>;
}

/** What is attached to the next message, each to be taken out by a tap, and the bar that adds more. */
@Component({
  selector: 'zen-chat-attachment-panel',
  imports: [AttachmentBarComponent, TranslatePipe, VideoPreviewComponent],
  templateUrl: './attachment-panel.component.html',
  styleUrl: './attachment-panel.component.scss',
})
export class AttachmentPanelComponent {
  readonly content = input.required<MessageDraft>();
  readonly changed = output<Partial<MessageDraft>>();
  readonly attached = output<AttachedEvent>();

  protected readonly EXCLUDED = ['poll', 'timeslot'];

  protected readonly rows = computed((): readonly Row[] => {
    const { forms, documents, files, audio } = this.content();
    return [
      ...forms.map((form) => ({
        icon: 'form',
        name: form.title,
        without: { forms: without(forms, form) },
      })),
      ...documents.map((entry) => ({
        icon: 'documents_outline',
        name: entry.name,
        without: { documents: without(documents, entry) },
      })),
      ...files.map((file) => ({
        icon: 'file',
        name: file.name,
        without: { files: without(files, file) },
      })),
      ...(audio ? [{ icon: 'record', name: audio.file.name, without: { audio: null } }] : []),
    ];
  });

  /**
   * Images get no row above, so their change is worked out at the tap, from the content of that
   * moment.
   */
  protected removeImage(image: DraftImage): void {
    this.changed.emit({ images: without(this.content().images, image) });
  }
}

/**
 * Compares by identity, so of two files with the same name just the tapped one goes. The given
 * list stays as it is.
 */
function without<T>(items: readonly T[], item: T): T[] {
  return items.filter((other) => other !== item);
}
