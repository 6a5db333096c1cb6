/*
 * Builds the list of actions from the permissions and the state of the poll, and runs the one that
 * is picked. Publishing, unpublishing and exporting send their request from here through one
 * shared `sending`, whose busy state marks the tiles. Duplicating, deleting and the publish dialog
 * are passed on to the parent as events, and the remaining tiles navigate to another screen. Where
 * a question comes first, its answer either goes on with the action or closes the menu.
 */
import { Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { DialogButton } from '@shell/frame/header/header.model';
import { MessageService } from '@shell/page/message.service';
import { Question } from '@shell/page/question';
import { Sending } from '@shell/page/sending';
import {
  ActionMenuComponent,
  MenuAction,
} from '@shell/widgets/menu/action-menu/action-menu.component';
import { PagesPanelComponent } from '@shell/widgets/pages/pages-panel.component';
import { SlidingPanelDirective } from '@shell/widgets/pages/sliding-panel.directive';
import { Poll } from '../poll.model';
import { PollService } from '../polls/poll.service';

/** What the user may do with a poll. */
@Component({
  selector: 'zen-poll-menu',
  imports: [ActionMenuComponent, PagesPanelComponent, TranslatePipe],
  template: `
    <zen-base-pages-panel
      [label]="poll().title"
      [attr.aria-busy]="sending.isBusy()"
      (dismissed)="requestAbort.emit()"
    >
      @if (tiles().length) {
        <zen-base-action-menu scope="poll" [actions]="tiles()" />
      } @else {
        <p class="empty">{{ 'no_options' | translate: 'poll' }}</p>
      }
    </zen-base-pages-panel>
  `,
  styles: '.empty { color: var(--color-text-muted); text-align: center; }',
  hostDirectives: [SlidingPanelDirective],
})
export class PollMenuComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly poll = input.required<Poll>();
  readonly requestAbort = output();
  readonly requestPublish = output();
  readonly requestDublicate = output();
  readonly requestDelete = output();
  /** With the address of the export. */
  readonly requestExport = output<string>();

  private readonly _destroyRef = inject(DestroyRef);
  /**
   * A function and not a value: `publish$` receives it and can ask at a later time whether the
   * menu still exists.
   */
  private readonly _isOpen = () => !this._destroyRef.destroyed;
  private readonly _question = new Question();
  protected readonly sending = new Sending();
  /**
   * Computed anew when the poll or the busy state changes, so a poll that gets a publishing date
   * while the menu is open also gets the tile to unpublish it.
   */
  protected readonly tiles = computed(() => {
    const { is_edit_perm, is_editable, is_duplicatable, is_analyzable, publishing_date } =
      this.poll();
    const publish = publishing_date ? 'poll_menu.poll_publish_edit' : 'poll_menu.poll_publish';
    const canUnpublish = is_edit_perm && !!publishing_date;
    const isBusy = this.sending.isBusy();
    const tile = (isShown: boolean, key: string, icon: string, run: () => void): MenuAction => ({
      key,
      icon,
      isShown,
      isBusy,
      run,
    });
    // Hidden tiles are filtered out and not just marked, because the template takes an empty list
    // as the sign to show the text for no options.
    return [
      tile(is_edit_perm, publish, 'publish', () => this._publish()),
      tile(canUnpublish, 'poll_menu.poll_unpublish', 'unpublish', () => this._unpublish()),
      tile(is_edit_perm, 'poll_menu.poll_settings', 'settings', () => this._open('edit')),
      tile(is_editable, 'poll_menu.poll_edit', 'edit', () => this._open('edit_pages')),
      tile(is_duplicatable, 'poll_menu.poll_dublicate', 'dublicate', () =>
        this.requestDublicate.emit(),
      ),
      tile(is_analyzable, 'poll_menu.poll_analyze', 'analyze', () => this._open('analyze')),
      tile(is_analyzable, 'poll_menu.poll_export', 'export', () => this._export()),
      tile(is_edit_perm, 'poll_create_edit.delete_poll', 'delete', () => this._delete()),
    ].filter(({ isShown }) => isShown);
  });

  private _publish(): void {
    // With no empty pages, the parent is asked for the publish dialog. Otherwise a question comes
    // first, and going on publishes directly, without that dialog.
    const poll = this.poll();
    if (!poll.empty_pages?.length) {
      this.requestPublish.emit();
      return;
    }
    // Publishing from here sends no dates, so a poll that has some would lose them.
    const canGoOn = !poll.publishing_date && poll.empty_pages.length < poll.pages.length;
    // The way back is offered in each case, the way on only if at least one page has content. For
    // an undated poll with 3 pages, 1 empty page gives two buttons, and 3 empty pages give just
    // the first.
    const answers = [this._text('poll.back_to_poll')];
    if (canGoOn) {
      answers.push(this._text('poll_menu.publish_empty_pages'));
    }
    this._ask('poll_menu.publish_empty_pages_info', answers, () =>
      this._change(
        this._pollService.publish$(poll, null, this._isOpen),
        'poll_menu.message_poll_published',
      ),
    );
  }

  private _unpublish(): void {
    const answers = [this._text('poll.back_to_poll'), this._text('poll.complete')];
    this._ask('poll_menu.dialog_poll_close', answers, () =>
      this._change(this._pollService.unpublish$(this.poll()), 'poll.publishing_resetted'),
    );
  }

  private _delete(): void {
    const answers = ['no', 'yes'].map((key) => this._translatePipe.transform(key));
    // No request is sent here: the parent gets the event and does the deleting, so the menu can
    // close without waiting for it.
    this._ask('poll_create_edit.dialog_confirm_delete_poll', answers, () => {
      this.requestDelete.emit();
      this.requestAbort.emit();
    });
  }

  private _export(): void {
    // Unlike `_change`, this doesn't ask to close the menu: what follows is up to the listener
    // that receives the address.
    this.sending.send(this._pollService.pollExportData$(this.poll().id), {
      done: ({ url }) => this.requestExport.emit(url),
    });
  }

  /**
   * The screen becomes the middle part of the route: 'analyze' for the poll 7 leads to
   * /polls/analyze/7.
   */
  private _open(screen: string): void {
    this.requestAbort.emit();
    void this._router.navigate(['/polls', screen, this.poll().id]);
  }

  /** The first answer goes back to the poll, the second goes on. */
  private _ask(key: string, answers: readonly string[], goOn: () => void): void {
    // Index 0 is falsy and becomes the dark 'back' button, index 1 becomes 'confirm'. With a
    // single answer there is no 'confirm' button, so `goOn` can't be reached from a button.
    const buttons = answers.map((text, index) =>
      index ? new DialogButton('confirm', text) : new DialogButton('back', text, 'dark'),
    );
    // Whatever answer isn't 'confirm' closes the menu as well as the question.
    this._question
      .ask$(this._text(key), buttons)
      .subscribe((answer) => (answer === 'confirm' ? goOn() : this.requestAbort.emit()));
  }

  /**
   * Closing and the message wait for `done`, so the tiles can show the busy state until then. The
   * new poll in the reply isn't used here.
   */
  private _change(poll$: Observable<Poll>, message: string): void {
    this.sending.send(poll$, {
      done: () => {
        this.requestAbort.emit();
        this._messageService.tell(message, 'poll');
      },
    });
  }

  private _text(key: string): string {
    return this._translatePipe.transform(key, 'poll');
  }
}
