/*
 * Shows the info text for the user's language with a link after it. The template places the link
 * by `isLinkInline`: it either continues the last paragraph and ends with a full stop, or stands
 * in its own.
 */
import { Component, inject } from '@angular/core';

import { TranslateService } from '@core/i18n/translate.service';
import { RoutePaths } from '@core/route-paths';
import { showTitle } from '@shell/page/slots/page-frame';
import { INFO_TEXTS } from './info-texts';

/** What Zentory is, and who runs it. */
@Component({
  selector: 'zen-base-settings-zentory',
  template: `
    @if (text) {
      <h1 class="heading">{{ text.heading }}</h1>
      @for (
        paragraph of text.paragraphs.slice(0, text.isLinkInline ? -1 : undefined);
        track $index
      ) {
        <p>{{ paragraph }}</p>
      }
      <p>
        {{ text.isLinkInline ? text.paragraphs.at(-1) : '' }} {{ text.more }}
        <a class="link" target="_blank" rel="noopener" [href]="'https://' + site">{{ site }}</a>{{
          text.isLinkInline ? '.' : ''
        }}
      </p>
    }
  `,
  styles: `
    @use '../settings-page' as *;

    :host {
      @include settings-page;
    }

    .heading {
      font-size: var(--text-title);
    }

    .link {
      text-decoration: underline;
    }
  `,
})
export class SettingsInfoComponent {
  /**
   * Looked up once, when the component is created. It is undefined for a language without an
   * entry, and the template then shows nothing.
   */
  protected readonly text = INFO_TEXTS[inject(TranslateService).language ?? ''];
  /**
   * Without a scheme, because it is also the visible text of the link; the template puts the
   * scheme in front for `href`.
   */
  protected readonly site = 'www.zentory.example';

  constructor() {
    showTitle(() => ({ text: 'Zentory', backLink: RoutePaths.appSettings }));
  }
}
