import { Component, effect, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router, RoutesRecognized } from '@angular/router';
import { filter, map, switchMap, timer } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { EnvironmentService } from '@core/settings/environment.service';
import { HeaderService } from '@shell/frame/header/header.service';
import { LazyPart } from '@shell/page/lazy-part';
import { MessageService } from '@shell/page/message.service';
import { AppreciationService } from '../cards/appreciation.service';
import { AppreciationDetailComponent } from '../cards/appreciation-detail/appreciation-detail.component';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ContactDetailOverlayComponent } from '../contact-detail-overlay/contact-detail-overlay.component';

/** As long as the contact slides up. */
const CONTACT_LEAVE_TIME = 250;

/** Shows a profile or a card over whatever page is open. Their code comes when first needed. */
@Component({
  selector: 'zen-base-contact-layers',
  imports: [AppreciationDetailComponent, ContactDetailOverlayComponent],
  templateUrl: './contact-layers.component.html',
  styleUrl: './contact-layers.component.scss',
})
export class ContactLayersComponent {
  private readonly _appreciationService = inject(AppreciationService);
  private readonly _contactService = inject(ContactService);
  private readonly _environment = inject(EnvironmentService).settings;
  private readonly _headerService = inject(HeaderService);
  private readonly _messageService = inject(MessageService);
  private readonly _profileService = inject(ProfileService);

  protected readonly appreciation = toSignal(this._appreciationService.appreciationDetail$);
  protected readonly isContactOverlay = this._headerService.isCovered;
  protected readonly contact = signal<ContactRecord | null>(null);

  protected readonly profile = new LazyPart(
    () => import('../contact-detail-overlay/contact-detail-overlay.component'),
  );
  protected readonly card = new LazyPart(
    () => import('../cards/appreciation-detail/appreciation-detail.component'),
    { isFetchedAhead: false },
  );

  private _contactId: number | null = null;

  constructor() {
    this._headerService.ownImageClicked$
      .pipe(takeUntilDestroyed())
      .subscribe((id) => this._contactService.contactDetailOverlay$.next(id));
    effect(() => this.appreciation() && void this._fetchCard());
    this._followContactOverlay();
    this._contactService.contactDetailFailed$
      .pipe(
        filter((id) => id === this._contactId && !this.contact()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.closeContact();
        this._messageService.tellProblem();
      });
    // A step back, a tapped push message or a logout must not end behind the profile.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof RoutesRecognized && !!this._contactId),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.closeContact());
  }

  protected closeContact(): void {
    this._contactService.contactDetailOverlay$.next(null);
  }

  private async _fetchCard(): Promise<void> {
    if (!(await this.card.loadOrTell())) {
      this._appreciationService.appreciationDetail$.next(null);
    }
  }

  private _followContactOverlay(): void {
    this._contactService.contactDetailOverlay$
      .pipe(
        filter(
          (id) =>
            !id ||
            !this._environment.disabledContacts ||
            id === this._profileService.account$.value?.id,
        ),
        switchMap((id) => {
          this._contactId = id;
          this.contact.set(null);
          if (!id) {
            return timer(CONTACT_LEAVE_TIME).pipe(map(() => this.isContactOverlay.set(false)));
          }
          this.isContactOverlay.set(true);
          void this.profile.loadOrTell().then((isThere) => isThere || this.closeContact());
          // What is known at once, then what the server says.
          return this._contactService
            .contactDetail$(id, true)
            .pipe(map((contact) => this.contact.set(contact)));
        }),
        takeUntilDestroyed(),
      )
      .subscribe();
  }
}
