/*
 * Loads a poll with the overview of its participation, then the results of each page when it is
 * first opened. The id in the route starts `_load`, which resets the view and fetches poll and
 * overview together; `pageClicked` fetches single pages and keeps them. Contacts load on their
 * own, so names may come later than figures. What the template shows is computed from these
 * signals, and a poll that the server refuses leads back to the list of polls.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { forkJoin, tap } from 'rxjs';

import { ContactService } from '@contacts/contact.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { MessageService } from '@shell/page/message.service';
import { BEHIND_CARDS } from '@shell/page/slots/backgrounds';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { showBackground } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { ScrollService } from '@shell/touch/scroll.service';
import {
  NO_PAGE,
  PagesNavigatorComponent,
} from '@shell/widgets/pages/pages-navigator/pages-navigator.component';
import { PollFrameComponent } from '../../frame/poll-frame.component';
import { wayBack } from '../../frame/way-back';
import { Poll, PollAnalyzeOverview, PollPage, PollParticipationGroup } from '../../poll.model';
import { PollService } from '../../polls/poll.service';
import { PollPageService } from '../../polls/poll-page.service';
import { participantsOf } from '../participation';
import { PollAnalyzePageComponent } from '../poll-analyze-page/poll-analyze-page.component';
import { PollParticipantsComponent } from '../poll-participants.component';
import { PollParticipationComponent } from '../poll-participation.component';
import { PollRemindComponent } from '../poll-remind.component';

/** Who has taken part in a poll, and page by page what came out. */
@Component({
  selector: 'zen-poll-analyze',
  imports: [
    LoadStateComponent,
    NavigationContentDirective,
    PagesNavigatorComponent,
    PollAnalyzePageComponent,
    PollFrameComponent,
    PollParticipantsComponent,
    PollParticipationComponent,
    PollRemindComponent,
    TranslatePipe,
  ],
  templateUrl: './poll-analyze.component.html',
})
export class PollAnalyzeComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _messageService = inject(MessageService);
  private readonly _pollPageService = inject(PollPageService);
  private readonly _pollService = inject(PollService);
  private readonly _router = inject(Router);
  private readonly _scrollService = inject(ScrollService);
  protected readonly goBack = wayBack();

  protected readonly loading = new Loading<[Poll, PollAnalyzeOverview]>();
  protected readonly poll = signal<Poll | null>(null);
  protected readonly overview = computed(() => this.loading.value()?.[1]);
  /**
   * Undefined until the overview is there; from then on each group has a list, if perhaps an empty
   * one.
   */
  protected readonly participants = computed(() => {
    const overview = this.overview();
    return overview && participantsOf(overview);
  });
  protected readonly directory = new Loading(this._contactService.contactsOffsetLimit$());
  private readonly _known = toSignal(this._contactService.contacts$, { initialValue: [] });
  /**
   * Until the directory has loaded, the contacts already known to the service serve. Once it has,
   * its list counts, even if empty.
   */
  private readonly _contacts = computed(() => this.directory.value() ?? this._known());
  /**
   * Undefined while no poll is loaded, which the signals below treat like a poll with names.
   */
  private readonly _isAnonymous = computed(() => this.poll()?.is_anonymous);
  /** No contact is loaded yet, so each answer would seem to come from an unknown person. */
  protected readonly lacksContacts = computed(
    () => !this._isAnonymous() && !this._contacts().length && this.directory.status() !== 'ready',
  );
  /**
   * Empty for an anonymous poll, whatever ids the overview holds. Otherwise the order is that of
   * the contacts, and recipients without a contact drop out.
   */
  protected readonly receivedContacts = computed(() => {
    const ids = new Set(this._isAnonymous() ? [] : this.participants()?.received);
    return this._contacts().filter(({ id }) => ids.has(id));
  });

  /**
   * `NO_PAGE` stands for the start, before the first page of results.
   */
  protected readonly activePage = signal(NO_PAGE);
  protected readonly isAtStart = computed(() => this.activePage() === NO_PAGE);
  protected readonly pageLoading = new Loading();
  /** Each is fetched once in a visit. */
  private readonly _pages = signal<ReadonlyMap<number, PollPage>>(new Map());
  /**
   * Undefined while a page is loading or after it has failed, since `_pages` holds only what has
   * arrived.
   */
  protected readonly page = computed(() => this._pages().get(this.activePage()));
  protected readonly panel = signal<PollParticipationGroup | 'remind' | null>(null);
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    showBackground(() => BEHIND_CARDS);
    idOfRoute$().subscribe((id) => this._load(id));
  }

  /**
   * Called without an id, it goes back to the start. `page` is read after `activePage` is set, so
   * it already answers for the new id, and a page kept from before causes no request.
   */
  protected pageClicked(id = NO_PAGE): void {
    this.activePage.set(id);
    this._scrollService.scrollTop();
    if (id !== NO_PAGE && !this.page()) {
      // Stored under the id that was asked for, so a late answer can't appear on the page the user
      // has moved on to. The map is copied because a signal compares by identity and wouldn't
      // notice a change inside it.
      const keep = (page: PollPage) => this._pages.update((pages) => new Map(pages).set(id, page));
      this.pageLoading.load(this._pollPageService.pageAnalyze$(id).pipe(tap(keep)));
    }
  }

  /**
   * Resets before the request goes out, so that nothing of the previous poll, such as an open
   * panel or page, stands beside the new one.
   */
  private _load(id: number): void {
    this.poll.set(null);
    this.panel.set(null);
    this.activePage.set(NO_PAGE);
    // Emits once both have arrived, and fails as soon as one does, so poll and overview are shown
    // together or not at all.
    const both$ = forkJoin([
      this._pollService.poll$(id),
      this._pollService.pollAnalyzeOverview$(id),
    ]);
    this.loading.load(
      both$.pipe(
        tap({
          next: ([poll]) => this.poll.set(poll),
          // `tap` only looks on: the error still reaches `loading`, which isn't kept waiting for
          // the navigation.
          error: (error: HttpErrorResponse) => void this._leaveIfRefused(error),
        }),
      ),
    );
  }

  /** Another try helps only where the connection or the server has failed. */
  private async _leaveIfRefused({ status }: HttpErrorResponse): Promise<void> {
    // A refusal with one of these leaves the page. Others, such as 500, or 0 for a lost
    // connection, stay here, where loading again can succeed.
    if ([400, 403, 404].includes(status)) {
      // Replaces the address, so that going back doesn't lead to the refused poll again. The
      // message waits until the navigation has ended.
      await this._router.navigateByUrl('/polls', { replaceUrl: true });
      this._messageService.tellProblem();
    }
  }
}
