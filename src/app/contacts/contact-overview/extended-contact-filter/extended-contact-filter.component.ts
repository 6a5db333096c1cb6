/*
 * Offers two linked choices, a kind of group and then groups of that kind, and reports a change of
 * either as one event. The chosen kind decides which service supplies the options of the second
 * field. The contact overview answers an event by replacing its selection, so an event without a
 * real change would cost the user their ticks.
 */
import { Component, inject, Injector, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { map, Observable, of, switchMap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TitledRecord } from '../../contact.model';
import { DepartmentService } from '../../directory-lists/department.service';
import { LocationService } from '../../directory-lists/location.service';
import { PositionService } from '../../directory-lists/position.service';

/**
 * The values must be fields of `ContactQuery`, since the overview builds its query from them: type
 * 'department' with ids [3, 7] becomes { department_ids: [3, 7] }. A new key also needs a label in
 * `KIND_LABELS` and a case in `_groups$`, or its second field gets null for options.
 */
export const ContactFilterQueryKeys = {
  channel: 'channel_ids',
  position_id: 'position_ids',
  department: 'department_ids',
  location: 'location_ids',
} as const;

type FilterKind = 'all' | keyof typeof ContactFilterQueryKeys;

export interface ContactFilterChange {
  /**
   * Null when the empty option was chosen; the overview then drops all but the disabled contacts
   * from its selection.
   */
  readonly type: FilterKind | null;
  /** The chosen groups of that kind; null when only the kind was chosen. */
  readonly id: readonly number[] | null;
}

const KIND_LABELS: Readonly<Record<FilterKind, string>> = {
  all: 'contacts.choose_all',
  channel: 'contacts.channel',
  position_id: 'contacts.position',
  department: 'contacts.department',
  location: 'contacts.location',
};

/** Chooses whole groups of colleagues: first their kind, then which of them. */
@Component({
  selector: 'zen-base-extended-contact-filter',
  imports: [FormsModule, SelectFieldComponent, TranslatePipe],
  template: `
    <zen-base-select-field
      textProp="title"
      valueProp="kind"
      [label]="'contacts.choice' | translate: 'contacts'"
      [options]="kinds"
      [disabled]="disabled()"
      [ngModel]="kind() ?? ''"
      [ngModelOptions]="{ standalone: true }"
      (ngModelChange)="chooseKind($event || null)"
    />
    @if (kind() && kind() !== 'all') {
      <zen-base-select-field
        textProp="title"
        valueProp="id"
        [label]="'contacts.choice' | translate: 'contacts'"
        [options]="groups()"
        [multiselect]="true"
        [truncate]="30"
        [ngModel]="groupIds()"
        [ngModelOptions]="{ standalone: true }"
        (ngModelChange)="chooseGroups($event)"
      />
    }
  `,
  styleUrl: './extended-contact-filter.component.scss',
})
export class ExtendedContactFilterComponent {
  // Each list is fetched only when its kind is chosen.
  private readonly _injector = inject(Injector);
  private readonly _translatePipe = inject(TranslatePipe);

  readonly disabled = input(false);
  readonly selectionChange = output<ContactFilterChange>();

  /**
   * Translated once, at creation, so `_translatePipe` must be initialised above. The empty first
   * entry stands for no kind: the template turns its '' into null.
   */
  protected readonly kinds = [
    { kind: '', title: '' },
    ...Object.entries(KIND_LABELS).map(([kind, label]) => ({
      kind,
      title: this._translatePipe.transform(label, 'contacts'),
    })),
  ];
  protected readonly kind = signal<FilterKind | null>(null);
  protected readonly groupIds = signal<readonly number[]>([]);
  /**
   * `switchMap` leaves the former kind's list, so a late answer can't replace the options of the
   * newer kind.
   */
  protected readonly groups = toSignal(
    toObservable(this.kind).pipe(switchMap((kind) => this._groups$(kind))),
  );

  // The fields also report the values that were written into them, which is no change.

  protected chooseKind(kind: FilterKind | null): void {
    if (kind !== this.kind()) {
      this.kind.set(kind);
      // Ids of one kind mean nothing in another, so they go before the host hears of the new kind.
      this.groupIds.set([]);
      this.selectionChange.emit({ type: kind, id: null });
    }
  }

  protected chooseGroups(ids: readonly number[]): void {
    // Compared as text, order included: [3, 7] gives '3,7', and [7, 3] counts as a change. An
    // empty list reported after a change of kind equals the stored one and is ignored.
    if (ids.join() !== this.groupIds().join()) {
      this.groupIds.set(ids);
      this.selectionChange.emit({ type: this.kind(), id: ids });
    }
  }

  private _groups$(kind: FilterKind | null): Observable<readonly TitledRecord[] | null> {
    switch (kind) {
      case 'channel':
        return this._injector
          .get(NewsChannelService)
          .channels$.pipe(
            map((channels) => (channels ?? []).map(({ id, name }) => ({ id, title: name }))),
          );
      case 'position_id':
        return this._injector.get(PositionService).positions$;
      case 'department':
        return this._injector.get(DepartmentService).departments$;
      case 'location':
        return this._injector.get(LocationService).locations$;
      default:
        return of(null);
    }
  }
}
