import { Component, computed, inject, input } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { DatePipe } from '@core/i18n/date.pipe';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { ownerNameOf } from '../../../posts/post-content';

/** Who wrote a post, and when. A tap shows the person. */
@Component({
  selector: 'zen-base-post-owner',
  imports: [DatePipe, ProfileImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="owner"
      [disabled]="!owner() || owner()?.is_deleted"
      (click)="showOverlay()"
    >
      <zen-base-profile-image size="small" [disableAutoUser]="true" [ownerInfo]="owner()" />
      <span class="lines">
        <span class="name" [class.deleted]="owner()?.is_deleted">{{ name() }}</span>
        <span>
          {{ date() | date: 'EE, dd.MM.yyyy' }} {{ 'at' | translate }} {{ date() | date: 'HH:mm' }}
        </span>
      </span>
    </button>
  `,
  styleUrl: './post-owner.component.scss',
})
export class PostOwnerComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly owner = input.required<ContactRecord | null | undefined>();
  readonly date = input.required<string | Date>();

  protected readonly name = computed(() => {
    const owner_info = this.owner();
    const nameless = owner_info?.is_deleted ? this._translatePipe.transform('user_ex') : '';
    return ownerNameOf({ owner_info }) || nameless;
  });

  protected showOverlay(): void {
    this._contactService.contactDetailOverlay$.next(this.owner()?.id ?? null);
  }
}
