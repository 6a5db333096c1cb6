/*
 * Turns the streams of `HeaderService`, the account, the settings and the modals into signals for
 * the template, and sends taps back as events on those services. The title passes through a
 * computed value that fills in defaults, and `backClick` works with that completed value. The
 * constructor cleans up behind the pages: it drops a title that is not meant to stay, and ends the
 * full width once the left content changes.
 */
import { NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, map, pairwise } from 'rxjs';

import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { cssUrl } from '@core/safety/css-url';
import { SettingsService } from '@core/settings/settings.service';
import { HeldPageService } from '../../page/held-page.service';
import { SharedAnimations } from '../../shared-animations';
import { StateIconComponent } from '../../widgets/icons/state-icon/state-icon.component';
import { ProfileImageComponent } from '../../widgets/people/profile-image/profile-image.component';
import { DialogOutletComponent } from '../dialog/dialog-outlet.component';
import { leftBehind$ } from '../history/left-behind';
import { ModalService } from '../overlay/modal.service';
import { HeaderService } from './header.service';
import { HEADER_LAYERS } from './header-extras';

/** Draws what the pages hand to `HeaderService`, and the layers that belong to no single page. */
@Component({
  selector: 'zen-base-header',
  imports: [
    DialogOutletComponent,
    NgComponentOutlet,
    NgTemplateOutlet,
    ProfileImageComponent,
    StateIconComponent,
  ],
  templateUrl: './header.component.html',
  styleUrl: './header.component.scss',
})
export class HeaderComponent {
  private readonly _headerService = inject(HeaderService);
  private readonly _modalService = inject(ModalService);
  private readonly _profileService = inject(ProfileService);
  private readonly _router = inject(Router);
  private readonly _settingsService = inject(SettingsService);
  private readonly _translatePipe = inject(TranslatePipe);

  /**
   * `requireSync` throws if the stream has no value at the moment of subscribing. In return the
   * signal is never undefined, only null when no title is set.
   */
  private readonly _headerData = toSignal(this._headerService.headerData$, { requireSync: true });
  /**
   * Null stays null. The defaults come after the spread so that they win over it. `backShowArrow`
   * falls back to true for undefined and null, while `backText` does so for undefined only: null
   * and an empty text are a page's way to hide the link and must get through.
   */
  protected readonly headerData = computed(() => {
    const data = this._headerData();
    return (
      data && {
        ...data,
        backShowArrow: data.backShowArrow ?? true,
        backText:
          data.backText === undefined ? this._translatePipe.transform('back') : data.backText,
      }
    );
  });
  protected readonly account = toSignal(this._profileService.account$, { requireSync: true });
  /**
   * `settings$` serves only as the signal to look again; the value itself is read by its key.
   */
  protected readonly logo = toSignal(
    this._settingsService.settings$.pipe(
      map(() => this._settingsService.getContentByKey('STYLE_LOGIN_HEADER_IMG')),
    ),
    { requireSync: true },
  );

  protected readonly leftContent = toSignal(this._headerService.headerLeftContent$);
  protected readonly leftFullWidth = toSignal(this._headerService.fullWidthHeaderLeft$);
  protected readonly rightContent = toSignal(this._headerService.headerRightContent$);
  protected readonly additionalContent = toSignal(this._headerService.additionalContent$);
  protected readonly zLowerContent = toSignal(this._headerService.zLowerContent$);
  protected readonly isHeld = inject(HeldPageService).isHeld;
  protected readonly customDialogContent = toSignal(this._headerService.customDialogContent$);
  /**
   * The flag is a plain field that is read when a value arrives. Changing it redraws nothing, and
   * while it is set, a null is held back like any other content.
   */
  protected readonly attachmentDialogContent = toSignal(
    this._headerService.attachmentDialogContent$.pipe(
      filter(() => !this._headerService.ignoreAttachmentHeaderDialog),
    ),
  );

  protected readonly layers = inject(HEADER_LAYERS);
  protected readonly isModalActive = toSignal(this._modalService.modalActive$);
  protected readonly cssUrl = cssUrl;
  protected readonly fade = SharedAnimations.fadeInOut;

  constructor() {
    // Null passes the filter as well; setting it to null again does no harm.
    leftBehind$(this._headerService.headerData$)
      .pipe(filter((data) => !data?.stayTillChange))
      .subscribe(() => (this._headerService.headerData = null));

    // The place starts with null, so the first content arrives as the pair [null, A] and leaves
    // the full width alone.
    this._headerService.headerLeftContent$
      .pipe(pairwise(), takeUntilDestroyed())
      .subscribe(([previous]) => {
        // When A gives way to B or to null, the full width ends. A page that replaces its content
        // must therefore call `setFullWidthHeaderLeft` after setting the new one, not before.
        if (previous) {
          this._headerService.fullWidthHeaderLeft$.next(false);
        }
      });
  }

  /**
   * The data is read before the event goes out. Subscribers run at once and may change the title,
   * yet the link followed is still the one that was tapped.
   */
  protected backClick(event: Event): void {
    const headerData = this.headerData();
    this._headerService.backClickEvent$.next({ event, headerData });
    if (headerData?.backLink) {
      // Links are accepted with and without a leading slash: "settings" becomes "/settings", and
      // "/settings" becomes "//settings" and then "/settings" again.
      void this._router.navigateByUrl(`/${headerData.backLink}`.replace('//', '/'));
    }
  }

  protected ownImageClicked(id: number): void {
    this._headerService.ownImageClicked$.next(id);
  }

  protected modalClicked(): void {
    this._modalService.modalClicked$.next(true);
  }
}
