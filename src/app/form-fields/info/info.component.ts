import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { Nl2brPipe } from '@shell/widgets/text/nl2br.pipe';
import { SafeLinksDirective } from '@shell/widgets/text/safe-links.directive';
import { FileRowsComponent } from '../files/file-rows.component';
import { PictureTilesComponent } from '../files/picture-tiles.component';
import { InfoValues } from '../form-field.model';

/** A text with pictures and files for those who fill in the form; it takes no answer. */
@Component({
  selector: 'zen-base-form-components-info',
  imports: [FileRowsComponent, Nl2brPipe, PictureTilesComponent, SafeLinksDirective, TranslatePipe],
  template: `
    @if ((translation() ?? item()).content; as content) {
      <div class="text" zenSafeLinks [innerHTML]="content | nl2br"></div>
    }
    @if (item().images?.length || item().attachments?.length) {
      <div class="files">
        <zen-base-form-components-picture-tiles [stored]="item().images" />
        @if (item().attachments?.length) {
          <div>
            <p class="heading">{{ 'file_plural' | translate }}:</p>
            <zen-base-form-components-file-rows [stored]="item().attachments" [isWrapping]="true" />
          </div>
        }
      </div>
    }
  `,
  styleUrl: './info.component.scss',
})
export class FormComponentInfoComponent {
  readonly item = input.required<InfoValues>();
  /** Only its text counts; pictures and files are the same in every language. */
  readonly translation = input<InfoValues | null>();
}
