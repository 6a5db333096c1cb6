/*
 * Joins the chat routes with the core module, which gets an empty list of navigation items, and
 * passes `CHAT_FEATURE` on to importers.
 */
import { NgModule } from '@angular/core';

import { CoreModule } from '@core/core.module';
import { ChatRoutingModule } from './chat-routing.module';

export { CHAT_FEATURE } from './chat-routing.module';

@NgModule({
  imports: [ChatRoutingModule, CoreModule.forChild({ navigation_items: [] }, 'ChatModule')],
})
export class ChatModule {}
