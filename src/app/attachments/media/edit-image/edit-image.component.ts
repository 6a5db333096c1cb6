import {
  Component,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type Cropper from 'cropperjs';
import {
  defer,
  finalize,
  forkJoin,
  from,
  fromEvent,
  map,
  NEVER,
  Observable,
  of,
  switchMap,
  tap,
} from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { MissingCodeService } from '@shell/frame/history/missing-code.service';
import { LoadFailureComponent } from '@shell/page/loading/load-failure.component';
import { Loading } from '@shell/page/loading/loading';
import { ButtonComponent } from '@shell/widgets/buttons/button.component';
import { SpinnerComponent } from '@shell/widgets/status/spinner/spinner.component';
import { ImageCrop } from '../../attachment.model';
import '../../attachments.texts';
import { EditImageContext, ImageService } from '../../image.service';

/** Pixels. Phones of some years ago draw nothing on a larger canvas, and their cameras take larger photos. */
const LONGEST_SIDE = 4096;
const OPTIONS: Cropper.Options<HTMLImageElement> = {
  background: false,
  rotatable: false,
  scalable: false,
  zoomable: false,
  viewMode: 1,
  // It would scale the picture's old place, and so push it off the middle when the screen is turned.
  restore: false,
  checkCrossOrigin: false,
  // The browser turns a photo upright by itself.
  checkOrientation: false,
};

/**
 * Lets the user choose a part of a picture: of a `file`, of a `url`, or of a stored one (`imageId`
 * with `imageContext`). The host shows it in an overlay and closes that, also when it is dismissed:
 *
 * ```html
 * <ng-template modalOverlay="black" (dismissed)="close()">
 *   <zen-base-overlay-close (click)="close()" />
 *   <zen-base-edit-image [file]="file" [initialAspectRatio]="1" (imageCrop)="take($event)" />
 * </ng-template>
 * ```
 *
 * `fileFromDataUrl` makes a file of the crop's `base64`.
 */
@Component({
  selector: 'zen-base-edit-image',
  imports: [ButtonComponent, LoadFailureComponent, SpinnerComponent, TranslatePipe],
  templateUrl: './edit-image.component.html',
  styleUrl: './edit-image.component.scss',
  // The crop widget makes its elements itself, and its styles must reach them.
  encapsulation: ViewEncapsulation.None,
})
export class EditImageComponent {
  private readonly _imageService = inject(ImageService);
  private readonly _missingCodeService = inject(MissingCodeService);

  readonly url = input<string | null>();
  readonly file = input<Blob | null>();
  readonly imageId = input<number | null>();
  readonly imageContext = input<EditImageContext | null>();
  readonly fixedAspectRatio = input<number | null>(null);
  /** When false, the box starts free, and a button fixes it. */
  readonly fixedAspectRatioOnly = input(true);
  readonly initialAspectRatio = input(16 / 9);
  readonly imageCrop = output<ImageCrop>();

  private readonly _area = viewChild.required<ElementRef<HTMLElement>>('area');
  protected readonly cropper = new Loading<Cropper>();
  protected readonly isRatioFixed = signal(false);

  constructor() {
    effect(() => {
      const cropper$ = this._cropper$(this.url(), this.file(), this._stored$());
      untracked(() => this.cropper.load(cropper$));
    });
  }

  protected fixRatio(cropper: Cropper, isFixed: boolean): void {
    this.isRatioFixed.set(isFixed);
    cropper.setAspectRatio(isFixed ? (this.fixedAspectRatio() ?? this.initialAspectRatio()) : NaN);
  }

  protected apply(cropper: Cropper): void {
    const shown = cropper.getCanvasData();
    const box = cropper.getCropBoxData();
    // A JPEG knows nothing transparent, and would make it black.
    const canvas = cropper.getCroppedCanvas({
      fillColor: '#fff',
      maxWidth: LONGEST_SIDE,
      maxHeight: LONGEST_SIDE,
    });
    this.imageCrop.emit({
      left: ((box.left - shown.left) / shown.width) * 100,
      top: ((box.top - shown.top) / shown.height) * 100,
      width: (box.width / shown.width) * 100,
      height: (box.height / shown.height) * 100,
      base64: canvas.toDataURL('image/jpeg'),
    });
  }

  private _stored$(): Observable<string> {
    const id = this.imageId();
    const context = this.imageContext();
    return id && context
      ? defer(() => this._imageService.imageBase64$(id, context)).pipe(map(({ image }) => image))
      : NEVER;
  }

  /** Delivers the widget when it is ready, and keeps it until the subscription ends. */
  private _cropper$(
    url: string | null | undefined,
    file: Blob | null | undefined,
    stored$: Observable<string>,
  ): Observable<Cropper> {
    return defer(() => {
      const objectUrl = file && !url ? URL.createObjectURL(file) : null;
      const address = url || objectUrl;
      const image$ = (address ? of(address) : stored$).pipe(switchMap(loadImage));
      const library$ = from(import('cropperjs')).pipe(
        tap({ error: () => void this._missingCodeService.offerNewVersion() }),
      );
      return forkJoin([library$, image$]).pipe(
        switchMap(([library, image]) => this._show$(library.default, image)),
        finalize(() => objectUrl && URL.revokeObjectURL(objectUrl)),
      );
    });
  }

  private _show$(Widget: typeof Cropper, image: HTMLImageElement): Observable<Cropper> {
    return new Observable((subscriber) => {
      this._area().nativeElement.replaceChildren(image);
      // Listens before the widget does, which forgets the chosen part at a new size.
      const turns = fromEvent(window, 'resize').subscribe(() => {
        const part = cropper.getData();
        // The old box would hold the picture at its old size and place.
        cropper.clear();
        requestAnimationFrame(() => cropper.crop().setData(part));
      });
      const cropper = new Widget(image, {
        ...OPTIONS,
        initialAspectRatio: this.fixedAspectRatioOnly() ? NaN : this.initialAspectRatio(),
        ready: () => {
          if (this.fixedAspectRatioOnly()) {
            this.fixRatio(cropper, true);
          }
          subscriber.next(cropper);
        },
      });
      return () => {
        turns.unsubscribe();
        cropper.destroy();
      };
    });
  }
}

function loadImage(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = reject;
    Object.assign(image, { alt: '', crossOrigin: 'anonymous', src: address });
  });
}
