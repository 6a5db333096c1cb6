import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

export const CHAT_FEATURE: Feature = {
  load: () => import('./chat.start'),
};

const routes: Routes = [
  featurePage(CHAT_FEATURE, 'chat', 0, () =>
    import('./list/chat-overview/chat-overview.component').then(
      (file) => file.ChatOverviewComponent,
    ),
  ),
  featurePage(CHAT_FEATURE, 'chat/chat/:id', 1, () =>
    import('./conversation/chat.component').then((file) => file.ChatComponent),
  ),
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, 'ChatModule'),
  ],
})
export class ChatModule {}
