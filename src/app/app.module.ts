/*
 * The root module puts the application together: it imports the features, hands the environment
 * and the navigation items to the core, sets up the router and fills two tokens of the header. The
 * router itself gets an empty table, so routes come only from imported modules.
 */
import { inject, NgModule, provideBrowserGlobalErrorListeners } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { RouterModule } from '@angular/router';

import { ChatModule } from '@chat/chat.module';
import { ContactLayersComponent } from '@contacts/contact-layers/contact-layers.component';
import { CoreModule } from '@core/core.module';
import { DocsModule } from '@docs/docs.module';
import { FormsFeatureModule } from '@forms/forms.module';
import { NotificationService } from '@notifications/notification.service';
import { PollsModule } from '@polls/polls.module';
import { HEADER_LAYERS, NOTIFICATION_COUNT } from '@shell/frame/header/header-extras';
import { TimelineModule } from '@timeline/timeline.module';
import { environment } from '../environments/environment';
import { AppComponent } from './app.component';
import { BaseNavigationItems } from './base-navigation-items';
import { BaseRoutingModule } from './base-routing.module';
import { IdlePreloading } from './idle-preloading';

/**
 * Angular tries routes in the order of the imports, so those of `BaseRoutingModule` come after any
 * of the modules above it. A navigation that fails resolves to false instead of rejecting, which
 * callers have to check.
 */
@NgModule({
  imports: [
    BrowserModule,
    AppComponent,
    ChatModule,
    DocsModule,
    PollsModule,
    FormsFeatureModule,
    TimelineModule,
    CoreModule.forRoot({ settings: environment, navigation_items: BaseNavigationItems }),
    RouterModule.forRoot([], {
      useHash: true,
      preloadingStrategy: IdlePreloading,
      // `MissingCodeService` deals with the navigations that fail.
      resolveNavigationPromiseOnError: true,
    }),
    BaseRoutingModule,
  ],
  providers: [
    // What nobody has caught is written to the console.
    provideBrowserGlobalErrorListeners(),
    { provide: HEADER_LAYERS, useValue: [ContactLayersComponent] },
    { provide: NOTIFICATION_COUNT, useFactory: () => inject(NotificationService).badgeCount },
  ],
  bootstrap: [AppComponent],
})
export class AppModule {}
