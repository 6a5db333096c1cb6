import { Component } from '@angular/core';

/** Changes the password. */
@Component({ selector: 'zen-base-settings-change-password', template: '' })
export class SettingsChangePasswordComponent {}
