import { Component, input, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { NewsPost } from '../../news.model';

/** Tells the editors of a post how many have read it, and offers what they can do with it. */
@Component({
  selector: 'zen-base-detail-post-edit-bar',
  imports: [StateIconComponent, TranslatePipe],
  templateUrl: './detail-post-edit-bar.component.html',
  styleUrl: './detail-post-edit-bar.component.scss',
})
export class DetailPostEditBarComponent {
  readonly post = input<NewsPost | null>();

  readonly infoClick = output<Event>();
  readonly deleteClick = output<Event>();
  readonly cloneClick = output<Event>();
  readonly editClick = output<Event>();
}
