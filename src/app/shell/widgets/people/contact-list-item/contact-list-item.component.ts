/*
 * Defines what a list row needs to know of a person, and the component that passes it on to its
 * template. Name and picture fields come from `PersonRecord`; the rest is added here.
 */
import { Component, input } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { TruncatePipe } from '../../text/truncate.pipe';
import { PersonNamePipe } from '../person-name.pipe';
import { PersonRecord, ProfileImageComponent } from '../profile-image/profile-image.component';

export interface ListedPerson extends PersonRecord {
  /**
   * `PersonRecord` has no id; a list can track its rows by this one.
   */
  readonly id: number;
  readonly position?: string | null;
  readonly slogan?: string | null;
  readonly is_absent?: boolean;
}

/** A colleague as a row of a list. */
@Component({
  selector: 'zen-base-contact-list-item',
  imports: [PersonNamePipe, ProfileImageComponent, TranslatePipe, TruncatePipe],
  templateUrl: './contact-list-item.component.html',
  styleUrl: './contact-list-item.component.scss',
})
export class ContactListItemComponent {
  /**
   * Has no value until the parent binds it, and reading it earlier throws.
   */
  readonly contact = input.required<ListedPerson>();
  /** Stands in place of the position and the slogan. */
  readonly subline = input<string | null>();
}
