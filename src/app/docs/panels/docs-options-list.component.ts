import { Component, input } from '@angular/core';

/** One row of a `zen-docs-options-list`. */
@Component({
  selector: 'zen-docs-option',
  template: `
    <button type="button" class="option">
      <ng-content />
      @if (note()) {
        <span class="note">{{ note() }}</span>
      }
    </button>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: block;
      border-bottom: 1px solid var(--color-border);
    }

    .option {
      position: relative;
      display: grid;
      width: 100%;
      min-height: var(--tap);
      padding: u(22) u(60) u(22) 0;
      font-size: var(--text-large);
      overflow-wrap: anywhere;
      text-align: start;

      &::after {
        position: absolute;
        top: 50%;
        right: u(8);
        color: var(--color-text-muted);
        content: '→' / '';
        translate: 0 -50%;
      }
    }

    .note {
      color: var(--color-text-muted);
      font-size: var(--text-small);
    }
  `,
  host: { role: 'listitem' },
})
export class DocsOptionComponent {
  /** A second, smaller line. */
  readonly note = input<string | null>();
}

/** What can be done with a file or folder. The host takes the taps on the rows. */
@Component({
  selector: 'zen-docs-options-list',
  template: '<ng-content />',
  styles: ':host { display: block; }',
  host: { role: 'list' },
})
export class DocsOptionsListComponent {}
