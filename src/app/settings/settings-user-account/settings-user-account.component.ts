import { Component } from '@angular/core';

/** The profile of the user. */
@Component({ selector: 'zen-base-settings-user-account', template: '' })
export class SettingsUserAccountComponent {}
