/*
 * Runs `init` of both chat services; since `start` calls `inject`, it needs an injection context.
 */
import { inject } from '@angular/core';

import { ChatService } from './chats/chat.service';
import { ChatShareService } from './composer/chat-share.service';

export function start(): void {
  inject(ChatService).init();
  inject(ChatShareService).init();
}
