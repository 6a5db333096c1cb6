import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { defer, timer } from 'rxjs';

import { CHAT_FEATURE } from '@chat/chat.module';
import { ProfileService } from '@core/account/profile.service';
import { DatePipe } from '@core/i18n/date.pipe';
import '@core/i18n/texts/settings.texts';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ModulesService } from '@core/modules.service';
import { RoutePaths } from '@core/route-paths';
import { FeatureService } from '@shell/frame/features/feature.service';
import { ModalOverlayDirective } from '@shell/frame/overlay/modal-overlay.directive';
import { OverlayCloseComponent } from '@shell/frame/overlay/overlay-close.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { pageOverlay } from '@shell/page/page-overlay';
import { Sending } from '@shell/page/sending';
import { hideNavigation, showBackdrop } from '@shell/page/slots/page-frame';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { GalleryComponent } from '@shell/widgets/media/gallery/gallery.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ReportData } from '../reports/report.model';
import '../reports/report.texts';
import { ReportOptionComponent } from '../reports/report-option/report-option.component';

/** As long as the profile slides down. */
const BACKDROP_DELAY = 250;
/** Long enough to read that the block is made. */
const BLOCK_CLOSE_DELAY = 1500;

interface Fact {
  /** A key of the settings' texts. */
  readonly label: string;
  readonly text: string | null | undefined;
  readonly link?: string;
}

/** The full profile of a colleague. */
@Component({
  selector: 'zen-base-contact-detail-overlay',
  imports: [
    FocusLayerDirective,
    GalleryComponent,
    ModalOverlayDirective,
    OverlayCloseComponent,
    ProfileImageComponent,
    ReportOptionComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './contact-detail-overlay.component.html',
  styleUrl: './contact-detail-overlay.component.scss',
})
export class ContactDetailOverlayComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _datePipe = inject(DatePipe);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _featureService = inject(FeatureService);
  private readonly _personNamePipe = inject(PersonNamePipe);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly contact = input.required<ContactRecord>();

  private readonly _account = inject(ProfileService).account;
  protected readonly hasChat = inject(ModulesService).moduleExists('ChatModule');
  protected readonly isOwn = computed(() => this.contact().id === this._account?.id);
  protected readonly name = computed(() => this._personNamePipe.transform(this.contact()));
  protected readonly initials = computed(() => {
    const { shortcut, first_name, last_name } = this.contact();
    const [first] = first_name ?? '';
    const [last] = last_name ?? '';
    return shortcut?.toUpperCase() || (first && last ? first + last : '');
  });
  protected readonly subline = computed(() => {
    const { position, department, location } = this.contact();
    return [position, department, location].filter(Boolean).join(' · ');
  });
  protected readonly absenceMessages = computed(
    () => this.contact().absence_messages?.filter(Boolean) ?? [],
  );
  protected readonly picture = computed(() => {
    const { profile_image_url, detail_profile_image_url } = this.contact();
    return profile_image_url && (detail_profile_image_url || profile_image_url);
  });
  protected readonly sections = computed(() =>
    [
      { title: 'contact', facts: this._waysToReach() },
      { title: 'generally', facts: this._generalFacts() },
    ]
      .map(({ title, facts }) => ({ title, facts: facts.filter(({ text }) => text) }))
      .filter(({ facts }) => facts.length),
  );
  protected readonly reportData = computed<ReportData>(() => {
    const user = this.contact();
    return { object_id: user.id, object_type: 'user', label: this.name(), user, data: user };
  });
  /** The picture has been scrolled out of sight. */
  protected readonly isScrolled = signal(false);
  protected readonly overlay = pageOverlay<'gallery'>();
  private readonly _chatStart = new Sending();

  constructor() {
    const hasArrived = toSignal(timer(BACKDROP_DELAY));
    showBackdrop(
      () => hasArrived() !== undefined,
      () => this.close(),
    );
    hideNavigation();
  }

  protected close(): void {
    this._contactService.contactDetailOverlay$.next(null);
  }

  protected startChat(): void {
    // Soon after the start, or on a slow connection, the chat isn't listening yet.
    this._chatStart.send(
      defer(() => this._featureService.start(CHAT_FEATURE)),
      {
        done: () => {
          this._contactService.contactChatCreate$.next(this.contact());
          this.close();
        },
      },
    );
  }

  protected editAccount(): void {
    this.close();
    void this._router.navigateByUrl(`/${RoutePaths.appSettingsUserAccount}`);
  }

  protected closeAfterBlock(): void {
    timer(BLOCK_CLOSE_DELAY)
      .pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe(() => this.close());
  }

  private _waysToReach(): Fact[] {
    const { phone, phone_mobile, email } = this.contact();
    return [
      { label: 'user_account.phone_number', text: phone, link: linkTo('tel', phone) },
      {
        label: 'user_account.phone_number_mobile',
        text: phone_mobile,
        link: linkTo('tel', phone_mobile),
      },
      { label: 'user_account.email', text: email, link: linkTo('mailto', email) },
    ];
  }

  private _generalFacts(): Fact[] {
    const { username, language, birthday, is_birthday_shown } = this.contact();
    return [
      { label: 'user_account.username', text: this._account?.is_admin ? username : null },
      {
        label: 'user_account.language',
        text: language && (this._translatePipe.find(language, 'languages') ?? language),
      },
      {
        label: 'user_account.birthday',
        text: is_birthday_shown ? this._datePipe.transform(birthday, 'longDate') : null,
      },
    ];
  }
}

/** Encoded, so that what a colleague typed can't add a subject or further receivers. */
function linkTo(scheme: 'tel' | 'mailto', target: string | null | undefined): string {
  return `${scheme}:${(target ?? '').replace(/\s/g, '').replace(/[?&#%,;]/g, encodeURIComponent)}`;
}
