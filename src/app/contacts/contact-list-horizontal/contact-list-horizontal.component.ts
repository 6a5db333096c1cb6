import { Component, computed, input, output, signal } from '@angular/core';

import { Account } from '@core/account/account.model';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { ContactRecord } from '../contact.model';

/** So many are drawn at first, and more each time their end comes near: they may be thousands. */
const STEP = 50;

/** The people chosen so far, side by side. Its host takes out whom the user wants removed. */
@Component({
  selector: 'zen-base-contact-list-horizontal',
  imports: [PersonNamePipe, ProfileImageComponent, TranslatePipe],
  templateUrl: './contact-list-horizontal.component.html',
  styleUrl: './contact-list-horizontal.component.scss',
  // What begins in here scrolls the strip, and is no swipe of the page.
  host: { '(pointerdown)': '$event.stopPropagation()', '(touchmove)': '$event.stopPropagation()' },
})
export class ContactListHorizontalComponent {
  readonly contacts = input<readonly ContactRecord[] | null | undefined>([]);
  /** Stands first, and can't be removed. */
  readonly account = input<ContactRecord | Account | null>();
  /** True hides the marks by which people are removed. */
  readonly removeEnabled = input(false);
  readonly removeAccount = output<ContactRecord>();

  private readonly _drawnCount = signal(STEP);
  protected readonly others = computed(() =>
    (this.contacts() ?? [])
      .filter(({ id }) => id !== this.account()?.id)
      .slice(0, this._drawnCount()),
  );

  protected drawMore({ clientWidth, scrollLeft, scrollWidth }: Element): void {
    if (scrollLeft + 2 * clientWidth > scrollWidth) {
      this._drawnCount.update((count) => count + STEP);
    }
  }

  protected remove(event: Event, contact: ContactRecord): void {
    event.preventDefault();
    this.removeAccount.emit(contact);
  }
}
