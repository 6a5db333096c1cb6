import { Component } from '@angular/core';

/** One chat with its messages. */
@Component({ selector: 'zen-chat', template: '' })
export class ChatComponent {}
