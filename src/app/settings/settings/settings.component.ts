import { Component } from '@angular/core';

/** The way to all settings of the user. */
@Component({ selector: 'zen-base-settings', template: '' })
export class SettingsComponent {}
