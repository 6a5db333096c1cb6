import { Component } from '@angular/core';

/** The news of all channels: the start page. */
@Component({ selector: 'zen-base-channel', template: '' })
export class ChannelComponent {}
