import { Component, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '../../text/truncate.pipe';
import { ProfileImageComponent } from '../profile-image/profile-image.component';

/** A colleague as a row of a list. */
@Component({
  selector: 'zen-base-contact-list-item',
  imports: [ProfileImageComponent, TranslatePipe, TruncatePipe],
  templateUrl: './contact-list-item.component.html',
  styleUrl: './contact-list-item.component.scss',
})
export class ContactListItemComponent {
  readonly contact = input.required<ContactRecord>();
  /** Stands in place of the position and the slogan. */
  readonly subline = input<string | null>();
}
