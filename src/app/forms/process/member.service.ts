import { inject, Service, signal } from '@angular/core';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { AuthService } from '@core/account/auth.service';
import { ProcessUser } from '../forms.model';

/** Finds out who the members are that a record names by their bare ids. */
@Service()
export class MemberService {
  private readonly _contactService = inject(ContactService);

  private readonly _people = signal<ReadonlyMap<number, ContactRecord>>(new Map());
  private readonly _askedIds = new Set<number>();
  private _wantedIds: number[] = [];

  constructor() {
    inject(AuthService).logout$.subscribe(() => {
      this._askedIds.clear();
      this._people.set(new Map());
    });
  }

  /** For a signal to follow: the name comes once the server has told it. */
  personOf({ user }: ProcessUser): ContactRecord {
    if (typeof user !== 'number') {
      return user;
    }
    this._want(user);
    return this._people().get(user) ?? { id: user, first_name: '…', last_name: '' };
  }

  private _want(id: number): void {
    if (this._askedIds.has(id)) {
      return;
    }
    this._askedIds.add(id);
    this._wantedIds.push(id);
    if (this._wantedIds.length === 1) {
      // Later, for all members of a page at once.
      queueMicrotask(() => this._ask(this._wantedIds.splice(0)));
    }
  }

  private _ask(user_ids: readonly number[]): void {
    this._contactService.contactsOffsetLimit$({ user_ids }).subscribe({
      next: (found) => {
        // Who isn't among the colleagues has left.
        const gone = user_ids.map((id) => ({
          id,
          first_name: '',
          last_name: '',
          is_deleted: true,
        }));
        const people = [...this._people().values(), ...gone, ...found];
        this._people.set(new Map(people.map((person) => [person.id, person])));
      },
      error: () => user_ids.forEach((id) => this._askedIds.delete(id)),
    });
  }
}
