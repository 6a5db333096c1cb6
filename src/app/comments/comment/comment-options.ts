/*
 * Builds the options menu of one comment and carries out what is chosen in it. Which menu is open
 * is kept in `CommentService` and shared by all instances, so opening one closes the other. The
 * class calls `inject` and `toSignal` in its fields, so it has to be created in an injection
 * context.
 */
import { computed, inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { OptionsMenu, OptionsMenuItem } from '@shell/widgets/menu/options-menu.component';
import { Comment, CommentTranslation } from '../comment.model';
import { CommentService } from '../comment.service';

/** The menu of one comment. Of all the comments on a page, one at most has its menu open. */
export class CommentOptions {
  private readonly _commentService = inject(CommentService);
  private readonly _translatePipe = inject(TranslatePipe);
  private readonly _translationService = inject(DynamicTranslationService);

  private readonly _active = toSignal(this._commentService.commentActiveOptions$);
  private readonly _language = toSignal(this._translationService.translationLanguage$);
  private readonly _languages = toSignal(this._translationService.translationLanguageExtensions$, {
    requireSync: true,
  });

  /**
   * Compared by id, so the menu stays open when the comment is replaced by a newer copy of itself.
   */
  readonly isOpen = computed(() => this._active()?.id === this._comment().id);
  /** The menu of another comment is open. */
  readonly isFadedOut = computed(() => !!this._active() && !this.isOpen());
  /**
   * The list follows the state: a comment with text, no translation and no right to edit has only
   * the translate item, and the list is empty if there are no languages either.
   */
  readonly menu = computed((): OptionsMenu => ({
    header: null,
    items: [
      ...(this._translation() ? [this._item('resetTranslate', 'original_content')] : []),
      ...(this._languages().length && this._comment().content ? [this._translateItem()] : []),
      ...(this._isEditable() ? [this._item('edit'), this._item('delete')] : []),
    ],
  }));

  /**
   * Signals are passed instead of values, so the menu follows later changes. The fields above read
   * them only inside `computed`, not while the object is being built.
   */
  constructor(
    private readonly _comment: Signal<Comment>,
    private readonly _translation: Signal<CommentTranslation | null>,
    private readonly _isEditable: Signal<boolean>,
  ) {}

  toggle(): void {
    this._commentService.commentActiveOptions = this.isOpen() ? null : this._comment();
  }

  closeOther(): void {
    // A click on the comment whose own menu is open changes nothing here.
    if (this.isFadedOut()) {
      this._commentService.clearOptions();
    }
  }

  choose({ key, value }: OptionsMenuItem): void {
    const comment = this._comment();
    if (key === 'language') {
      this._translationService.translationLanguage = value as string;
      // Returns before `clearOptions`, so the menu stays open and the translation can then be
      // started in the new language.
      return;
    }
    if (key === 'resetTranslate') {
      this._commentService.clearTranslation(comment);
    } else if (key === 'translate') {
      // An empty or null language becomes undefined, because only then does the default target of
      // `requestTranslate` apply.
      this._commentService.requestTranslate(comment, this._language() || undefined);
    } else if (key === 'edit') {
      this._commentService.requestEdit(comment);
    } else {
      // Every key not named above ends in a deletion, so a new menu item needs its own branch
      // before this one.
      this._commentService.requestDelete(comment);
    }
    this._commentService.clearOptions();
  }

  private _item(key: string, textKey = key): OptionsMenuItem {
    return { key, label: this._translatePipe.transform(textKey), value: key };
  }

  private _translateItem(): OptionsMenuItem {
    const active = this._language();
    const word = this._translatePipe.transform('translate_content_short');
    // With 'en' chosen the label ends in '(EN)', and the item is disabled while the 'en'
    // translation is shown.
    return {
      key: 'translate',
      label: active ? `${word} (${active.toUpperCase()})` : word,
      value: 'showSubMenu',
      disabled: !!active && this._translation()?.language === active,
      submenu: {
        header: this._translatePipe.transform('back'),
        items: this._languages().map(({ language, title }) => ({
          key: 'language',
          label: title,
          value: language,
        })),
      },
    };
  }
}
