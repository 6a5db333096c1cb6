import { Component, computed, input, linkedSignal } from '@angular/core';

/**
 * A picture that covers the box which its host gives it, and falls back on a placeholder:
 * `<zen-base-image [src]="url" placeholder="assets/…" alt="" />`.
 */
@Component({
  selector: 'zen-base-image',
  template: `
    @if (address(); as address) {
      <img [attr.loading]="loading()" [alt]="alt()" [src]="address" (error)="hasFailed.set(true)" />
    }
  `,
  styles: `
    :host,
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class ImageComponent {
  readonly src = input<string | null>();
  readonly placeholder = input<string | null>();
  readonly alt = input('zentory image');
  readonly loading = input<'lazy' | 'eager'>('lazy');

  protected readonly hasFailed = linkedSignal({ source: this.src, computation: () => false });
  protected readonly address = computed(() => {
    const src = this.src() ?? '';
    return src.length > 1 && !this.hasFailed() ? src : this.placeholder();
  });
}
