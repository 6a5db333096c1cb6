import { Service } from '@angular/core';

/** Keeps the chats of the user. */
@Service()
export class ChatService {
  init(): void {
    // Nothing to prepare yet.
  }
}
