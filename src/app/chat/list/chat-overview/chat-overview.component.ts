import { Component } from '@angular/core';

/** All chats of the user. */
@Component({ selector: 'zen-chat-zentory-overview', template: '' })
export class ChatOverviewComponent {}
