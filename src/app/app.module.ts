import { NgModule, provideBrowserGlobalErrorListeners } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { RouterModule } from '@angular/router';

import { ChatModule } from '@chat/chat.module';
import { CoreModule } from '@core/core.module';
import { DocsModule } from '@docs/docs.module';
import { FormsFeatureModule } from '@forms/forms.module';
import { PollsModule } from '@polls/polls.module';
import { TimelineModule } from '@timeline/timeline.module';
import { environment } from '../environments/environment';
import { AppComponent } from './app.component';
import { BaseNavigationItems } from './base-navigation-items';
import { BaseRoutingModule } from './base-routing.module';
import { IdlePreloading } from './idle-preloading';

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
    RouterModule.forRoot([], { useHash: true, preloadingStrategy: IdlePreloading }),
    BaseRoutingModule,
  ],
  // What nobody has caught is written to the console.
  providers: [provideBrowserGlobalErrorListeners()],
  bootstrap: [AppComponent],
})
export class AppModule {}
