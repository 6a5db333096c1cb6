/*
 * Shows a post's owner and date inside a button and, on a tap, sends the owner's id to the contact
 * service's overlay stream. The button is disabled without an owner or when the owner is marked as
 * deleted.
 */
import { Component, inject, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { OwnerShortInfoComponent } from '@shell/widgets/people/owner-short-info/owner-short-info.component';

/** Who wrote a post, and when. A tap shows the person. */
@Component({
  selector: 'zen-base-post-owner',
  imports: [OwnerShortInfoComponent],
  template: `
    <button
      type="button"
      class="owner"
      [disabled]="!owner() || owner()?.is_deleted"
      (click)="showOverlay()"
    >
      <zen-base-owner-short-info
        dayFormat="EE, dd.MM.yyyy"
        [owner]="owner() ?? {}"
        [date]="date()"
      />
    </button>
  `,
  styles: ':host { display: block; } .owner { display: block; min-height: var(--tap); }',
})
export class PostOwnerComponent {
  private readonly _contactService = inject(ContactService);

  /**
   * The binding is required, but its value may be missing; the template then passes an empty
   * object on.
   */
  readonly owner = input.required<ContactRecord | null | undefined>();
  readonly date = input.required<string | Date>();

  protected showOverlay(): void {
    this._contactService.contactDetailOverlay$.next(this.owner()?.id ?? null);
  }
}
