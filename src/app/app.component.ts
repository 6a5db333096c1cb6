import { Component, inject } from '@angular/core';

import { ChatService } from '@chat/chat.service';
import { ProfileService } from '@core/account/profile.service';
import { BadgeService } from '@core/bridge/device/badge.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { PushService } from '@core/bridge/push/push.service';
import { PushRegisterService } from '@core/bridge/push/push-register.service';
import { DocsService } from '@docs/docs.service';
import { DocsOverviewAttachementComponent } from '@docs/docs-overview-attachement/docs-overview-attachement.component';
import { FormsService } from '@forms/forms.service';
import { FormsFormOverviewAttachmentComponent } from '@forms/forms-form-overview-attachment/forms-form-overview-attachment.component';
import { PollService } from '@polls/poll.service';
import { PollOverviewAttachmentComponent } from '@polls/poll-overview-attachment/poll-overview-attachment.component';
import { BootstrapComponent } from '@shell/frame/bootstrap/bootstrap.component';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { TimelineService } from '@timeline/timeline.service';
import { TimeslotsOverviewAttachmentComponent } from '@timeline/timeslots-overview-attachment/timeslots-overview-attachment.component';

/** Starts the features and shows the frame in which every page stands. */
@Component({
  selector: 'app-root',
  imports: [BootstrapComponent],
  template: '<zen-base-bootstrap />',
})
export class AppComponent {
  constructor() {
    // These work from the start, without being asked for anything.
    inject(ProfileService);
    inject(HistoryRoutingService);
    inject(PushRegisterService);

    inject(ChatService).init();
    inject(BadgeService).init();
    inject(TimelineService).init(TimeslotsOverviewAttachmentComponent);
    inject(PollService).init(PollOverviewAttachmentComponent);
    inject(DocsService).init(DocsOverviewAttachementComponent);
    inject(FormsService).init(FormsFormOverviewAttachmentComponent);

    const pushService = inject(PushService);
    pushService.messageBackground$.subscribe();
    pushService.messageForeground$.subscribe();

    const deviceService = inject(DeviceService);
    deviceService.grantAndroidStoragePermissions$.subscribe();
    deviceService.grantAndroidMediaPermissions$.subscribe();
    deviceService.grantAndroidPostNotificationPermissions$.subscribe();
    deviceService.grantAndroidAudioPermissions$.subscribe();
  }
}
