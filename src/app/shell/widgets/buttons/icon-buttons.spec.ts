/*
 * Renders the five buttons that show a sign instead of a text and checks what they have in common:
 * a click on the inner button arrives at the host once, and the target is large enough. The
 * floating plus gets a second test for the area around it.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type {} from '@vitest/browser-playwright';
import { userEvent } from 'vitest/browser';

import { CreateButtonComponent } from './create/create-button.component';
import { HeaderCloseButtonComponent } from './header/header-close-button.component';
import { HeaderCreateButtonComponent } from './header/header-create-button.component';
import { HeaderMenuButtonComponent } from './header/header-menu-button.component';
import { TopMenuIconComponent } from './header/top-menu-icon.component';

@Component({
  imports: [
    CreateButtonComponent,
    HeaderCloseButtonComponent,
    HeaderCreateButtonComponent,
    HeaderMenuButtonComponent,
    TopMenuIconComponent,
  ],
  template: `
    <zen-base-create-button (click)="taps.push('create')" />
    <zen-base-header-close-button (click)="taps.push('close')" />
    <zen-base-header-create-button (click)="taps.push('header create')" />
    <zen-base-header-menu-button (click)="taps.push('menu')" />
    <zen-base-top-menu-icon (click)="taps.push('top menu')" />
  `,
})
class PageComponent {
  /**
   * Collects the taps of all five, so a missing, doubled or misplaced report shows in one
   * comparison.
   */
  readonly taps: string[] = [];
}

describe('The buttons with a sign', () => {
  it('report a tap once, each at least a thumb wide', async () => {
    const fixture = TestBed.createComponent(PageComponent);
    const { taps } = fixture.componentInstance;
    await fixture.whenStable();
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];

    // Clicks the inner buttons, while the page listens on the hosts, so each click has to bubble.
    // A component that also had an output called `click` would be at risk of reporting twice.
    buttons.forEach((button) => button.click());

    expect(taps).toEqual(['create', 'close', 'header create', 'menu', 'top menu']);
    // Width and height go into one list, ten numbers for five buttons, so the smallest side of any
    // of them decides.
    const sides = buttons.flatMap(({ clientWidth, clientHeight }) => [clientWidth, clientHeight]);
    expect(Math.min(...sides)).toBeGreaterThanOrEqual(44);
  });

  it('leave the page beside the floating plus alone', async () => {
    const { taps } = TestBed.createComponent(PageComponent).componentInstance;

    // The position counts from the corner of the host, where the round button doesn't reach. The
    // force lets the click go ahead even if the host doesn't receive it.
    await userEvent.click(document.querySelector('zen-base-create-button')!, {
      force: true,
      position: { x: 5, y: 5 },
    });

    expect(taps).toEqual([]);
  });
});
