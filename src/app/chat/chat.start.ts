import { inject } from '@angular/core';

import { ChatService } from './chats/chat.service';

export function start(): void {
  inject(ChatService).init();
}
