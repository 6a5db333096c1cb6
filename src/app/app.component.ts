/*
 * The root component does its work in its constructor: it injects services so that they exist,
 * starts two of them with `init`, and subscribes to the streams for push messages and Android
 * permissions. The template adds only the frame and the policy layer. `inject` needs an injection
 * context, so these calls can't move behind an `await` or into a later callback.
 */
import { Component, inject } from '@angular/core';

import { CHAT_FEATURE } from '@chat/chat.module';
import { followOtherTabs } from '@core/account/follow-other-tabs';
import { ProfileService } from '@core/account/profile.service';
import { BadgeService } from '@core/bridge/device/badge.service';
import { DeviceService } from '@core/bridge/device/device.service';
import { PushService } from '@core/bridge/push/push.service';
import { PushRegisterService } from '@core/bridge/push/push-register.service';
import { DOCS_FEATURE } from '@docs/docs.module';
import { FORMS_FEATURE } from '@forms/forms.module';
import { PolicyLayerComponent } from '@login/privacy/policy-layer/policy-layer.component';
import { NewsPostUnreadService } from '@news/posts/lists/news-post-unread.service';
import { POLLS_FEATURE } from '@polls/polls.module';
import { BootstrapComponent } from '@shell/frame/bootstrap/bootstrap.component';
import { FeatureService } from '@shell/frame/features/feature.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { MissingCodeService } from '@shell/frame/history/missing-code.service';
import { TIMELINE_FEATURE } from '@timeline/timeline.module';

/** Starts the features and shows the frame in which every page stands. */
@Component({
  selector: 'app-root',
  imports: [BootstrapComponent, PolicyLayerComponent],
  template: '<zen-base-bootstrap /><zen-policy-layer />',
})
export class AppComponent {
  constructor() {
    // These work from the start, without being asked for anything.
    inject(ProfileService);
    inject(HistoryRoutingService);
    inject(MissingCodeService);
    inject(PushRegisterService);

    // Its badge counts on every page, also when the app begins elsewhere than at the news.
    inject(NewsPostUnreadService);
    inject(BadgeService).init();
    // A plain function, called while the injection context is still open.
    followOtherTabs();
    // The constants come from the same files as the modules that `AppModule` imports, so a feature
    // of this kind is entered in both places.
    inject(FeatureService).init([
      CHAT_FEATURE,
      TIMELINE_FEATURE,
      POLLS_FEATURE,
      DOCS_FEATURE,
      FORMS_FEATURE,
    ]);

    const pushService = inject(PushService);
    // Values are dropped here. An error would have no handler either, and RxJS then throws it
    // globally.
    pushService.messageBackground$.subscribe();
    pushService.messageForeground$.subscribe();

    const deviceService = inject(DeviceService);
    // The four are subscribed in one go; none waits for the answer to the one before.
    deviceService.grantAndroidStoragePermissions$.subscribe();
    deviceService.grantAndroidMediaPermissions$.subscribe();
    deviceService.grantAndroidPostNotificationPermissions$.subscribe();
    deviceService.grantAndroidAudioPermissions$.subscribe();
  }
}
