import { inject } from '@angular/core';

import { ChatService } from './chat.service';

export function start(): void {
  inject(ChatService).init();
}
