import { Location } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, filter, merge, tap } from 'rxjs';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { RoutePaths } from '@core/route-paths';
import { escapeMarkup } from '@core/safety/escape-markup';
import { SettingsService } from '@core/settings/settings.service';
import { SearchInputComponent } from '@shell/inputs/search-input/search-input.component';
import { ListEndComponent, scrollerOf } from '@shell/page/loading/list-end.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { Loading } from '@shell/page/loading/loading';
import { HeaderAdditionalContentDirective } from '@shell/page/slots/header-content.directives';
import { showTitle } from '@shell/page/slots/page-frame';
import { ContactListItemComponent } from '@shell/widgets/people/contact-list-item/contact-list-item.component';
import { ContactQuery, ContactRecord } from '../contact.model';
import { ContactService } from '../contact.service';
import { ReportService } from '../reports/report.service';
import { ContactPages } from './contact-pages';
import { byName, fitsSearch, toBlocks } from './contact-rows';
import {
  ContactFilterChange,
  ContactFilterQueryKeys,
  ExtendedContactFilterComponent,
} from './extended-contact-filter/extended-contact-filter.component';

/** Where the list is hidden and so short a search finds nobody, the user is asked to type more. */
const SHORT_SEARCH = 2;
/** Blocks of a given list that are drawn at first, and more each time their end comes near. */
const STEP = 10;

/**
 * The directory, and the picker with which every feature chooses people. Its search field stands in
 * the header. It fetches its pages by itself, in the page or in any scrolling box of its host.
 *
 * ```html
 * <!-- One person -->
 * <zen-base-contact-overview [selectionContext]="true" (contactSelected)="start($event)" />
 *
 * <!-- Several. Whom the host takes out of `chosen` loses the tick. -->
 * <zen-base-contact-overview #picker [selectionContext]="true" [multipleSelection]="true"
 *   [disableHeader]="true" [initialSelectionContactIds]="ids()" [(selectedContacts)]="chosen" />
 * @if (picker.isSelectionReady()) { <button (click)="apply(chosen())">…</button> }
 *
 * <!-- A given list -->
 * <zen-base-contact-overview [disableHeader]="true" [contactsData]="readers()" />
 * ```
 *
 * A host that has the records puts them into `selectedContacts`, and needs no ids.
 */
@Component({
  selector: 'zen-base-contact-overview',
  imports: [
    ContactListItemComponent,
    ExtendedContactFilterComponent,
    HeaderAdditionalContentDirective,
    ListEndComponent,
    LoadStateComponent,
    SearchInputComponent,
    TranslatePipe,
  ],
  templateUrl: './contact-overview.component.html',
  styleUrl: './contact-overview.component.scss',
})
export class ContactOverviewComponent implements OnInit {
  private readonly _contactService = inject(ContactService);
  private readonly _destroyRef = inject(DestroyRef);
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _translatePipe = inject(TranslatePipe);

  /** A tap selects, instead of opening the profile. */
  readonly selectionContext = input(false);
  /** The header's title while picking; the host calls `followBackLink`. */
  readonly selectionContextTitle = input('');
  readonly multipleSelection = input(false);
  /** Only shows who is selected. */
  readonly disableSelection = input(false);
  /** Fetched once, at the start, into `selectedContacts`. */
  readonly initialSelectionContactIds = input<readonly number[] | null | undefined>([]);
  /** These can be neither selected nor taken out of the selection. */
  readonly disabledSelectionContactIds = input<readonly number[] | null | undefined>([]);
  /** Leaves the title to the page around it. */
  readonly disableHeader = input(false);
  readonly disableSearch = input(false);
  /** The search lies over the top of the content, instead of pushing it down. */
  readonly searchPositioningAbsolute = input(false);
  /** Only these, in their order, instead of the directory. Bind an empty list while they load. */
  readonly contactsData = input<readonly ContactRecord[] | null>();
  /** The selection of a multiple choice, compared by id. */
  readonly selectedContacts = model<readonly ContactRecord[]>([]);
  /** The one who was picked in a single choice. */
  readonly contactSelected = output<ContactRecord>();
  /** The whole selection, by name, each time the user has changed it. */
  readonly contactsSelected = output<readonly ContactRecord[]>();
  readonly searchSringChange = output<string>();

  protected readonly initialSelection = new Loading();
  /** The members of the groups that were chosen in the filter. */
  protected readonly groupSelection = new Loading();
  /** False while those who belong to the selection are still missing: it must not be saved then. */
  readonly isSelectionReady = computed(
    () => this.initialSelection.status() === 'ready' && this.groupSelection.status() === 'ready',
  );

  protected readonly pages = new ContactPages();
  private readonly _search = signal('');
  private readonly _isListHidden = !!inject(SettingsService).getContentByKey(
    'HIDE_CONTACT_LIST',
    null,
  );
  private readonly _shown = computed(() => {
    const given = this.contactsData()?.filter((contact) => fitsSearch(contact, this._search()));
    return (given ?? this.pages.contacts()).filter(({ is_hidden }) => !is_hidden);
  });
  private readonly _drawnCount = signal(STEP);
  protected readonly blocks = computed(() => {
    const blocks = toBlocks(this._shown());
    return this.isPaged() ? blocks : blocks.slice(0, this._drawnCount());
  });
  protected readonly selectedIds = computed(
    () => new Set(this.selectedContacts().map(({ id }) => id)),
  );
  protected readonly disabledIds = computed(() => new Set(this.disabledSelectionContactIds()));
  protected readonly isPaged = computed(() => !this.contactsData() && !this._isListHidden);
  /** The first page of a new list is under way. */
  protected readonly isFading = computed(
    () => this.pages.loading.status() === 'loading' && !this.pages.offset(),
  );
  protected readonly isSearching = computed(() => this.isFading() && !!this._search());
  protected readonly hint = computed(() => {
    if (this.blocks().length || this.pages.loading.status() !== 'ready') {
      return null;
    }
    const asksForMore =
      this._isListHidden && !this.contactsData() && this._search().length <= SHORT_SEARCH;
    return asksForMore ? 'contacts.please_search' : 'contacts.none_found';
  });

