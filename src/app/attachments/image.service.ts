import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';

import { ApiService } from '@core/server/api.service';

/** What a stored image belongs to. */
export const EditImageContext = {
  post: 'post',
  attachment: 'attachment',
  appreciation: 'appreciation',
  user: 'user',
} as const;
export type EditImageContext = (typeof EditImageContext)[keyof typeof EditImageContext];

export interface ImagePreview {
  /** A data URL. */
  readonly image: string;
  /** Where the server keeps the image. */
  readonly url: string;
}

/** Gets images from the server in a form that can be shown and edited at once. */
@Service()
export class ImageService {
  private readonly _apiService = inject(ApiService);

  /** The picture of a chosen file, also of one that the browser can't draw. */
  imagePreview$(file: File): Observable<ImagePreview> {
    const form = new FormData();
    form.append('image', file, file.name);
    return this._apiService.post$('/image_preview', form, this._apiService.multipartHeaders());
  }

  /** A stored image as a data URL, which can be drawn into a canvas. */
  imageBase64$(
    image_id: number,
    context: EditImageContext,
  ): Observable<Pick<ImagePreview, 'image'>> {
    return this._apiService.get$('/image_base64/', { image_id, context });
  }
}
