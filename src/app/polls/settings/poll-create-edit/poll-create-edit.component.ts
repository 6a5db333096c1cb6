/*
 * Holds one poll's settings in a signal, fills it from the server when the route has an id, and
 * sends it back as a create or an update. Edits replace the settings object through `change` or
 * `pick`, and the computed values derive names, recipients and readiness from it. Requests share
 * one `sending`. Leaving after a success or a cancel goes through `_leave`, which forgets the
 * input before navigating.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { EMPTY, Observable, switchMap, tap } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { ContactChooserComponent } from '@contacts/contact-chooser/contact-chooser.component';
import { ContactListHorizontalComponent } from '@contacts/contact-list-horizontal/contact-list-horizontal.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ChannelMultiselectComponent } from '@news/channels/channel-multiselect/channel-multiselect.component';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import { followBackLink } from '@shell/page/slots/back-link';
import { CustomDialogContentDirective } from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import {
  hideNavigation,
  holdPage,
  pauseButtons,
  showBackdrop,
  showTitle,
} from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { NavigationCreateButtonComponent } from '@shell/widgets/buttons/create/navigation-create-button.component';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { LoadingItemComponent } from '@shell/widgets/status/loading-item/loading-item.component';
import { wayBack } from '../../frame/way-back';
import { PollSettings } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { NEW_POLL, settingsOf } from '../poll-settings';

/**
 * Compared with the plain `length` of the title: "ab" keeps `publishReady` false, "abc" meets it.
 */
const SHORTEST_TITLE = 3;