  constructor() {
    showTitle(() =>
      this.selectionContext() && !this.disableHeader()
        ? {
            text: escapeMarkup(this.selectionContextTitle()),
            backText: this._translatePipe.transform('cancel'),
            backShowArrow: false,
            stayTillChange: true,
          }
        : null,
    );
    const { userBlock$, userBlockRemove$ } = inject(ReportService);
    merge(userBlock$, userBlockRemove$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.pages.refresh());
    const route = inject(ActivatedRoute, { optional: true });
    if (route?.snapshot.data.contactsRoutingEnabled) {
      this._keepProfileInAddress(route, inject(Location));
    }
  }

  ngOnInit(): void {
    this.groupSelection.load(EMPTY);
    if (this.isPaged()) {
      this.pages.start();
    } else {
      this.pages.clear();
    }
    const user_ids = this.initialSelectionContactIds();
    this.initialSelection.load(
      user_ids?.length
        ? this._contactService
            .contactsOffsetLimit$({ user_ids })
            .pipe(tap((contacts) => this.selectedContacts.set(contacts)))
        : EMPTY,
    );
  }

  protected search(text: string): void {
    this._search.set(text);
    this.searchSringChange.emit(text);
    if (this.contactsData() || (this._isListHidden && !text)) {
      this.pages.clear();
    } else {
      this.pages.search(text);
    }
    scrollerOf(this._element)?.scrollTo({ top: 0 });
  }

  protected drawMore(): void {
    this._drawnCount.update((count) => count + STEP);
  }

  protected choose(contact: ContactRecord): void {
    if (!this.selectionContext()) {
      if (!contact.is_deleted) {
        this._contactService.contactDetailOverlay$.next(contact.id);
      }
    } else if (!this.disabledIds().has(contact.id)) {
      if (this.multipleSelection()) {
        this._toggle(contact);
      } else {
        this.contactSelected.emit(contact);
      }
    }
  }

  protected applyFilter({ type, id }: ContactFilterChange): void {
    this.groupSelection.load(EMPTY);
    if (type === 'all') {
      this._selectGroup({ search: this._search() });
    } else if (type && id?.length) {
      this._selectGroup({ [ContactFilterQueryKeys[type]]: id });
    } else {
      this._replaceSelection([]);
    }
  }

  private _toggle(contact: ContactRecord): void {
    if (this.disableSelection() || !this.isSelectionReady()) {
      return;
    }
    const others = this.selectedContacts().filter(({ id }) => id !== contact.id);
    this._select(this.selectedIds().has(contact.id) ? others : [...others, contact]);
  }

  private _selectGroup(query: ContactQuery): void {
    // Nobody stays selected meanwhile, so that no host takes the former choice for the new one.
    this.selectedContacts.set(this._disabledSelection());
    this.groupSelection.load(
      this._contactService
        .contactsOffsetLimit$(query)
        .pipe(tap((contacts) => this._replaceSelection(contacts))),
    );
  }

  private _replaceSelection(contacts: readonly ContactRecord[]): void {
    const disabledIds = this.disabledIds();
    const given = this.contactsData();
    const offeredIds = given && new Set(given.map(({ id }) => id));
    this._select([
      ...this._disabledSelection(),
      ...contacts.filter(({ id }) => !disabledIds.has(id) && (offeredIds?.has(id) ?? true)),
    ]);
  }

  /** Those who can't be chosen stay as they are, inside the selection or outside. */
  private _disabledSelection(): readonly ContactRecord[] {
    return this.selectedContacts().filter(({ id }) => this.disabledIds().has(id));
  }

  private _select(contacts: readonly ContactRecord[]): void {
    const selection = [...contacts].sort(byName);
    this.selectedContacts.set(selection);
    this.contactsSelected.emit(selection);
  }

  private _keepProfileInAddress(route: ActivatedRoute, location: Location): void {
    const { contactDetailOverlay$ } = this._contactService;
    contactDetailOverlay$
      .pipe(
        // A step in the browser's history closes the profile when the address is already that of
        // the next page, which must stay.
        filter(() => location.path().startsWith(`/${RoutePaths.contactsList}`)),
        takeUntilDestroyed(),
      )
      .subscribe((id) => location.replaceState(`/${RoutePaths.contactsList}${id ? `/${id}` : ''}`));
    // Right after a login, the header that shows profiles is drawn together with this page.
    afterNextRender(() =>
      route.paramMap.pipe(takeUntilDestroyed(this._destroyRef)).subscribe((parameters) => {
        const id = parseInt(parameters.get('id') ?? '', 10);
        if (id) {
          contactDetailOverlay$.next(id);
        }
      }),
    );
  }
}
