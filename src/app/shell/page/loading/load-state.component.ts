import { Component, input } from '@angular/core';

import { LoadingItemComponent } from '../../widgets/status/loading-item/loading-item.component';
import { NoContentComponent } from '../../widgets/status/no-content/no-content.component';
import { LoadFailureComponent } from './load-failure.component';
import { Loading } from './loading';

/** Stands below what a page loads, and draws that it is loading, has failed, or is empty. */
@Component({
  selector: 'zen-base-load-state',
  imports: [LoadFailureComponent, LoadingItemComponent, NoContentComponent],
  template: `
    @if (loading().status() === 'loading') {
      <zen-base-loading-item class="circle" />
    } @else if (loading().status() === 'failed') {
      <zen-base-load-failure (retry)="loading().load()" />
    } @else if (isEmpty()) {
      <zen-base-no-content><ng-content /></zen-base-no-content>
    }
  `,
  styles: `
    @use 'unit' as *;

    :host {
      display: block;
    }

    .circle {
      margin: u(85) auto;
    }
  `,
  host: { '[attr.aria-busy]': "loading().status() === 'loading'" },
})
export class LoadStateComponent {
  readonly loading = input.required<Pick<Loading, 'status'> & { load(): void }>();
  /** Shows what stands inside, once the loading is over. */
  readonly isEmpty = input(false);
}
