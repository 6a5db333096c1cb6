import { Component, computed, input, model, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { SharedAnimations } from '@shell/shared-animations';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { ListPostComponent } from '../../feed/list-post/list-post.component';
import { NewsChannel, NewsPost, PostSettings } from '../../news.model';
import { CreatePostSettingsComponent } from './create-post-settings/create-post-settings.component';

/** What the server said of the fields that it refused. */
export type PostErrors = Readonly<
  Partial<Record<'channel' | 'title' | 'content' | 'size', string>>
>;

/** The channels into which the user may post, but for the one in which a shared post stands. */
export function writableChannels(
  channels: readonly NewsChannel[] | null,
  sharedPost?: NewsPost | null,
): readonly NewsChannel[] {
  return (channels ?? []).filter(
    ({ id, user_permissions }) =>
      id !== sharedPost?.channel_info?.id && user_permissions.includes('add_post'),
  );
}

const NEEDED_RIGHTS = {
  is_important: 'create_important_messages',
  is_important_state: 'create_important_messages',
  important_from: 'create_important_messages',
  important_until: 'create_important_messages',
  push_messages: 'create_push_messages',
  email_messages: 'create_email_messages',
} as const;

/**
 * The settings as the chosen channel takes them. What its panel doesn't offer stays as it was `before`:
 * it may have been chosen for another channel, and could not be seen nor mended.
 */
export function settingsIn(
  channel: NewsChannel | undefined,
  settings: Partial<PostSettings>,
  before: Partial<PostSettings>,
): Partial<PostSettings> {
  const fields = Object.keys(NEEDED_RIGHTS) as (keyof typeof NEEDED_RIGHTS)[];
  const hidden = fields.filter((field) => !channel?.additional_permissions[NEEDED_RIGHTS[field]]);
  return { ...settings, ...Object.fromEntries(hidden.map((field) => [field, before[field]])) };
}

/** What writing and sharing a post have in common: channel, title, settings and the button. */
@Component({
  selector: 'zen-base-post-form',
  imports: [
    ButtonsComponent,
    CreatePostSettingsComponent,
    FocusLayerDirective,
    FormsModule,
    ListPostComponent,
    NavigationContentDirective,
    ProfileImageComponent,
    ProgressButtonComponent,
    SelectFieldComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './post-form.component.html',
  styleUrl: './post-form.component.scss',
})
export class PostFormComponent {
  readonly channels = input.required<readonly NewsChannel[]>();
  /** The choice of channels begins with "---". */
  readonly hasBlankChoice = input.required<boolean>();
  /** The post that is passed on. */
  readonly sharedPost = input<NewsPost | null>();
  /** The settings offer a time for publishing. */
  readonly canSchedule = input(true);
  readonly errors = input<PostErrors>({});
  readonly buttonText = input.required<string>();
  readonly publishable = input.required<boolean>();
  readonly submitting = input.required<boolean>();
  readonly title = model.required<string>();
  /** Undefined until something is chosen, null for "---". */
  readonly selectedChannel = model.required<number | null | undefined>();
  readonly postSettings = model.required<Partial<PostSettings>>();
  readonly submitted = output();

  protected readonly channel = computed(() =>
    this.channels().find(({ id }) => id === this.selectedChannel()),
  );
  protected readonly channelOptions = computed(() => [
    ...(this.hasBlankChoice() ? [{ name: '---', id: '' }] : []),
    ...this.channels().map(({ name, id }) => ({ name, id })),
  ]);
  protected readonly settingsAvailable = computed(() => {
    const channel = this.channel();
    return !!channel && (!this.sharedPost() || leavesChoices(channel));
  });
  protected readonly showSettings = signal(false);
  protected readonly fade = SharedAnimations.fadeInOut;

  protected chooseChannel(value: string | number | undefined): void {
    if (value !== undefined) {
      this.selectedChannel.set(Number(value) || null);
    }
  }

  protected setSettings(settings: PostSettings): void {
    this.postSettings.set(settings);
    this.showSettings.set(false);
  }
}

function leavesChoices(channel: NewsChannel): boolean {
  const { like_options, share_options, comment_options, additional_permissions: may } = channel;
  return (
    Math.max(like_options, share_options, comment_options) > 1 ||
    may.create_email_messages ||
    may.create_important_messages ||
    may.create_push_messages
  );
}
