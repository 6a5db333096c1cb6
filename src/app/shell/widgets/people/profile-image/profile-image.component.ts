import {
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { ProfileService } from '@core/account/profile.service';

/** What is read of a person: the own account, a contact and the author of a post all have it. */
export interface PersonRecord {
  readonly first_name?: string | null;
  readonly last_name?: string | null;
  readonly shortcut?: string | null;
  readonly profile_image_url?: string | null;
  readonly detail_profile_image_url?: string | null;
}

/** A person's round picture, or the initials. */
@Component({
  selector: 'zen-base-profile-image',
  templateUrl: './profile-image.component.html',
  styleUrl: './profile-image.component.scss',
})
export class ProfileImageComponent implements OnInit {
  private readonly _destroyRef = inject(DestroyRef);
  // Only the few that show the user's own picture need the service.
  private readonly _injector = inject(Injector);

  readonly account = input<PersonRecord | null>();
  readonly ownerInfo = input<PersonRecord | null>();
  /** "big", "shooting", "medium" or "small"; any other is the default. */
  readonly size = input('default');
  /** The address of a picture that is not stored yet; it wins. */
  readonly base64 = input<string | null>();
  readonly showName = input(false);
  /** Shows nothing without a given person, instead of the user's own picture. */
  readonly disableAutoUser = input(false);
  readonly useDetailImage = input(false);

  private readonly _ownAccount = signal<PersonRecord | null>(null);
  protected readonly person = computed(
    () => this.account() ?? this.ownerInfo() ?? this._ownAccount(),
  );
  protected readonly failedPicture = signal<string | null>(null);
  protected readonly picture = computed(() => {
    const picture = this.base64() || this._storedPicture();
    return picture === this.failedPicture() ? null : picture;
  });
  protected readonly initials = computed(() => initialsOf(this.person()));

  private readonly _storedPicture = computed(() => {
    const person = this.person();
    const detailPicture = this.useDetailImage() ? person?.detail_profile_image_url : undefined;
    return detailPicture === undefined ? person?.profile_image_url : detailPicture;
  });

  ngOnInit(): void {
    if (this.person() || this.disableAutoUser()) {
      return;
    }
    this._injector
      .get(ProfileService)
      .account$.pipe(takeUntilDestroyed(this._destroyRef))
      .subscribe((account) => this._ownAccount.set(account));
  }
}

function initialsOf(person: PersonRecord | null): string {
  // By characters, because a letter may take two places of a text.
  const [first] = person?.first_name ?? '';
  const [last] = person?.last_name ?? '';
  return person?.shortcut || (first && last ? first + last : 'n/a');
}
