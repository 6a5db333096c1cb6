/*
 * Shows the attachment components on four sample pages and hands each page to `itLooksRight` under
 * its own name. The host components only supply fixed inputs, with edge cases beside ordinary
 * ones. They are created inside the tests, after `startCore` has run.
 */
import { Component, inject } from '@angular/core';

import { startCore } from '@testing/core-testing';
import { itLooksRight } from '@testing/gallery';
import { sampleVoice } from '@testing/sample-files';
import { samplePicture } from '@testing/sample-pictures';
import { createAttachmentGroup } from './attachment.model';
import { AudioPlayerComponent } from './audio/playback/audio-player/audio-player.component';
import { AudioRecorderComponent } from './audio/recording/audio-recorder-panel/audio-recorder.component';
import { AttachmentListComponent } from './display/attachment-list/attachment-list.component';
import { AttachmentsManagerComponent } from './manager/attachments-manager/attachments-manager.component';
import { EditImageComponent } from './media/edit-image/edit-image.component';
import { AttachmentPickerComponent } from './picker/attachment-picker/attachment-picker.component';
import { AttachmentPickerService } from './picker/attachment-picker.service';

/**
 * The single column of `100%` keeps to the width of the page; an `auto` column could grow with a
 * long name.
 */
const PAGE =
  ':host { display: grid; max-width: 750px; padding: 16px; margin: auto; gap: 16px; grid-template-columns: 100%; }';

@Component({
  imports: [AttachmentsManagerComponent],
  template: `
    <zen-base-attachments-manager
      [attachedImages]="IMAGES"
      [attachedVideos]="VIDEOS"
      [attachedFiles]="FILES"
      [attachedDocuments]="DOCUMENTS"
    />
  `,
  styles: PAGE,
})
class ManagerGalleryComponent {
  protected readonly IMAGES = createAttachmentGroup('image', [
    { url: samplePicture(20) },
    { url: samplePicture(120, 600, 900) },
    { url: samplePicture(220) },
  ]);
  protected readonly VIDEOS = createAttachmentGroup('video', [
    { file: { url: '/demo/news/story/videos/lager.mp4' } },
  ]);
  /**
   * A `KeptFile` may come with a name alone, without size or address.
   */
  protected readonly FILES = createAttachmentGroup('file', [
    { file: { name: 'Protokoll der Sitzung vom dritten März.pdf' } },
  ]);
  /**
   * The second entry has lost its record. It has no `has_permission` either, so nothing puts that
   * down to a missing permission.
   */
  protected readonly DOCUMENTS = createAttachmentGroup('document', [
    { type: 'folder', item: { id: 1 }, name: 'Vorlagen' },
    { type: 'file', item: null },
  ]);

  constructor() {
    // Angular creates the children after this constructor, so the manager finds both pickers
    // registered. The mocks open nothing.
    inject(AttachmentPickerService).register('document', vi.fn());
    inject(AttachmentPickerService).register('poll', vi.fn());
  }
}

/**
 * The second player gets an address without audio, to show a track that can't be played.
 */
@Component({
  imports: [AttachmentListComponent, AudioPlayerComponent, AudioRecorderComponent],
  template: `
    <zen-base-attachment-list title="Attachments" [attachments]="LINKS" />
    <zen-base-audio-player [url]="VOICE" />
    <zen-base-audio-player url="data:audio/wav,broken" />
    <zen-base-audio-recorder />
  `,
  styles: PAGE,
})
class DisplayGalleryComponent {
  /**
   * Made once in a field: a call in the template would give a new address at each check, and the
   * player would build a new track for it.
   */
  protected readonly VOICE = URL.createObjectURL(sampleVoice(8));
  /**
   * One link has a `name`, one a `title`, and the forbidden one has no `item` at all.
   */
  protected readonly LINKS = [
    {
      type: 'fileattachment',
      has_perm: true,
      item: { id: 1, name: 'Plan', path: '/plan', size_bytes: 9000, extension: 'pdf' },
    },
    { type: 'formattachment', has_perm: true, item: { id: 1, title: 'Ferienantrag' } },
    { type: 'folder', has_perm: false, item: null },
  ];
}

@Component({
  imports: [EditImageComponent],
  template: '<zen-base-edit-image [url]="PICTURE" [fixedAspectRatioOnly]="false" />',
  styles: ':host { display: block; height: 100vh; background: #000; color: #fff; }',
})
class CropGalleryComponent {
  protected readonly PICTURE = samplePicture(200);
}

@Component({
  imports: [AttachmentPickerComponent],
  template: `
    <zen-base-attachment-picker heading="Forms" summary="3 Forms" [canApply]="true"
      >Rows</zen-base-attachment-picker
    >
  `,
  styles: ':host { display: block; height: 100vh; }',
})
class PickerGalleryComponent {}

// `void` drops the result, which Vitest would otherwise await, or call as a cleanup if it were a
// function.
beforeEach(() => void startCore());

describe('the attachments of an editor', () =>
  itLooksRight('attachments-manager', ManagerGalleryComponent));
describe('links and voices', () => itLooksRight('attachments-display', DisplayGalleryComponent));
describe('the crop', () => itLooksRight('attachments-crop', CropGalleryComponent));
describe('a picker', () => itLooksRight('attachments-picker', PickerGalleryComponent));
