/*
 * Edits one information block and gathers everything into a single change object, which decides
 * whether there is something to save and is also what gets sent. Texts start from the item input,
 * while photos and files start from the page as it currently stands. Added media are held as File
 * objects next to the stored entries. Removals of photos and files are not recorded when they
 * happen but worked out by comparing the stored ids with those still shown.
 */
import { Component, computed, linkedSignal, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Observable } from 'rxjs';

import { AttachedEvent } from '@attachments/attachment.model';
import { AttachmentBarComponent } from '@attachments/bar/attachment-bar.component';
import { missingIds } from '@attachments/manager/attachment-changes';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { PollMediaComponent } from '../../../page/poll-media/poll-media.component';
import { PollInformation, PollInformationChange, PollPage } from '../../../poll.model';
import { ItemEditor, Problems } from '../item-editor';

/** A photo or a file: a stored one has an `id`, a new one a `file`. */
interface Entry {
  readonly id?: number;
  readonly file?: File;
}

/** Creates or edits a block of information with its video, photos and files. */
@Component({
  selector: 'zen-poll-page-create-edit-information',
  imports: [
    AttachmentBarComponent,
    FormsModule,
    PagesPanelComponent,
    PollMediaComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './poll-page-create-edit-information.component.html',
  styleUrl: '../item-editor.scss',
  hostDirectives: [SlidingPanelDirective],
})
export class PollPageCreateEditInformationComponent extends ItemEditor<PollInformation> {
  /**
   * Writable, but falls back to the stored text whenever the item input changes.
   */
  protected readonly title = linkedSignal(() => this.item()?.title ?? '');
  protected readonly content = linkedSignal(() => this.item()?.content ?? '');
  protected readonly newVideo = signal<File | null>(null);
  protected readonly isVideoRemoved = signal(false);
  /**
   * Covers the stored video alone. A newly picked one is held in newVideo until the save.
   */
  protected readonly video = computed(() => (this.isVideoRemoved() ? null : this.item()?.video));
  /** As the page has it by now: without an answer, a save may have brought photos and files. */
  private readonly _stored = computed(() => {
    // For a new block there is no item, so the id is undefined and the search falls through to the
    // item input, which is undefined as well.
    const { id } = this.item() ?? {};
    const now = this.pages()
      .page()
      ?.items.find((entry) => entry.type === 'information' && entry.id === id);
    return now?.type === 'information' ? now.item : this.item();
  });
  /**
   * Recomputed when the stored list changes, with the previous value passed along, so that edits
   * made meanwhile survive.
   */
  protected readonly imagePreviews = linkedSignal({
    source: () => this._stored()?.images,
    computation: withArrived<Entry & { readonly url: string }>,
  });
  protected readonly attachementPreviews = linkedSignal({
    source: () => this._stored()?.attachments,
    computation: withArrived<Entry & { readonly name: string }>,
  });
  protected readonly problems = signal<Problems>({});

  private readonly _info = computed((): PollInformationChange => ({
    id: this.item()?.id ?? null,
    title: this.title(),
    content: this.content(),
    new_video: this.newVideo(),
    remove_video: this.isVideoRemoved(),
    new_images: filesOf(this.imagePreviews()),
    remove_images: missingIds(this.imagePreviews(), this._stored()?.images),
    new_attachments: filesOf(this.attachementPreviews()),
    remove_attachments: missingIds(this.attachementPreviews(), this._stored()?.attachments),
  }));
  /**
   * The id is blanked because it would count as a change by itself. Flattening drops empty lists,
   * and null and false do not count, so an untouched block gives false, while remove_images of [5]
   * gives true.
   */
  protected readonly changes = computed(() => {
    const { title, content, ...media } = this._info();
    return (
      title !== (this.item()?.title ?? '') ||
      content !== (this.item()?.content ?? '') ||
      Object.values({ ...media, id: null })
        .flat()
        .some(Boolean)
    );
  });

  protected handleAttachements(attached: AttachedEvent): void {
    if (!attached.event) {
      return;
    }
    // The previews in base64 are matched to the files by position.
    attached.event.target.files.forEach((file, index) => {
      const url = attached.base64[index];
      if (attached.item.type === 'video') {
        // A video replaces the one picked before, so the last of several wins. Clearing the flag
        // keeps a removal and a new file out of the same request.
        this.newVideo.set(file);
        this.isVideoRemoved.set(false);
      } else if (attached.item.type === 'file') {
        this.attachementPreviews.update((rows) => [...rows, { file, name: file.name }]);
      } else if (url) {
        // A picture without a preview is skipped, since its tile needs a url.
        this.imagePreviews.update((tiles) => [...tiles, { file, url }]);
      }
    });
  }

  protected removeVideo(): void {
    // Drops a video that was just picked and marks the stored one for removal, both in one step.
    this.newVideo.set(null);
    this.isVideoRemoved.set(true);
  }

  protected removeImage(index: number): void {
    // Taking out a stored photo makes its id turn up in remove_images. One that was just added
    // simply vanishes from new_images.
    this.imagePreviews.update((tiles) => tiles.toSpliced(index, 1));
  }

  protected removeAttachement(index: number): void {
    this.attachementPreviews.update((rows) => rows.toSpliced(index, 1));
  }

  protected save$(pageId: number): Observable<PollPage> {
    return this.pollPageService.pageSaveInformation$(pageId, this._info());
  }

  protected markFields(problems: Problems): boolean {
    this.problems.set(problems);
    // Problems with other fields return false, and submit in the base class then reports the
    // failure as a message instead of scrolling to a mark.
    return !!(problems.title ?? problems.content);
  }
}

function filesOf(entries: readonly Entry[]): File[] {
  // Stored entries have no file and yield an empty list, which flatMap drops.
  return entries.flatMap(({ file }) => file ?? []);
}

/** What is shown, and then what the server has got since. */
function withArrived<T extends Entry>(
  stored: readonly T[] | null | undefined,
  shown?: { readonly source: readonly T[] | null | undefined; readonly value: readonly T[] },
): readonly T[] {
  // Compares with the previous stored list, not with what is shown, so a removed entry does not
  // come back. With 4 and 5 stored and 5 removed, a stored list of 4, 5 and 7 adds just 7 and
  // shows 4 and 7. On the first run there is no previous list and everything stored counts as new.
  const isNew = ({ id }: T) => !shown?.source?.some((known) => known.id === id);
  return [...(shown?.value ?? []), ...(stored ?? []).filter(isNew)];
}
