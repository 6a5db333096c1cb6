/*
 * Checks that the title, the right side of the header and the hidden navigation follow the piece
 * that is on top. The editor and the picker over it claim the same places, and the editor's claims
 * must outlast the picker's. `open` builds the frame and the editor, and `frame` reads the three
 * values.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';

import { NavigationService } from '@core/navigation/navigation.service';
import { startCore } from '@testing/core-testing';
import { HeaderComponent } from '../../frame/header/header.component';
import { NavigationComponent } from '../../frame/navigation/navigation.component';
import { HeaderRightContentDirective } from './header-content.directives';
import { hideNavigation, showTitle } from './page-frame';

@Component({
  selector: 'zen-picker',
  imports: [HeaderRightContentDirective],
  template: '<span *headerRightContent>Apply</span>',
})
class PickerComponent {
  constructor() {
    showTitle(() => ({ text: 'Choose' }));
    hideNavigation();
  }
}

@Component({
  imports: [HeaderRightContentDirective, PickerComponent],
  template: `
    <span *headerRightContent>Save</span>
    @if (isPicking()) {
      <zen-picker />
    }
  `,
})
class EditorComponent {
  readonly isPicking = signal(false);
  readonly title = signal('Edit');

  constructor() {
    showTitle(() => ({ text: this.title() }));
    hideNavigation();
  }
}

describe('The frame around a page', () => {
  function open() {
    startCore();
    TestBed.inject(Router).resetConfig([
      { path: 'closed', canActivate: [() => false], children: [] },
    ]);
    TestBed.createComponent(NavigationComponent);
    const header = TestBed.createComponent(HeaderComponent).nativeElement as HTMLElement;
    const editor = TestBed.createComponent(EditorComponent);
    const frame = () => {
      // The claims are set in effects, so what is read below is up to date only after a tick.
      TestBed.tick();
      const [title, right] = ['h1', '.right'].map(
        (part) => header.querySelector(part)?.textContent,
      );
      return [title, right, TestBed.inject(NavigationService).hidden];
    };
    return { editor, frame };
  }

  it('comes back to the page when a piece over it ends, and is empty after the page', () => {
    const { editor, frame } = open();
    expect(frame()).toEqual(['Edit', 'Save', true]);

    editor.componentInstance.isPicking.set(true);
    frame();
    // Changed while the picker is on top: the new text stays unseen, and shows once the picker has
    // ended.
    editor.componentInstance.title.set('Edit more');
    expect(frame()).toEqual(['Choose', 'Apply', true]);
    editor.componentInstance.isPicking.set(false);
    expect(frame()).toEqual(['Edit more', 'Save', true]);

    editor.destroy();
    // Undefined means that the elements themselves are gone, not just their text.
    expect(frame()).toEqual([undefined, undefined, false]);
  });

  it.each(['/closed', '/nowhere'])('stays as it was when %s does not open', async (address) => {
    const { frame } = open();
    frame();
    // The guard makes the first address resolve to false, while the second matches no route and
    // rejects, hence the `catch`.
    await TestBed.inject(Router)
      .navigateByUrl(address)
      .catch(() => false);
    expect(frame()).toEqual(['Edit', 'Save', true]);
  });
});
