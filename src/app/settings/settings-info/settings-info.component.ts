import { Component } from '@angular/core';

/** What the app is and who makes it. */
@Component({ selector: 'zen-base-settings-zentory', template: '' })
export class SettingsInfoComponent {}
