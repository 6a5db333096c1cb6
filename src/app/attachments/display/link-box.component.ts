import { Component, input } from '@angular/core';

/**
 * A titled frame in the colour `--link-box-color`. In it stand list items, each with a link or button
 * around a `zen-base-link-row`.
 */
@Component({
  selector: 'zen-base-link-box',
  template: `
    @if (heading()) {
      <h2 class="heading">{{ heading() }}</h2>
    }
    <ul>
      <ng-content />
    </ul>
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: block;
      overflow: hidden;
      padding: u(10) 0;
      border: max(1px, #{u(2)}) solid var(--link-box-color);
      border-radius: var(--radius);
    }

    .heading {
      padding: u(14) u(30) u(10);
      color: var(--link-box-color);
      font-size: var(--text-normal);
    }
  `,
})
export class LinkBoxComponent {
  readonly heading = input<string | null>();
}
