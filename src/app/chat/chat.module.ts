import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { CoreModule } from '@core/core.module';

const routes: Routes = [
  {
    path: 'chat',
    loadComponent: () =>
      import('./chat-overview/chat-overview.component').then((file) => file.ChatOverviewComponent),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
  {
    path: 'chat/chat/:id',
    loadComponent: () => import('./chat/chat.component').then((file) => file.ChatComponent),
    canActivate: [AuthGuard],
    data: { depth: 1 },
  },
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, 'ChatModule'),
  ],
})
export class ChatModule {}
