import {
  Component,
  computed,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MessageService } from '@shell/page/message.service';
import { Sending } from '@shell/page/sending';
import {
  CustomDialogContentDirective,
  HeaderLeftContentDirective,
} from '@shell/page/slots/header-content.directives';
import { hideNavigation, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { PagesHeaderComponent } from '@shell/widgets/pages/pages-header/pages-header.component';
import { Poll } from '../poll.model';
import { PollService } from '../polls/poll.service';
import { PollCreateDublicateComponent } from './poll-create-dublicate.component';
import { PollExportDownloadComponent } from './poll-export-download.component';
import { PollMenuComponent } from './poll-menu.component';
import { PollPublishDialogComponent } from './poll-publish-dialog/poll-publish-dialog.component';

/** Takes the own picture and the logo out of the header. */
const NO_TITLE = { backText: null };

/**
 * Frames every screen of one poll: the title bar, and the menu with all that it leads to. A panel of
 * the screen's own stands inside.
 */
@Component({
  selector: 'zen-poll-frame',
  imports: [
    CustomDialogContentDirective,
    HeaderLeftContentDirective,
    PagesHeaderComponent,
    PollCreateDublicateComponent,
    PollExportDownloadComponent,
    PollMenuComponent,
    PollPublishDialogComponent,
  ],
  templateUrl: './poll-frame.component.html',
})
export class PollFrameComponent {
  private readonly _messageService = inject(MessageService);
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /** Null while it is loading; the way out is there already. */
  readonly poll = model.required<Poll | null>();
  /** The id of the page that the second line counts. */
  readonly activePage = input<number>();
  /** Replaces the title, and is not cut. */
  readonly mainText = input<string>();
  readonly subText = input<string | null>();
  readonly translatedTitle = input<string | null>();
  readonly hasOwnPanel = input(false);
  readonly closeClicked = output();
  /** The screen is asked to close its own panel. */
  readonly cancelClicked = output();
  readonly deleted = output();

  protected readonly panel = signal<'menu' | 'dublicate' | 'export' | 'publish' | null>(null);
  /** The open panel, if the user can enter something there; `dismiss` asks before that is lost. */
  private readonly _entry = viewChild<{ dismiss(): void }>('entry');
  readonly isCovered = computed(() => !!this.panel() || this.hasOwnPanel());
  protected readonly exportUrl = signal('');
  protected readonly pageLine = computed(() => {
    const pages = this.poll()?.pages ?? [];
    const number = pages.findIndex((id) => id === this.activePage()) + 1;
    const text = (key: string) => this._translatePipe.transform(`poll_header.${key}`, 'poll');
    return number ? `${text('page')} ${number} ${text('of')} ${pages.length}` : null;
  });
  private readonly _deleting = new Sending();

  constructor() {
    showTitle(() => NO_TITLE);
    hideNavigation();
    showBackdrop(this.isCovered);
    this._pollService.publicationChanged$
      .pipe(
        filter(({ id }) => id === this.poll()?.id),
        takeUntilDestroyed(),
      )
      .subscribe((poll) => this.poll.set(poll));
  }

  protected cancel(): void {
    const entry = this._entry();
    if (entry) {
      entry.dismiss();
    } else if (this.panel()) {
      this.panel.set(null);
    } else {
      this.cancelClicked.emit();
    }
  }

  protected delete({ id }: Poll): void {
    this._deleting.send(this._pollService.pollDelete$(id), {
      done: () => {
        this.deleted.emit();
        void this._router.navigateByUrl('/polls', { replaceUrl: true });
        this._messageService.tell('poll_create_edit.message_poll_deleted', 'poll');
      },
    });
  }
}
