import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, Subject, switchAll, timer } from 'rxjs';

import { FileTransferService } from '@core/bridge/files/file-transfer.service';
import { OverlayDownloadComponent } from '../../../frame/overlay/overlay-download.component';
import { SwipeDirective } from '../../../touch/swipe.directive';
import { GalleryPictureComponent } from './gallery-picture.component';

/** How long (ms) the thumbnails wait after the last picture, so that not all is drawn at once. */
const THUMBNAILS_DELAY = 100;

/** Shows pictures over the whole screen, one at a time. */
@Component({
  selector: 'zen-base-gallery',
  imports: [GalleryPictureComponent, OverlayDownloadComponent, SwipeDirective],
  templateUrl: './gallery.component.html',
  styleUrl: './gallery.component.scss',
  host: {
    tabindex: '-1',
    '(keydown.arrowleft)': 'show(shown() - 1)',
    '(keydown.arrowright)': 'show(shown() + 1)',
  },
})
export class GalleryComponent {
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _fileTransferService = inject(FileTransferService);

  /** The addresses of the pictures. */
  readonly images = input<readonly string[]>([]);
  /** The place of the picture to show. */
  readonly current = input<number | null>();
  /** Each true on it downloads the shown picture. */
  readonly requestDownload = input(new Subject<boolean>());

  protected readonly shown = linkedSignal(() => this.current() ?? 0);
  protected readonly imagesLoaded = signal(false);
  protected readonly missing = signal<readonly string[]>([]);

  private readonly _thumbnails = viewChildren<ElementRef<HTMLElement>>('thumbnail');
  private _finishedCount = 0;

  constructor() {
    toObservable(this.requestDownload)
      .pipe(switchAll(), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this._download());
    effect(() => {
      const thumbnail = this._thumbnails()[this.shown()]?.nativeElement;
      thumbnail?.scrollIntoView({ behavior: 'smooth', block: 'nearest', inline: 'center' });
    });
    this._takeFocus();
  }

  protected show(index: number): void {
    if (index in this.images()) {
      this.shown.set(index);
    }
  }

  protected finish(image: string, isLoaded: boolean): void {
    if (!isLoaded) {
      this.missing.update((missing) => [...missing, image]);
    }
    this._finishedCount += 1;
    if (this._finishedCount >= this.images().length) {
      timer(THUMBNAILS_DELAY)
        .pipe(takeUntilDestroyed(this._destroyRef))
        .subscribe(() => this.imagesLoaded.set(true));
    }
  }

  protected labelOf(index: number): string {
    return `${index + 1} / ${this.images().length}`;
  }

  private _download(): void {
    const image = this.images()[this.shown()];
    if (image) {
      this._fileTransferService.download(image);
    }
  }

  /** Takes the focus, so that the arrow keys work at once, and gives it back at the end. */
  private _takeFocus(): void {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const opener = document.activeElement as HTMLElement | null;
    afterNextRender(() => element.focus({ preventScroll: true }));
    this._destroyRef.onDestroy(() => opener?.focus({ preventScroll: true }));
  }
}
