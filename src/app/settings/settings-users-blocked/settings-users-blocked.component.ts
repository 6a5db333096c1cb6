import { Component } from '@angular/core';

/** The users whom the user has blocked. */
@Component({ selector: 'zen-base-settings-users-blocked', template: '' })
export class SettingsUsersBlockedComponent {}
