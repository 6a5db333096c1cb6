import { Component } from '@angular/core';

// Part of the code, because an icon file can't be fetched while the connection is down.
const styles = `
  :host {
    display: block;
  }

  svg {
    display: block;
    width: 100%;
    height: 100%;
  }
`;

@Component({
  selector: 'zen-disconnected-icon',
  templateUrl: '../../../../../public/assets/icons/disconnected.svg',
  styles,
  host: { 'aria-hidden': 'true' },
})
export class DisconnectedIconComponent {}

@Component({
  selector: 'zen-close-icon',
  templateUrl: '../../../../../public/assets/icons/close.svg',
  styles,
  host: { 'aria-hidden': 'true' },
})
export class CloseIconComponent {}
