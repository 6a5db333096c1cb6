/*
 * Shows a spinner until the image element reports success or failure, then the picture or an error
 * text. Both events go through finish, which updates the status and informs the parent. The
 * enlarging itself is left to the directive on the frame.
 */
import { Component, effect, input, output, signal, viewChild } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { SpinnerComponent } from '../../status/spinner/spinner.component';
import { ZoomDirective } from './zoom.directive';

/** One picture of the gallery, that can be enlarged. */
@Component({
  selector: 'zen-base-gallery-picture',
  imports: [SpinnerComponent, TranslatePipe, ZoomDirective],
  template: `
    <div class="frame" [zenZoom]="picture">
      <img
        #picture
        draggable="false"
        [class.failed]="status() === 'failed'"
        [alt]="label()"
        [attr.fetchpriority]="isCurrent() ? 'high' : 'low'"
        [src]="image()"
        (load)="finish('ready')"
        (error)="finish('failed')"
      />
      @if (status() === 'loading') {
        <zen-base-spinner />
      } @else if (status() === 'failed') {
        <p>{{ 'something_wrong' | translate }}</p>
      }
    </div>
  `,
  styleUrl: './gallery-picture.component.scss',
})
export class GalleryPictureComponent {
  readonly image = input.required<string>();
  readonly label = input.required<string>();
  /**
   * Also gives this picture's download priority over the others.
   */
  readonly isCurrent = input(false);
  /** True once the picture is there, false when it can't be had. */
  readonly finished = output<boolean>();

  protected readonly status = signal<'loading' | 'ready' | 'failed'>('loading');

  private readonly _zoom = viewChild.required(ZoomDirective);

  constructor() {
    // Runs once at the start and again when isCurrent changes, so a picture that is left returns
    // to its normal size. The view query can be read here but would throw directly in the
    // constructor.
    effect(() => {
      if (!this.isCurrent()) {
        this._zoom().reset();
      }
    });
  }

  protected finish(status: 'ready' | 'failed'): void {
    this.status.set(status);
    this.finished.emit(status === 'ready');
  }
}
