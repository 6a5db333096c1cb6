/*
 * Loads the resource whose id is in the route and keeps it in a Loading, from which the computed
 * values for the page are derived. Closing doesn't depend on the resource but on the state the
 * user came from, which the timeline's state service remembers.
 */
import { Location } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';

import { AttachmentImagesComponent } from '@attachments/display/attachment-images.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { idOfRoute$ } from '@shell/page/loading/id-of-route';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { HeaderRightContentDirective } from '@shell/page/slots/header-content.directives';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { AvailabilitySelectorComponent } from '../../setup/availability/selector/availability-selector.component';
import { TimelineOverviewState, TimelineRoutePaths } from '../../timeline.constants';
import { ResourceRecord } from '../../timeline.model';
import { ResourceService } from '../../timelines/resource.service';
import { TimelineStateService } from '../../timelines/timeline-state.service';

/** Shows a resource: its pictures, whose it is, and when it can be booked. */
@Component({
  selector: 'zen-timeline-resource-detail',
  imports: [
    AttachmentImagesComponent,
    AvailabilitySelectorComponent,
    HeaderCloseButtonComponent,
    HeaderRightContentDirective,
    LoadStateComponent,
    Nl2brPipe,
    OwnerShortInfoComponent,
    SafeLinksDirective,
    TranslatePipe,
  ],
  templateUrl: './resource-detail.component.html',
  styles: "@use '../detail-body';",
  host: { '[class.desktop-columns]': 'isAttached()' },
})
export class ResourceDetailComponent {
  private readonly _location = inject(Location);
  private readonly _resourceService = inject(ResourceService);
  private readonly _router = inject(Router);
  private readonly _stateService = inject(TimelineStateService);

  protected readonly loading = new Loading<ResourceRecord>();
  /**
   * Undefined in any status but ready, so whatever reads it has to cope with there being no
   * resource.
   */
  protected readonly resource = computed(() =>
    this.loading.status() === 'ready' ? this.loading.value() : undefined,
  );
  /**
   * Drives the class desktop-columns on the host. It is false while there is no resource, and also
   * for images that are null, missing or an empty list, as a length of 0 is falsy.
   */
  protected readonly isAttached = computed(() => !!this.resource()?.images?.length);

  constructor() {
    // An id that the route emits later is loaded into the same Loading, so the resource and the
    // layout follow without further code.
    idOfRoute$().subscribe((id) => this.loading.load(this._resourceService.resourceGet$(id)));
  }

  protected close(): void {
    if (this._stateService.prevState === TimelineOverviewState.createBooking) {
      // Back to the booking form. A way forward would put it into the browser's history twice, and
      // one of the two would still be there after the booking.
      this._location.back();
    } else {
      // For any other previous state the way leads forward to the timeline. Someone who opened the
      // page by its address may have nothing of this app behind them, and going back could take
      // them out of it.
      void this._router.navigate(['/', TimelineRoutePaths.timeline]);
    }
  }
}
