/*
 * Edits a question with its answer options, keeping each limit as typed text until a request is
 * built. One computed value turns the drafts into the change to send, and the check for unreadable
 * limits reads that same value, so the check and the request cannot disagree. Saving stops here if
 * a limit can't be read; otherwise the base class sends it and hands a refusal back to markFields.
 * Marks on options go by position and have to be kept in step with the list.
 */
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  linkedSignal,
  signal,
  viewChildren,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { NavigationCreateButtonComponent } from '@shell/widgets/buttons/create/navigation-create-button.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import {
  PollMultipleChoice,
  PollMultipleChoiceChange,
  PollOptionChange,
  PollPage,
} from '../../../poll.model';
import { ItemEditor, Problems } from '../item-editor';

/** Holds its limit as it was typed. */
type OptionDraft = Omit<PollOptionChange, 'limit'> & { readonly limit: string };

/**
 * Shared by all new options, which is fine because drafts are replaced by copies and not changed
 * in place.
 */
const NEW_OPTION: OptionDraft = { content: '', limit: '' };

/** Creates or edits a question with options to choose from. */
@Component({
  selector: 'zen-poll-page-create-edit-multiple-choice',
  imports: [
    FormBooleanInputComponent,
    FormsModule,
    NavigationCreateButtonComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-page-create-edit-multiple-choice.component.html',
  styleUrls: ['../item-editor.scss', './poll-page-create-edit-multiple-choice.component.scss'],
  hostDirectives: [SlidingPanelDirective],
})
export class PollPageCreateEditMultipleChoiceComponent extends ItemEditor<PollMultipleChoice> {
  protected readonly content = linkedSignal(() => this.item()?.content ?? '');
  protected readonly isMultiSelectable = linkedSignal(() => !!this.item()?.is_multi_selectable);
  protected readonly isOptional = linkedSignal(() => !!this.item()?.is_optional);
  /**
   * A missing limit becomes an empty text. A new question starts with one blank option.
   */
  protected readonly options = linkedSignal<readonly OptionDraft[]>(
    () =>
      this.item()?.options.map((option) => ({ ...option, limit: String(option.limit ?? '') })) ?? [
        NEW_OPTION,
      ],
  );
  /**
   * On when at least one stored limit is neither null nor 0.
   */
  protected readonly isLimitedAnswers = linkedSignal(
    () => !!this.item()?.options.some(({ limit }) => limit),
  );
  /**
   * Switching limits off sends null for each option but leaves the typed texts in the drafts, so
   * they are back when limits are switched on again. The id is included just for an existing
   * question.
   */
  private readonly _choice = computed((): PollMultipleChoiceChange => {
    const item = this.item();
    return {
      content: this.content(),
      is_multi_selectable: this.isMultiSelectable(),
      is_optional: this.isOptional(),
      options: this.options().map((option) => ({
        ...option,
        limit: this.isLimitedAnswers() ? readLimit(option.limit) : null,
      })),
      ...(item && { id: item.id }),
    };
  });
  /**
   * By position, like the options. With limits off every limit is null, so a bad text left in a
   * draft blocks nothing.
   */
  protected readonly unreadableLimits = computed(() =>
    this._choice().options.map(({ limit }) => Number.isNaN(limit)),
  );
  /**
   * Stays true, so unlike the other editors this one counts as changed from the start, and closing
   * it asks even when nothing was touched.
   */
  protected readonly changes = signal(true);

  protected readonly contentError = signal<string | null>(null);
  /** By position. */
  protected readonly emptyOptions = signal<readonly boolean[]>([]);
  protected readonly needsUnlimited = signal(false);
  private readonly _fields = viewChildren<ElementRef<HTMLElement>>('field');

  protected addOption(): void {
    this.options.update((options) => [...options, NEW_OPTION]);
    // The field of the new option exists only after the next render, so focusing it right away
    // would hit the one before.
    afterNextRender(() => this._fields().at(-1)?.nativeElement.focus(), {
      injector: this.injector,
    });
  }

  protected changeOption(index: number, change: Partial<OptionDraft>): void {
    this.options.update((options) => options.with(index, { ...options[index]!, ...change }));
  }

  protected removeOption(index: number): void {
    // The options after the removed one move up, and marks kept by position would then point at
    // the wrong ones.
    this.emptyOptions.set([]);
    this.options.update((options) => options.toSpliced(index, 1));
  }

  /** The server would take a limit that can't be read for none. */
  protected override submit(): void {
    if (this.unreadableLimits().includes(true)) {
      this.showFirstMark();
    } else {
      super.submit();
    }
  }

  protected save$(pageId: number): Observable<PollPage> {
    return this.pollPageService.pageSaveMultipleChoice$(pageId, this._choice());
  }

  protected markFields({ content, options, not_optional_or_unlimited }: Problems): boolean {
    // Takes a single text as well as a list of them: ["a", "b"] becomes "a b". If a problem holds
    // no text at all, the next line uses the general one.
    const messages = [content].flat().filter((message) => typeof message === 'string');
    this.contentError.set(messages.join(' ') || this.textFor(content));
    this.needsUnlimited.set(!!not_optional_or_unlimited);
    // False when the server sent no list of options, which clears all marks below. Otherwise a
    // list of one clean entry turns the marks true, false, true into false, false, true.
    const named = Array.isArray(options) && options.map((one?: Problems) => !!one?.content);
    // Positions about which the server says nothing keep their marks.
    this.emptyOptions.update((marks) => (named ? [...named, ...marks.slice(named.length)] : []));
    return !!content || this.needsUnlimited() || this.emptyOptions().includes(true);
  }
}

/** Null for an empty field, and NaN for what is no whole number. */
function readLimit(typed: string): number | null {
  const text = typed.trim();
  if (!text) {
    return null;
  }
  // Digits alone are accepted, because Number would also read "1e3" or "-3". The safe integer
  // check then turns away numbers too large to be held exactly.
  const limit = /^\d+$/.test(text) ? Number(text) : NaN;
  return Number.isSafeInteger(limit) ? limit : NaN;
}
