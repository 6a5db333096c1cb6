/*
 * Shows either a date or a translated sentence about a log entry; if both inputs are set, the date
 * wins. The sentence is chosen by the entry's action and bound to `innerHTML`, so names and values
 * are escaped before they are put into it. Without a sentence nothing is drawn.
 */
import { Component, computed, inject, input } from '@angular/core';

import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { escapeMarkup } from '@core/safety/escape-markup';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ChatFontSize, ChatLogEntryRecord } from '../chat.model';

/** A line between the messages: what has happened to the chat, or that a new day begins. */
@Component({
  selector: 'zen-chat-log-entry',
  imports: [DatePipe],
  template: `
    @if (day()) {
      <p class="line day">{{ day() | date: 'EEEE, dd.MM.yyyy' }}</p>
    } @else if (markup()) {
      <p class="line" [class]="chatFontsize()">
        <span [innerHTML]="markup()"></span>
        <span class="time">{{ entry()?.created_at | date: 'dd.MM.yyyy, HH:mm' }}</span>
      </p>
    }
  `,
  styleUrl: './chat-log-entry.component.scss',
})
export class ChatLogEntryComponent {
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly entry = input<ChatLogEntryRecord>();
  /** In the place of an entry: a time of the day that begins. */
  readonly day = input<string>();
  /**
   * Matters only for 'create', where a chat that isn't a group is announced without a title.
   */
  readonly isGroupEntry = input(true);
  readonly chatFontsize = input<ChatFontSize>('default');

  protected readonly markup = computed(() => {
    const entry = this.entry();
    return entry && this._markupOf(entry);
  });

  private _markupOf(entry: ChatLogEntryRecord): string | undefined {
    const text = (key: string, ...args: string[]) =>
      this._translatePipe.transform(`log_entries.${key}`, 'chat', args);
    const user = entry.responsibility_info;
    // The wording for a missing person brings its own `<i>` element, so escaping has to happen
    // here, for real names only, and not on the finished sentence.
    const name = user
      ? escapeMarkup(this._personNamePipe.transform(user))
      : `<i>${text('resp_user_alt')}</i>`;
    // The cases below must use this constant and not `entry.value`, or a title with angle brackets
    // would be read as markup.
    const value = escapeMarkup(entry.value);
    switch (entry.action) {
      case 'create':
        return this.isGroupEntry()
          ? text('group_created', name, value)
          : text('chat_created', name);
      case 'participant_add':
        return text('participant_added', name, value);
      case 'participant_remove':
        return text('participant_remove', name, value);
      // The one who left is in `value`; the responsible person isn't named.
      case 'participant_left':
        return text('participant_left', value);
      case 'change_title':
        return text('changed_title', name, value, escapeMarkup(entry.value_additional));
      case 'message_deleted':
        return user ? text('message_deleted_by', name) : text('message_deleted');
      default:
        return undefined;
    }
  }
}
