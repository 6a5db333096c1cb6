/*
 * Declares the addresses of the chat pages and ties each of them to the one `CHAT_FEATURE` object
 * through `featurePage`. The pages and the feature's start code are dynamic imports, so none of
 * them is loaded just by registering the routes.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

export const CHAT_FEATURE: Feature = {
  // Calling it again is cheap: a module that has been imported once is not evaluated a second
  // time.
  load: () => import('./chat.start'),
};

/**
 * Single chats have a segment of their own, `chat/chat/:id`, so `:id` can't catch `archive` or
 * `group-create`.
 */
const routes: Routes = [
  featurePage(CHAT_FEATURE, 'chat', 0, () =>
    import('./list/chat-overview/chat-overview.component').then(
      (file) => file.ChatOverviewComponent,
    ),
  ),
  featurePage(CHAT_FEATURE, 'chat/archive', 1, () =>
    import('./list/chat-archive-overview.component').then(
      (file) => file.ChatArchiveOverviewComponent,
    ),
  ),
  featurePage(CHAT_FEATURE, 'chat/chat/:id', 1, () =>
    import('./conversation/chat.component').then((file) => file.ChatComponent),
  ),
  featurePage(CHAT_FEATURE, 'chat/chat/:id/settings', 2, () =>
    import('./groups/chat-group-settings/chat-settings-page.component').then(
      (file) => file.ChatSettingsPageComponent,
    ),
  ),
  featurePage(
    CHAT_FEATURE,
    'chat/direct-create',
    1,
    () =>
      import('./groups/chat-direct-create.component').then(
        (file) => file.ChatDirectCreateComponent,
      ),
    { ignoreBack: true },
  ),
  featurePage(
    CHAT_FEATURE,
    'chat/group-create',
    1,
    () =>
      import('./groups/chat-group-create/chat-group-create.component').then(
        (file) => file.ChatGroupCreateComponent,
      ),
    { ignoreBack: true },
  ),
];

@NgModule({ imports: [RouterModule.forChild(routes)] })
export class ChatRoutingModule {}
