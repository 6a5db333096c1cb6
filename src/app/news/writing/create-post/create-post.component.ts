/*
 * Holds the state of the form in which a post is written, edited or copied, and sends it to the
 * server. The fields start from `stored`, a snapshot of the post, and are from then on the user's.
 * `submit` gathers them into one body, and a new post, a copy or an edit each take their own
 * request. Afterwards an edit or a copy is delivered through `closed`, while a new post leads back
 * to the start page. `_latest` follows the server when a save got no answer, so that another try
 * builds on what has already arrived.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { Observable, switchMap, tap, timer } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { whenUnanswered } from '@core/server/or-find';
import { HeaderService } from '@shell/frame/header/header.service';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { hideNavigation, holdPage, showTitle } from '@shell/page/slots/page-frame';
import { askBeforeLeaving } from '@shell/page/unsaved-work';
import { NewsChannelService } from '../../channels/news-channel.service';
import { CHANNEL_ALL, CHANNEL_UNPUBLISHED, NewsPost, PostSettings } from '../../news.model';
import { NewsPostService } from '../../posts/news-post.service';
import { CreatePostAttachementsComponent } from '../create-post-attachements.component';
import { postBody } from '../post-body';
import { PostDelivery } from '../post-delivery';
import {
  PostErrors,
  PostFormComponent,
  settingsIn,
  writableChannels,
} from '../post-form/post-form.component';

/**
 * Stand in for settings that a post lacks. The keys matter as well: they are the list by which
 * settings are read and compared, so a setting missing here would be neither saved nor noticed as
 * changed.
 */
const DEFAULT_SETTINGS: PostSettings = {
  is_important: false,
  is_important_state: 0,
  push_messages: false,
  email_messages: false,
  like_options: true,
  comment_options: true,
  share_options: false,
  publish_from: null,
  publish_until: null,
  important_from: null,
  important_until: null,
};
const SETTING_NAMES = Object.keys(DEFAULT_SETTINGS) as (keyof PostSettings)[];

/** By then the news page is back, and has the tab to which it is to turn. */
const TAB_DELAY = 500;

