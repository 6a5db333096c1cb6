/*
 * Collects text, photos and a video for one question without keeping any of it. The answer is
 * filled up with defaults from the item, previews is drawn from it, and each action passes a
 * partial change to change, which emits the complete answer. The view follows only when the parent
 * returns the item with that answer. Files stay in the new_ fields beside the stored media.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { objectUrls } from '@shell/inputs/files/object-urls';
import { takeFiles } from '@shell/inputs/files/take-files';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { Poll, PollItemTranslation, PollQuestion, PollQuestionAnswer } from '../../poll.model';
import { PollMediaComponent } from '../poll-media/poll-media.component';

/** An open question, which is answered with a text, photos or a video. */
@Component({
  selector: 'zen-poll-page-view-question',
  imports: [FormsModule, Nl2brPipe, PollMediaComponent, TextBoxComponent, TranslatePipe],
  templateUrl: './poll-page-view-question.component.html',
  styleUrl: './view.scss',
  hostDirectives: [SafeLinksDirective],
})
export class PollPageViewQuestionComponent {
  private readonly _messageService = inject(MessageService);

  readonly item = input.required<PollQuestion>();
  readonly poll = input<Poll | null>();
  readonly answerMode = input(false);
  readonly fillable = input(false);
  readonly translation = input<PollItemTranslation>();
  readonly changeAnswer = output<PollQuestionAnswer>();

  protected readonly answer = computed(() => {
    const given = this.item().answer;
    // The order matters: the first three are defaults that a given answer overrides, while the
    // last three come after the spread, so that a null in the answer becomes an empty text or
    // list.
    return {
      new_images: [],
      remove_images: [],
      new_video: null,
      ...given,
      content: given?.content ?? '',
      images: given?.images ?? [],
      video: given?.video ?? null,
    };
  });
  /**
   * A removed photo stays in images and is only noted in remove_images, so it has to be left out
   * here.
   */
  private readonly _keptImages = computed(() => {
    const { images, remove_images } = this.answer();
    return images.filter(({ id }) => !remove_images.includes(id));
  });
  /**
   * Stored photos come first and new ones after them; removePhoto relies on this order to
   * interpret a position.
   */
  protected readonly previews = computed(() => [
    ...this._keptImages(),
    ...this.answer().new_images.map((file) => ({ url: this._addressOf(file) })),
  ]);

  /**
   * Stands below previews, which is fine because a computed runs only when it is read, after all
   * fields are set.
   */
  private readonly _addressOf = objectUrls();

  protected change(change: Partial<PollQuestionAnswer>): void {
    this.changeAnswer.emit({ ...this.answer(), ...change });
  }

  /** The first file that is no picture ends the selection. */
  protected addPhotos(chooser: HTMLInputElement): void {
    const files = takeFiles(chooser);
    // For a png, a pdf and a jpg the end is 1, so only the png is kept, and the jpg is dropped
    // too. With pictures alone it is -1 and nothing is cut.
    const end = files.findIndex(({ type }) => !type.startsWith('image/'));
    if (end >= 0) {
      this._messageService.tellProblem('poll.dialog_error_format', 'poll');
      files.length = end;
    }
    this.change({ new_images: [...this.answer().new_images, ...files] });
  }

  protected removePhoto(index: number): void {
    const { new_images, remove_images } = this.answer();
    const kept = this._keptImages();
    // The index counts through previews. With 2 stored photos kept, index 1 is a stored one and
    // its id is noted, while index 3 finds nothing here and removes position 1 of the new files.
    const stored = kept[index];
    this.change(
      stored
        ? { remove_images: [...remove_images, stored.id] }
        : { new_images: new_images.toSpliced(index - kept.length, 1) },
    );
  }

  protected chooseVideo(chooser: HTMLInputElement): void {
    const [new_video] = takeFiles(chooser);
    // Without a file nothing is emitted, so a video chosen earlier stays. Of several files only
    // the first counts.
    if (new_video) {
      this.change({ new_video });
    }
  }
}
