/*
 * Lays out the buttons in their variants on two pages, one for those with texts and one mostly for
 * those with signs, and hands each page to `itLooksRight` under a name of its own. The pages bind
 * no outputs, as only the looks matter. The providers are set on the outer `describe`, so they are
 * in place before each test of both groups. A new variant belongs into one of the templates, where
 * it changes that page's picture.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { SettingsService } from '@core/settings/settings.service';
import { itLooksRight } from '@testing/gallery';
import { NOTIFICATION_COUNT } from '../../frame/header/header-extras';
import { ButtonComponent } from './button.component';
import { ButtonsComponent } from './buttons.component';
import { CreateButtonComponent } from './create/create-button.component';
import { NavigationCreateButtonComponent } from './create/navigation-create-button.component';
import { HeaderCloseButtonComponent } from './header/header-close-button.component';
import { HeaderCreateButtonComponent } from './header/header-create-button.component';
import { HeaderMenuButtonComponent } from './header/header-menu-button.component';
import { TopMenuIconComponent } from './header/top-menu-icon.component';
import { ProgressButtonComponent } from './progress/progress-button.component';

/**
 * Has every optional part that changes the look: a second line and the dark style. Beside `SAVE`
 * it shows a dark and a normal button with sublines in one row.
 */
const BACK = { id: 'back', text: 'Back', subline: 'Without saving', is_dark: true };
const SAVE = { id: 'save', text: 'Save', subline: 'And back' };

/**
 * The same pair stands here active, inactive and as navigation, so that the three can be compared.
 * The progress button is shown idle, submitting and at 40 percent. The navigation row is fixed to
 * the lower edge of the window across its full width, outside the grid, so it takes no part in the
 * grid's gaps.
 */
@Component({
  imports: [ButtonsComponent, ProgressButtonComponent],
  template: `
    <div class="grid p-3" style="gap: 14px">
      <zen-base-buttons class="focused" [buttons]="[submit]" />
      <zen-base-buttons [buttons]="[cancel, submit]" />
      <zen-base-buttons [buttons]="[back, save]" />
      <zen-base-buttons [active]="false" [buttons]="[back, save]" />
      <zen-base-buttons [buttons]="[long, submit]" />
      <zen-base-progress-button text="Translate content" />
      <zen-base-progress-button text="Translate content" [submitting]="true" />
      <zen-base-progress-button text="Upload files" [primary]="true" />
      <zen-base-progress-button text="Upload files" [primary]="true" [submitting]="true" />
      <zen-base-progress-button text="Upload files" [primary]="true" [progress]="40" />
    </div>
    <zen-base-buttons class="bottom" [navigation]="true" [buttons]="[back, save]" />
  `,
  styles: `
    .bottom {
      position: fixed;
      inset: auto 0 0;
    }
  `,
})
class TextButtonsComponent {
  readonly back = BACK;
  readonly save = SAVE;
  readonly cancel = { id: 'cancel', text: 'Cancel', is_dark: true };
  /**
   * It needs no `is_submit`, as there is no form around it whose Enter key could tap it.
   */
  readonly submit = { id: 'submit', text: 'Send' };
  /**
   * Its first word has 23 letters and no space to break at, which puts the equal widths to the
   * test beside the short `Send`.
   */
  readonly long = { id: 'long', text: 'Datenschutzbestimmungen ablehnen', is_dark: true };
}

/**
 * The first rows vary one base button by type, size, elevation and state. Where the background is
 * `transparent` or white, the content brings its own text colour in a `span`, since the button has
 * no input for one. The buttons that open something appear closed and open. The second menu icon
 * turns its notifications off, so it stays without a badge although the count is 1.
 */
@Component({
  imports: [
    ButtonComponent,
    CreateButtonComponent,
    HeaderCloseButtonComponent,
    HeaderCreateButtonComponent,
    HeaderMenuButtonComponent,
    NavigationCreateButtonComponent,
    TopMenuIconComponent,
  ],
  template: `
    <div class="grid p-4" style="gap: 22px">
      <div class="row wrap align-items-center" style="gap: 16px">
        <zen-base-button>Normal</zen-base-button>
        <zen-base-button elevation="light" [disabled]="true">Disabled</zen-base-button>
        <zen-base-button elevation="medium">Medium</zen-base-button>
        <zen-base-button elevation="high" [loading]="true">Loading</zen-base-button>
        <zen-base-button [innerBorder]="true">Border</zen-base-button>
      </div>
      <div class="row wrap align-items-center" style="gap: 24px">
        <zen-base-button type="round" size="small">1</zen-base-button>
        <zen-base-button type="round" class="focused">2</zen-base-button>
        <zen-base-button type="round" size="large" [loading]="true">3</zen-base-button>
        <zen-base-button type="round" size="x-large" elevation="medium">4</zen-base-button>
        <zen-base-button type="round" backgroundColor="transparent" [innerBorder]="true">
          <span style="color: black">5</span>
        </zen-base-button>
      </div>
      <div class="row">
        <zen-base-button type="square" size="small">Events</zen-base-button>
        <zen-base-button type="square" size="small" backgroundColor="#fff">
          <span style="color: var(--style_btn_colored_bg)">Resources</span>
        </zen-base-button>
      </div>
      <zen-base-button type="square" size="full-width">Full width</zen-base-button>
      <div class="row align-items-center">
        <zen-base-header-menu-button />
        <zen-base-header-create-button />
        <zen-base-header-create-button [active]="true" />
        <zen-base-header-close-button />
        <zen-base-top-menu-icon />
        <zen-base-top-menu-icon [active]="true" [showNotifications]="false" />
      </div>
      <div class="row align-items-center" style="gap: 12px">
        <zen-base-navigation-create-button /> Add a question
        <zen-base-navigation-create-button [small]="true" />
        <zen-base-navigation-create-button [closed]="false" />
      </div>
      <zen-base-create-button />
      <zen-base-create-button background="#c8553d" />
    </div>
  `,
})
class IconButtonsComponent {}

describe('The family of buttons', () => {
  // Runs ahead of the tests in the nested groups too, so neither has to provide anything itself.
  beforeEach(() => {
    // The menu icon calls the count like a signal, for which a plain function returning 1 is
    // enough. A fixed count and a fixed colour keep the pictures independent of real notifications
    // and settings.
    TestBed.configureTestingModule({
      providers: [
        { provide: NOTIFICATION_COUNT, useValue: () => 1 },
        { provide: SettingsService, useValue: { colors: { button_background: '#2f7d6b' } } },
      ],
    });
  });

  // The name tells the two pages apart, so it has to differ from the one below.
  describe('with texts', () => itLooksRight('buttons', TextButtonsComponent));
  describe('with icons', () => itLooksRight('icon-buttons', IconButtonsComponent));
});
