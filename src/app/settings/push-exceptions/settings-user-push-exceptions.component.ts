import { Component, computed, inject, linkedSignal, output, signal } from '@angular/core';

import { PushException } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { patchRecords } from '@core/records';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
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
  protected readonly exceptions = linkedSignal(() => this.stored.value() ?? []);
  protected readonly allCandidates = new Loading(pushCandidates$());
  /** What is being added; null while the exceptions are shown. */
  protected readonly adding = signal<ExceptionType | null>(null);
  /** The switch of each chosen candidate, by the id of its chat or channel. */
  protected readonly selection = linkedSignal({
    source: this.adding,
    computation: (): ReadonlyMap<number, boolean> => new Map(),
  });
  protected readonly candidates = computed(() => {
    const isOfType = ({ object_info }: Pick<PushException, 'object_info'>) =>
      object_info.type === this.adding();
    const taken = new Set(
      this.exceptions()
        .filter(isOfType)
        .map(({ object_info }) => object_info.id),
    );
    return (this.allCandidates.value() ?? []).filter(
      (candidate) => isOfType(candidate) && !taken.has(candidate.object_info.id),
    );
  });
  protected readonly sending = new Sending();
  protected readonly types = ['chat', 'channel'] as const;

  /** Without a switch value, the candidate is no longer chosen. */
  protected select(id: number, isEnabled?: boolean): void {
    const selection = new Map(this.selection());
    if (isEnabled === undefined) {
      selection.delete(id);
    } else {
      selection.set(id, isEnabled);
    }
    this.selection.set(selection);
  }

  protected addExceptions(): void {
    const requests = this.candidates().flatMap(({ category, object_info: { type, id } }) => {
      const is_message_enabled = this.selection().get(id);
      return is_message_enabled === undefined ? [] : { type, id, category, is_message_enabled };
    });
    this.sending.send(this._profileService.pushExceptionsCreate$(requests), {
      done: (created) => {
        this.exceptions.update((exceptions) => [...exceptions, ...created]);
        this.adding.set(null);
      },
    });
  }

  protected switchException({ id }: PushException, is_message_enabled: boolean): void {
    this._patch({ id, is_message_enabled });
    this._profileService.pushExceptionUpdate$(id, { is_message_enabled }).subscribe({
      next: (saved) => this._patch(saved),
      error: () => {
        this._patch({ id, is_message_enabled: !is_message_enabled });
        this._messageService.tellFailure();
      },
    });
  }

  protected removeException({ id }: PushException): void {
    this.sending.send(this._profileService.pushExceptionDelete$(id), {
      done: () =>
        this.exceptions.update((exceptions) => exceptions.filter((other) => other.id !== id)),
    });
  }

  private _patch(change: Pick<PushException, 'id' | 'is_message_enabled'>): void {
    this.exceptions.update((exceptions) => patchRecords(exceptions, [change]));
  }
}
