/*
 * Lists the user's push exceptions and lets them add, switch and remove some, with separate
 * requests. The loaded list is copied into a signal that each confirmed change updates, while
 * unconfirmed switches lie over it until the reply. For adding, a type is picked, candidates of
 * that type are chosen with a switch value, and all of them are created in one request. A failure
 * is told to the user, and the list is loaded again if the request stayed unanswered.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, linkedSignal, output, signal } from '@angular/core';
import { defer, EMPTY, expand, last } from 'rxjs';

import { PushException } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { patchRecords } from '@core/records';
import { expectReply } from '@core/server/expect-reply';
import { isUnanswered } from '@core/server/unanswered';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import { Sendings } from '@shell/page/sendings';
import { holdPage } from '@shell/page/slots/page-frame';
import { ProgressButtonComponent } from '@shell/widgets/buttons/progress/progress-button.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { NoContentComponent } from '@shell/widgets/status/no-content/no-content.component';
import { pushCandidates$ } from './push-candidates';
import { PushExceptionRowComponent } from './push-exception-row.component';

type ExceptionType = PushException['object_info']['type'];

/** The chats and channels whose push messages differ from the user's general choice. */
@Component({
  selector: 'zen-base-settings-user-push-exceptions',
  imports: [
    LoadStateComponent,
    NoContentComponent,
    PagesPanelComponent,
    ProgressButtonComponent,
    PushExceptionRowComponent,
    TranslatePipe,
  ],
  templateUrl: './settings-user-push-exceptions.component.html',
  styleUrl: './settings-user-push-exceptions.component.scss',
})
export class SettingsUserPushExceptionsComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);

  readonly close = output<boolean>();

  protected readonly stored = new Loading(this._profileService.pushExceptions$());
  /** As the server has them. */
  private readonly _exceptions = linkedSignal(() => this.stored.value() ?? []);
  /** The switches that the server hasn't confirmed yet, by the exception's id. */
  private readonly _wishes = signal<ReadonlyMap<number, boolean>>(new Map());
  /**
   * A wish covers the stored value: stored true with a wish of false shows false. This needs ??,
   * since || would pass over a wish of false.
   */
  protected readonly shownExceptions = computed(() =>
    this._exceptions().map((exception) => ({
      ...exception,
      is_message_enabled: this._wishes().get(exception.id) ?? exception.is_message_enabled,
    })),
  );
  /**
   * pushCandidates$ calls inject, so it has to be called here, while the component is being
   * created.
   */
  protected readonly allCandidates = new Loading(pushCandidates$());
  /** What is being added; null while the exceptions are shown. */
  protected readonly adding = signal<ExceptionType | null>(null);
  /** The switch of each chosen candidate, by the id of its chat or channel. */
  protected readonly selection = linkedSignal({
    source: this.adding,
    // The source's value isn't used; its change alone empties the selection. Otherwise a chosen
    // chat 5 could turn up as channel 5 after a change of type.
    computation: (): ReadonlyMap<number, boolean> => new Map(),
  });
  protected readonly candidates = computed(() => {
    const isOfType = ({ object_info }: Pick<PushException, 'object_info'>) =>
      object_info.type === this.adding();
    // Ids are compared within one type: an exception for chat 5 doesn't take channel 5 off the
    // list.
    const taken = new Set(
      this._exceptions()
        .filter(isOfType)
        .map(({ object_info }) => object_info.id),
    );
    // While nothing is being added, no type matches and the list is empty.
    return (this.allCandidates.value() ?? []).filter(
      (candidate) => isOfType(candidate) && !taken.has(candidate.object_info.id),
    );
  });
  /**
   * Filtered from the candidates, so that a selected one that has got an exception in the meantime
   * is not sent again.
   */
  protected readonly chosen = computed(() =>
    this.candidates().filter(({ object_info }) => this.selection().has(object_info.id)),
  );
  protected readonly sending = new Sending();
  /**
   * Kept by the exception's id, so that each row has a sending of its own.
   */
  private readonly _switching = new Sendings<number>();
  private readonly _removing = new Sendings<number>();
  protected readonly types = ['chat', 'channel'] as const;

  constructor() {
    holdPage(this.sending.isBusy);
  }

  /** Without a switch value, the candidate is no longer chosen. */
  protected select(id: number, isEnabled?: boolean): void {
    // A value of false is still a choice; only undefined takes the candidate out.
    this.selection.update((selection) => withEntry(selection, id, isEnabled));
  }

  protected addExceptions(): void {
    const requests = this.chosen().map(({ category, object_info: { type, id } }) => ({
      type,
      id,
      category,
      is_message_enabled: this.selection().get(id) ?? true,
    }));
    const creation$ = this._profileService
      .pushExceptionsCreate$(requests)
      .pipe(expectReply<readonly PushException[]>(Array.isArray));
    this.sending.send(creation$, {
      done: (created) => {
        // The reply is added and not what was sent, because it brings the ids that switching and
        // removing need.
        this._exceptions.update((exceptions) => [...exceptions, ...created]);
        // This also empties the selection, which depends on `adding`. After a failure neither is
        // touched, so the user can try again.
        this.adding.set(null);
      },
      failed: (error) => this._tellFailure(error),
    });
  }

  /**
   * If the user switches again before the reply, the new value is sent after it. After a failure,
   * the switch shows the stored value.
   */
  protected switchException({ id }: PushException, isEnabled: boolean): void {
    // The row shows the new value at once, before the server has answered.
    this._wish(id, isEnabled);
    const wish = () => this._wishes().get(id) ?? isEnabled;
    let sent = isEnabled;
    // Each subscription reads the latest wish and notes it in `sent`. That is why the same update$
    // can be used again for the next round.
    const update$ = defer(() => {
      sent = wish();
      return this._profileService.pushExceptionUpdate$(id, { is_message_enabled: sent });
    }).pipe(expectReply(isException));
    // Switched on and then off before the reply: `sent` is true and the wish false, so expand
    // sends once more, now with false. Then both are equal, EMPTY ends the rounds, and last()
    // passes on the final reply alone.
    this._switching.of(id).send(
      update$.pipe(
        expand(() => (sent === wish() ? EMPTY : update$)),
        last(),
      ),
      {
        done: (saved) => {
          this._exceptions.update((exceptions) => patchRecords(exceptions, [saved]));
          // The stored value takes over. A wish left behind would go on covering whatever a later
          // load brings.
          this._wish(id);
        },
        failed: (error) => {
          this._wish(id);
          this._tellFailure(error);
        },
      },
    );
  }

  protected removeException({ id }: PushException): void {
    this._removing.of(id).send(this._profileService.pushExceptionDelete$(id), {
      // The row stays until the server has confirmed. Gone from this signal, its chat or channel
      // can be offered as a candidate again.
      done: () =>
        this._exceptions.update((exceptions) => exceptions.filter((other) => other.id !== id)),
      failed: (error) => this._tellFailure(error),
    });
  }

  private _wish(id: number, isEnabled?: boolean): void {
    this._wishes.update((wishes) => withEntry(wishes, id, isEnabled));
  }

  private _tellFailure(error: HttpErrorResponse): void {
    this._messageService.tellFailure(error);
    // Without an answer it is open whether the server made the change. The load settles it, and
    // its result replaces the local copy.
    if (isUnanswered(error)) {
      this.stored.load();
    }
  }
}

/**
 * Checks no more than that object_info is there; null and undefined give false without an error.
 */
function isException(reply: unknown): reply is PushException {
  return !!(reply as Partial<PushException> | null)?.object_info;
}

/** The same switches with one more, or without it when it has no value. */
function withEntry(
  switches: ReadonlyMap<number, boolean>,
  id: number,
  isEnabled: boolean | undefined,
): ReadonlyMap<number, boolean> {
  // Copied into a new Map, since a signal compares by identity and would miss a change within the
  // old one. From 1: true, 2: false, setting 1 to false gives 2: false, 1: false; with undefined
  // for 1, just 2: false is left.
  const others = [...switches].filter(([other]) => other !== id);
  return new Map(isEnabled === undefined ? others : [...others, [id, isEnabled]]);
}