/** The form in which a post is written, edited or copied. */
@Component({
  selector: 'zen-base-create-post',
  imports: [
    CreatePostAttachementsComponent,
    FormBooleanInputComponent,
    FormsModule,
    PostFormComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './create-post.component.html',
  styleUrl: './create-post.component.scss',
})
export class CreatePostComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _newsChannelService = inject(NewsChannelService);
  private readonly _newsPostService = inject(NewsPostService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /** The post to edit; without one, the form makes a new post. */
  readonly post = input<NewsPost>();
  /** Makes a copy of the post instead. */
  readonly isDuplicating = input(false);
  /** The edit or the copy is saved, and delivered, or given up. */
  readonly closed = output<NewsPost | undefined>();

  /** The post as it was at the start: a newer record must not undo what the user has changed since. */
  protected readonly stored = computed(() => untracked(this.post));
  protected readonly sharedPost = computed(() =>
    this.stored()?.post_type === 'sharing' ? this.stored()?.share_post : null,
  );
  protected readonly shared = computed(() => this.stored()?.post_type === 'sharing');
  /**
   * A copy is worded like a new post, although it starts from a stored one.
   */
  protected readonly wording = computed(() =>
    this.stored() && !this.isDuplicating() ? 'edit' : 'create',
  );

  protected readonly tab = this._newsChannelService.currentChannel;
  /**
   * `requireSync` spares the undefined value, but throws if the channels don't emit at once on
   * subscription.
   */
  private readonly _allChannels = toSignal(this._newsChannelService.channels$, {
    requireSync: true,
  });
  protected readonly channels = computed(() =>
    writableChannels(this._allChannels(), this.sharedPost()),
  );
  /**
   * The channel of the post goes first, then the one of the open tab, if the user may write there.
   * Otherwise it stays undefined and the user has to choose.
   */
  private readonly _firstChannel = computed(
    () =>
      this.stored()?.channel ?? this.channels().find(({ id }) => id === this.tab.channel?.id)?.id,
  );

  /**
   * Can be undefined while there is nothing to preselect, and null as a value of its own.
   */
  protected readonly selectedChannel = linkedSignal<number | undefined, number | null | undefined>({
    source: this._firstChannel,
    // Takes the suggestion only as long as there is no value. If the suggestion goes from
    // undefined to 3, the form selects 3; if it changes to 5 later, 3 stays, and so does a null.
    computation: (first, previous) => (previous?.value === undefined ? first : previous.value),
  });
  /**
   * Becomes undefined when the selected channel is no longer among the writable ones, and then the
   * post can't be published either.
   */
  protected readonly channel = computed(() =>
    this.channels().find(({ id }) => id === this.selectedChannel()),
  );
  /**
   * This and the next fields could be reset by their source, but `stored` never changes, so what
   * the user types is kept.
   */
  protected readonly title = linkedSignal(() => this.stored()?.title ?? '');
  protected readonly content = linkedSignal(() => this.stored()?.content_raw ?? '');
  protected readonly isMarkdown = linkedSignal(() => !!this.stored()?.is_markdown_enabled);
  protected readonly postSettings = linkedSignal<Partial<PostSettings>>(() =>
    settingsOf(this.stored()),
  );
  protected readonly publishable = computed(() => !!this.title().trim() && !!this.channel());
  protected readonly errors = signal<PostErrors>({});
  protected readonly sending = new Sending();

  /** As the server had it when it was last asked. */
  private readonly _latest = linkedSignal(() => this.stored());
  /**
   * Undefined until the view is rendered, hence the optional calls below.
   */
  private readonly _attachments = viewChild(CreatePostAttachementsComponent);
  private readonly _delivery = new PostDelivery();
  private readonly _question = new Question();
  private _isDone = false;

  /**
   * Nothing in here may read `stored` directly: inputs are set after the constructor, and the
   * snapshot would stay undefined for good. The callbacks read it later.
   */
  constructor() {
    showTitle(() => ({
      id: this.stored() ? 'edit' : 'create',
      text: this._translatePipe.transform(`create_post.header_${this.wording()}`, 'news_channel'),
      backLink: null,
      backText: this._translatePipe.transform('cancel'),
      backShowArrow: false,
    }));
    hideNavigation();
    holdPage(this.sending.isBusy);
    // Once the form is done, no question may hold up the way out.
    askBeforeLeaving(() => !this._isDone && this._isChanged());
    // Another click on the way back drops the question that is still open, so that one answer
    // leaves the form once.
    inject(HeaderService)
      .backClickEvent$.pipe(
        switchMap(() => this._question.confirm$('create_post.dialog_cancel', 'news_channel')),
        takeUntilDestroyed(),
      )
      .subscribe(() => this._leave());
  }

  submit(): void {
    const stored = this.stored();
    const fields = {
      title: this.title(),
      content: this.content(),
      channel: this.channel()?.id ?? null,
      is_markdown_enabled: this.isMarkdown(),
      ...settingsIn(
        this.channel(),
        this.postSettings(),
        // A copy is a new post.
        settingsOf(this.isDuplicating() ? undefined : stored),
      ),
    };
    // Built against the latest record, not the snapshot: after an unanswered save, the server may
    // already have some of the files.
    const body = postBody(fields, this._attachments(), this._latest());
    const request$ = stored ? this._save$(stored, body) : this._delivery.create$(body);
    this.errors.set({});
    this.sending.send(request$, {
      done: (post) => {
        // An edit or a copy has turned to its tab in `_save$` already. A new post does so here,
        // and then leaves by the router.
        if (stored) {
          this.closed.emit(post);
        } else {
          this._turnToTab(post);
          this._leave();
        }
      },
      failed: (error) => this._showFailure(error),
    });
  }

  /**
   * Only an edit can look for what has arrived, since it knows the id under which to ask. The
   * original of a copy would tell nothing about the new post.
   */
  private _save$(stored: NewsPost, body: FormData): Observable<NewsPost> {
    const request$ = this.isDuplicating()
      ? this._delivery.copy$(stored, body)
      : this._newsPostService
          .postUpdate$(stored, body)
          .pipe(whenUnanswered(this._arrivedFiles$(stored.id)));
    return request$.pipe(
      tap((post) => {
        this._turnToTab(post, stored);
        this._messageService.tell('create_post.dialog_success_edit', 'news_channel');
      }),
    );
  }

  /** After a save without an answer: shows what has arrived beside what would be sent again. */
  private _arrivedFiles$(id: number): Observable<unknown> {
    return this._newsPostService.updatePost$(id).pipe(
      tap((post) => {
        // Has to run before `_latest` is replaced, because the files that arrived are found by
        // comparing the old record with the new one.
        this._attachments()?.showArrived(this._latest() ?? post, post);
        this._latest.set(post);
      }),
    );
  }

  private _turnToTab({ published }: NewsPost, before?: NewsPost): void {
    // Turns when the post isn't visible among the published ones, or has just become so.
    // Unpublished to published leads to all posts, any unpublished result to the unpublished ones,
    // and a published post that stays published leaves the tab alone.
    if (!published || before?.published === false) {
      // Not tied to the life of the form, which is usually gone when the timer fires.
      timer(TAB_DELAY).subscribe(() => {
        this._newsChannelService.currentChannel = published ? CHANNEL_ALL : CHANNEL_UNPUBLISHED;
      });
    }
  }

  private _showFailure(failure: HttpErrorResponse): void {
    // The body can be null or of another shape, for instance when no answer came; then there are
    // no texts for the fields.
    const errors = textsOf((failure.error as { errors?: object } | null)?.errors ?? {});
    // 413 means that the request was too large. The reason is shown under `size`, since the answer
    // need not name a field.
    const key = failure.status === 413 ? 'create_post.attachements_size_error' : null;
    this.errors.set({
      ...errors,
      ...(key && { size: this._translatePipe.transform(key, 'news_channel') }),
    });
    // The field that was refused may be out of sight.
    this._messageService.tellFailure(failure, key, 'news_channel');
  }

  /**
   * Compares with the snapshot, so a newer record alone doesn't count as the user's work. The
   * channel matters only for a stored post: choosing one for a new post is nothing to be lost.
   */
  private _isChanged(): boolean {
    const stored = this.stored();
    const settings = settingsOf(stored);
    return (
      this.title() !== (stored?.title ?? '') ||
      this.content() !== (stored?.content_raw ?? '') ||
      this.isMarkdown() !== !!stored?.is_markdown_enabled ||
      (!!stored && this.selectedChannel() !== stored.channel) ||
      SETTING_NAMES.some((name) => this.postSettings()[name] !== settings[name]) ||
      !!this._attachments()?.changed().length
    );
  }

  /**
   * Leaves the form after a new post was made, or after the user has confirmed the way back.
   */
  private _leave(): void {
    const [post, latest] = [this.post(), this._latest()];
    // Set before the navigation below, which would otherwise bring up the question about unsaved
    // work.
    this._isDone = true;
    // A record other than the snapshot was fetched after an unanswered save. It is handed on even
    // though the user gives up, because the server has it already.
    if (latest && latest !== this.stored()) {
      this._newsPostService.takeSaved(latest);
    } else if (post) {
      this._newsPostService.postUpdated.next(post);
    }
    // With a post the form lies in a panel, and its owner closes it; without one it is a page of
    // its own.
    if (post) {
      this.closed.emit(undefined);
    } else {
      // Nothing leads back to an editor that is done.
      void this._router.navigateByUrl('/', { replaceUrl: true });
    }
  }
}

/** The server may say several things of a field. */
function textsOf(errors: object): PostErrors {
  // Takes a single text as well as a list: `{ title: ['Too long.', 'Not allowed.'] }` becomes `{
  // title: 'Too long. Not allowed.' }`.
  return Object.fromEntries(
    Object.entries(errors).map(([field, texts]) => [field, [texts].flat().join(' ')]),
  );
}

/**
 * Reads only the known settings. Null and undefined give way to the default, whereas false is
 * kept: a post with `like_options: false` doesn't get its likes back.
 */
function settingsOf(post: Partial<PostSettings> = {}): Partial<PostSettings> {
  return Object.fromEntries(
    SETTING_NAMES.map((name) => [name, post[name] ?? DEFAULT_SETTINGS[name]]),
  );
}
