/*
 * Offers the actions for one chat message and reports the chosen one through its outputs, without
 * touching the message itself. Two views share the `state` signal: the default one and the one for
 * picking a language. The chosen language is the only thing written outside; it lives in
 * `DynamicTranslationService`, which the comment menus read too.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';

import { DeviceService } from '@core/bridge/device/device.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DynamicTranslationService } from '@core/machine-translation/dynamic-translation.service';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { TruncatePipe } from '@shell/widgets/text/truncate.pipe';
import { ChatMessageRecord, MessageTranslationItem } from '../../chat.model';

/** What can be done with a message; its host does it. */
@Component({
  selector: 'zen-chat-message-options',
  imports: [PersonNamePipe, TranslatePipe, TruncatePipe],
  templateUrl: './chat-message-options.component.html',
  styleUrl: './chat-message-options.component.scss',
  host: { '(click)': '$event.stopPropagation()' },
})
export class ChatMessageOptionsComponent {
  private readonly _dynamicTranslationService = inject(DynamicTranslationService);

  readonly msg = input.required<ChatMessageRecord>();
  readonly isOwn = input(true);
  readonly messageTranslation = input<MessageTranslationItem | null>(null);
  readonly requestAnswer = output<boolean>();
  readonly requestRedirect = output<boolean>();
  readonly requestTranslationReset = output<boolean>();
  /** Gives the code of the language. */
  readonly requestTranslation = output<string>();
  readonly requestCopy = output<boolean>();
  readonly requestContact = output<boolean>();
  readonly requestDelete = output<boolean>();
  readonly requestInformation = output<boolean>();

  protected readonly state = signal<'default' | 'translate'>('default');
  /**
   * With `requireSync` the stream has to emit on subscription, or `toSignal` throws; in return the
   * signal is never undefined.
   */
  protected readonly languages = toSignal(
    this._dynamicTranslationService.translationLanguageExtensions$,
    { requireSync: true },
  );
  protected readonly translationLanguage = toSignal(
    this._dynamicTranslationService.translationLanguage$,
    { requireSync: true },
  );
  protected readonly isTranslationEnabled = computed(
    () => this.languages().length > 0 && !!this.msg().message,
  );
  /**
   * While the message is shown in 'de' and 'de' is the chosen language, translating is off;
   * choosing 'en' turns it on again.
   */
  protected readonly isTranslateDisabled = computed(
    () => this.messageTranslation()?.language === this.translationLanguage(),
  );
  private readonly _isAndroid = inject(DeviceService).isAndroid;
  protected readonly isCopyTextEnabled = computed(() => !!this.msg().message && !this._isAndroid);

  /**
   * Stores the language and goes back to the default view. It emits nothing, so a translation
   * begins only with `requestTranslation`.
   */
  protected setLanguage(language: string): void {
    this._dynamicTranslationService.translationLanguage = language;
    this.state.set('default');
  }
}
