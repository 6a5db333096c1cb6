import { Service } from '@angular/core';

import './chat.texts';

/** Keeps the chats of the user. */
@Service()
export class ChatService {
  init(): void {
    // Nothing to prepare yet.
  }
}
