/*
 * Lays out one row from an icon, projected content and an optional note. The icon's file serves as
 * a CSS mask over a plain background, so only its shape counts and its colour is that of muted
 * text.
 */
import { Component, input } from '@angular/core';

/** The face of one link in a `zen-base-link-box`: an icon, what stands inside, and a note. */
@Component({
  selector: 'zen-base-link-row',
  template: `
    <span class="icon" [style.--picture]="'url(assets/icons/' + icon() + ')'"></span>
    <span class="text">
      <ng-content />
      @if (note()) {
        <span class="note">&ngsp;{{ note() }}</span>
      }
    </span>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: flex;
      min-height: var(--tap);
      align-items: center;
      padding: u(10) u(30);
      gap: u(20);
    }

    .icon {
      width: max(22px, #{u(44)});
      flex: none;
      aspect-ratio: 1;
      background: var(--color-text-muted);
      mask: var(--picture) center / contain no-repeat;
    }

    .text {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    .note {
      color: var(--color-text-muted);
      font-size: var(--text-small);
      white-space: nowrap;
    }
  `,
})
export class LinkRowComponent {
  /** A file in "assets/icons/". */
  readonly icon = input.required<string>();
  /**
   * Null, undefined and an empty text all leave the note out. It never breaks within itself, while
   * the text before it may wrap anywhere.
   */
  readonly note = input<string | null>();
}
