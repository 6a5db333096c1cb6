/*
 * Edits a full copy of the given settings and hands it out through `save`, or drops it through
 * `back`. The input is filled up with `NO_SETTINGS` into `edit_settings`, which the handlers
 * change by way of `set`. The channel decides which switches are offered, and an unreadable date
 * holds the saving back until it is mended or cleared.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { MessageService } from '@shell/page/message.service';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import {
  ButtonsClickEvent,
  ButtonsComponent,
  ButtonsItem,
} from '@shell/widgets/buttons/buttons.component';
import { NewsChannel, PostSettings } from '../../../news.model';
import { OptionalMomentComponent, UNREADABLE } from './optional-moment.component';

/**
 * The `Record` type makes the compiler demand an entry for each setting. Spread first, these
 * values give way to the ones that were passed in. The state 0 is the "no" of `importantOptions`.
 */
const NO_SETTINGS: Readonly<Record<keyof PostSettings, 0 | null>> = {
  is_important: null,
  is_important_state: 0,
  important_from: null,
  important_until: null,
  push_messages: null,
  email_messages: null,
  like_options: null,
  comment_options: null,
  share_options: null,
  publish_from: null,
  publish_until: null,
};

/** A channel with this option leaves the choice to the author. */
const AUTHOR_CHOOSES = 2;

/** How a post behaves, as far as its channel leaves that to the author. It edits a copy. */
@Component({
  selector: 'zen-base-create-post-settings',
  imports: [
    ButtonsComponent,
    FormBooleanInputComponent,
    FormOptionsComponent,
    NavigationContentDirective,
    OptionalMomentComponent,
    TranslatePipe,
  ],
  templateUrl: './create-post-settings.component.html',
  styleUrl: './create-post-settings.component.scss',
})
export class CreatePostSettingsComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly settings = input.required<Partial<PostSettings>>();
  readonly channel = input.required<NewsChannel>();
  /** Leaves out the time of publishing. */
  readonly shared = input(false);
  readonly back = output<boolean>();
  readonly save = output<PostSettings>();

  /**
   * Writable, but computed anew when `settings` changes, which discards edits that weren't saved.
   */
  protected readonly edit_settings = linkedSignal(
    () => ({ ...NO_SETTINGS, ...this.settings() }) as PostSettings,
  );
  /**
   * Push and email depend on a right of the user, the other three on the channel's option: with
   * `like_options` at 2 the switch appears, with 1 it doesn't. Push is also hidden where the
   * channel always pushes, as there is nothing to decide.
   */
  protected readonly switches = computed(() => {
    const { additional_permissions: may, ...channel } = this.channel();
    const switches = [
      {
        field: 'push_messages',
        key: 'push',
        isShown: may.create_push_messages && !channel.is_always_push,
      },
      { field: 'email_messages', key: 'email', isShown: may.create_email_messages },
      {
        field: 'like_options',
        key: 'allow_likes',
        isShown: channel.like_options === AUTHOR_CHOOSES,
      },
      {
        field: 'comment_options',
        key: 'allow_comments',
        isShown: channel.comment_options === AUTHOR_CHOOSES,
      },
      {
        field: 'share_options',
        key: 'allow_shares',
        isShown: channel.share_options === AUTHOR_CHOOSES,
      },
    ] as const;
    // This hides only the switch. The value stays in `edit_settings` and goes out with `save`.
    return switches.filter(({ isShown }) => isShown);
  });
  /**
   * The values are those of `is_important_state`; only 2 works with the two dates. The labels are
   * translated once, during construction, so `_translatePipe` has to be declared above them.
   */
  protected readonly importantOptions = [
    { value: 0, label: this._translatePipe.transform('no') },
    { value: 1, label: this._translatePipe.transform('yes') },
    { value: 2, label: this._textOf('scheduled') },
  ];
  protected readonly buttons: readonly ButtonsItem[] = [
    {
      id: 'back',
      text: this._translatePipe.transform('back'),
      subline: this._textOf('back_subline'),
      is_dark: true,
    },
    {
      id: 'save',
      text: this._translatePipe.transform('save'),
      subline: this._textOf('save_subline'),
    },
  ];

  /**
   * Puts a new object in place of the old one. A change inside the same object would not notify
   * the signal's readers.
   */
  protected set(field: keyof PostSettings, value: boolean | number | string | null): void {
    this.edit_settings.update((settings) => ({ ...settings, [field]: value }));
  }

  /**
   * The choice arrives as a list of text: ["2"] becomes 2, and an empty list becomes 0.
   */
  protected changeImportantState([value]: readonly string[]): void {
    this.set('is_important_state', Number(value ?? 0));
    // Out of sight, a date that can't be read would refuse the saving and could not be mended.
    for (const field of ['important_from', 'important_until'] as const) {
      const settings = this.edit_settings();
      // Going from 2 to 1 with an unreadable start and a readable end clears the start and keeps
      // the end, so a good date is still there when the user returns to "scheduled".
      if (settings.is_important_state !== 2 && settings[field] === UNREADABLE) {
        this.set(field, null);
      }
    }
  }

  /**
   * An id other than "back" counts as saving. The check looks through all the settings, so an
   * unreadable time of publishing stops it as well as one of importance.
   */
  protected handleButtons({ button }: ButtonsClickEvent): void {
    if (button.id === 'back') {
      this.back.emit(true);
    } else if (Object.values(this.edit_settings()).includes(UNREADABLE)) {
      // Without its date, a post that was meant for later would go out at once.
      this._messageService.tellProblem('create_post_settings.date_missing', 'news_channel');
    } else {
      this.save.emit(this.edit_settings());
    }
  }

  private _textOf(key: string): string {
    return this._translatePipe.transform(`create_post_settings.${key}`, 'news_channel');
  }
}