/** Creates a poll, or changes who gets one and what they may do with it. */
@Component({
  selector: 'zen-poll-create-edit',
  imports: [
    ChannelMultiselectComponent,
    ContactChooserComponent,
    ContactListHorizontalComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    FormBooleanInputComponent,
    FormsModule,
    LoadingItemComponent,
    LoadStateComponent,
    NavigationContentDirective,
    NavigationCreateButtonComponent,
    ProgressButtonComponent,
    SelectFieldComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-create-edit.component.html',
  styleUrl: './poll-create-edit.component.scss',
})
export class PollCreateEditComponent {
  private readonly _goBack = wayBack();
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  protected readonly loading = new Loading();
  /**
   * Set from the route id rather than from `settings`, so the title is right even before the poll
   * has loaded.
   */
  private readonly _isEditing = signal(false);
  protected readonly settings = signal(NEW_POLL);
  protected readonly state = signal<'form' | 'channelsSelect' | 'userAdd'>('form');
  /**
   * The id has to be checked as well: a new poll starts with `is_editable: false` and would
   * otherwise be locked from the start. Only a stored poll that isn't editable is locked.
   */
  protected readonly isLocked = computed(
    () => !!this.settings().id && !this.settings().is_editable,
  );

  /**
   * Undefined until the service delivers its first list, hence the `?.` and the fallbacks in the
   * values computed from it.
   */
  protected readonly allChannels = toSignal(inject(NewsChannelService).channels$);
  /**
   * Only channels in which the user may add posts are offered. A channel without
   * `user_permissions` is left out too.
   */
  protected readonly channels = computed(
    () =>
      this.allChannels()?.filter((channel) => channel.user_permissions?.includes('add_post')) ?? [],
  );
  protected readonly channelOptions = computed(() => [{ id: '', name: '---' }, ...this.channels()]);
  /**
   * Looks in all channels and not just in the offered ones, so a channel that the user may not
   * post to still shows its name. An unknown id becomes an empty array, which `flatMap` drops: for
   * ids 4 and 9 with only 4 known, the text is the name of 4, with no stray comma.
   */
  protected readonly additionalNames = computed(() =>
    this.settings()
      .additional_channels.flatMap(
        (id) => this.allChannels()?.find((one) => one.id === id)?.name ?? [],
      )
      .join(', '),
  );

  private readonly _contacts = toSignal(inject(ContactService).contacts$, { initialValue: [] });
  /**
   * Keeps the records from the last pick, so that people missing from `_contacts` can still be
   * shown.
   */
  private readonly _picked = signal<readonly ContactRecord[]>([]);
  /** Those whom the user doesn't know are not shown, and stay recipients. */
  protected readonly customPermissionUsers = computed(() => {
    // Later entries win in a `Map`, so a picked record replaces the one from `_contacts` with the
    // same id. The order shown is that of the ids in the settings.
    const known = new Map([...this._contacts(), ...this._picked()].map((one) => [one.id, one]));
    return this.settings().custom_permission_users.flatMap((id) => known.get(id) ?? []);
  });

  protected readonly publishReady = computed(() => {
    const { custom_permission_users, is_custom_permission_users, permission_channel, title } =
      this.settings();
    // Only the chosen kind of recipient counts. With `is_custom_permission_users` set and no users
    // listed, the poll isn't ready, even if a channel is still stored in `permission_channel`.
    const hasRecipients = is_custom_permission_users
      ? custom_permission_users.length > 0
      : !!permission_channel;
    return hasRecipients && title.length >= SHORTEST_TITLE;
  });
  protected readonly sending = new Sending();
  /** Picking people or channels fires no `input` event, so it is noted here. */
  private _hasPicked = false;
  /**
   * Takes a function, so that `_hasPicked` is read when the question comes up and not when the
   * field is set up.
   */
  private readonly _input = askAfterInput(() => this._hasPicked);
  private readonly _question = new Question();

  /**
   * Sets up the page around the form, then follows the route. The title is given as a function
   * because `_isEditing` gets its value only in the subscription further down.
   */
  constructor() {
    showTitle(() => ({
      text: this._translatePipe.transform(
        this._isEditing() ? 'page_create_edit_mc.settings' : 'poll_create_edit.create_poll',
        'poll',
      ),
      backText: this._translatePipe.transform('cancel'),
      backShowArrow: false,
    }));
    hideNavigation();
    // While a question is open, "Save" can't be tapped: `sending` takes one request at a time, and
    // would drop the one that the user confirms.
    pauseButtons(this._question.isOpen);
    holdPage(this.sending.isBusy);
    // The backdrop belongs to the channel selection alone, and its second function returns to the
    // form without changing the settings.
    showBackdrop(
      () => this.state() === 'channelsSelect',
      () => this.state.set('form'),
    );
    followBackLink(() => this._stepBack());
    // Runs for each id that the route delivers. Without an id, `EMPTY` completes with no value, so
    // `tap` never runs and the settings stay at `NEW_POLL`.
    idOfRoute$().subscribe((id) => {
      this._isEditing.set(!!id);
      const poll$ = id ? this._pollService.poll$(id) : EMPTY;
      this.loading.load(poll$.pipe(tap((poll) => this.settings.set(settingsOf(poll)))));
    });
  }

  /**
   * Merges at the top level only: an array in `change` replaces the old one as a whole. It also
   * returns to the form, so a choice made in one of the other states closes that state.
   */
  protected change(change: Partial<PollSettings>): void {
    this.settings.update((settings) => ({ ...settings, ...change }));
    this.state.set('form');
  }

  /**
   * For choices that aren't typed. Calling `change` directly would leave `_hasPicked` false, and
   * the choice would not count as unsaved input.
   */
  protected pick(change: Partial<PollSettings>): void {
    this._hasPicked = true;
    this.change(change);
  }

  /**
   * The ids of `contacts` replace the stored list and are not appended to it, so the caller has to
   * pass the complete selection.
   */
  protected addCustomPermissionUsers(contacts: readonly ContactRecord[]): void {
    this._picked.set(contacts);
    this.pick({ custom_permission_users: contacts.map(({ id }) => id) });
  }

  /**
   * Filters the ids and not the displayed records, so recipients whom the user doesn't know are
   * kept. Removing 5 from 3, 5 and 8 leaves 3 and 8, even if 8 isn't shown.
   */
  protected removeUser(contact: ContactRecord): void {
    const ids = this.settings().custom_permission_users;
    this.pick({ custom_permission_users: ids.filter((id) => id !== contact.id) });
  }

  protected submit(): void {
    const settings = this.settings();
    if (settings.id) {
      this._sendAndLeave(this._pollService.pollUpdate$(settings), 'message_settings_saved');
    } else {
      // A new poll leads on to its pages instead of back, using the id from the reply.
      // `replaceUrl` takes the create form out of the history, so going back doesn't open it
      // again.
      this.sending.send(this._pollService.pollCreate$(settings), {
        done: ({ id }) =>
          this._leave(() => this._router.navigate(['/polls/edit_pages', id], { replaceUrl: true })),
      });
    }
  }

  protected removeParticipans(id: number): void {
    // Deleting the participants leaves the page, so the user is asked about unsaved input first.
    this._input
      .mayClose$()
      .pipe(
        switchMap(() =>
          this._question.confirm$('poll_create_edit.dialog_confirm_delete_participants', 'poll'),
        ),
      )
      .subscribe(() =>
        this._sendAndLeave(
          this._pollService.pollClearParticipants$(id),
          'message_participants_deleted',
        ),
      );
  }

  /**
   * Goes to the poll list instead of the usual way back. `replaceUrl` drops the settings page of
   * the deleted poll from the history.
   */
  protected deletePoll(id: number): void {
    const leave = () => this._router.navigateByUrl('/polls', { replaceUrl: true });
    this._question
      .confirm$('poll_create_edit.dialog_confirm_delete_poll', 'poll')
      .subscribe(() =>
        this._sendAndLeave(this._pollService.pollDelete$(id), 'message_poll_deleted', leave),
      );
  }

  /**
   * The user cancels, so the input is dropped without a question. But while it is being sent, they
   * are asked first, because it isn't saved yet.
   */
  private _stepBack(): void {
    if (this.state() !== 'form') {
      this.state.set('form');
    } else {
      // While sending, `_goBack` is called without `_leave`, so the input isn't forgotten and the
      // question about it can still come up.
      void (this.sending.isBusy() ? this._goBack() : this._leave());
    }
  }

  /**
   * `forget` has to come before `leave`, otherwise the navigation would meet input that still
   * counts as unsaved.
   */
  private _leave(leave = this._goBack): Promise<unknown> {
    this._input.forget();
    return leave();
  }

  private _sendAndLeave(
    request$: Observable<unknown>,
    message: string,
    leave = this._goBack,
  ): void {
    this.sending.send(request$, {
      done: async () => {
        // Waits for the navigation to end, so that the message is told after the page has changed.
        // The key is completed here: `message_poll_deleted` becomes
        // `poll_create_edit.message_poll_deleted`.
        await this._leave(leave);
        this._messageService.tell(`poll_create_edit.${message}`, 'poll');
      },
    });
  }
}
