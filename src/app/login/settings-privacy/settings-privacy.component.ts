import { Component } from '@angular/core';

/** The privacy policies and the answers to them. */
@Component({ selector: 'zen-base-settings-privacy', template: '' })
export class SettingsPrivacyComponent {}
