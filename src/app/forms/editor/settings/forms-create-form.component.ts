/*
 * Edits the title and rights of a template, as a creation or a change depending on whether the
 * route has an `id`. For an existing template `_load$` fills `settings`, the baseline for
 * detecting changes, and the people behind the stored ids. `settings` holds ids alone, while
 * `_people` and the channel list supply what is displayed for them. `state` switches between the
 * form and the choosers, and `close` steps out of a chooser before it leaves the page. `submit`
 * sends the settings and goes on to the page editor.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { concatMap, EMPTY, Observable, of, tap } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { ContactChooserComponent } from '@contacts/contact-chooser/contact-chooser.component';
import { ContactListHorizontalComponent } from '@contacts/contact-list-horizontal/contact-list-horizontal.component';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { ChannelMultiselectComponent } from '@news/channels/channel-multiselect/channel-multiselect.component';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { HistoryRoutingService } from '@shell/frame/history/history-routing.service';
import { FormBooleanInputComponent } from '@shell/inputs/form-boolean-input/form-boolean-input.component';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { TextBoxComponent } from '@shell/inputs/text-box/text-box.component';
import { LoadStateComponent } from '@shell/page/loading/load-state.component';
import { FocusLayerDirective } from '@shell/page/focus-layer.directive';
import { Loading } from '@shell/page/loading/loading';
import { Sending } from '@shell/page/sending';
import {
  CustomDialogContentDirective,
  HeaderLeftContentDirective,
} from '@shell/page/slots/header-content.directives';
import { NavigationContentDirective } from '@shell/page/slots/navigation-content.directive';
import { hideNavigation, holdPage, showBackdrop, showTitle } from '@shell/page/slots/page-frame';
import { askAfterInput } from '@shell/page/unsaved-work';
import { ButtonsComponent } from '@shell/widgets/buttons/buttons.component';
import { HeaderCloseButtonComponent } from '@shell/widgets/buttons/header/header-close-button.component';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { FormSettings, FormsRoutes } from '../../forms.model';
import { FormsService } from '../../forms.service';
import { NEW_SETTINGS, settingsOf } from './settings';

type PeopleList = 'permission_edit_users' | 'permission_fill_users';
/** The form, or what is being chosen for one of its lists. */
type State = 'form' | 'channels' | PeopleList;

const FILL_OPTIONS = ['all', 'channels', 'users'] as const;
/**
 * Has a title for each state but `form`, whose title depends on the mode instead.
 */
const CHOICE_TITLES = {
  permission_edit_users: 'add_editors',
  permission_fill_users: 'add_fillers',
  channels: 'add_channels',
};

/** Creates a template or changes its title and rights, and goes on to its pages. */
@Component({
  selector: 'zen-forms-create-form',
  imports: [
    ButtonsComponent,
    ChannelMultiselectComponent,
    ContactChooserComponent,
    ContactListHorizontalComponent,
    CustomDialogContentDirective,
    FocusLayerDirective,
    FormBooleanInputComponent,
    FormOptionsComponent,
    FormsModule,
    HeaderCloseButtonComponent,
    HeaderLeftContentDirective,
    LoadStateComponent,
    NavigationContentDirective,
    SelectFieldComponent,
    StateIconComponent,
    TextBoxComponent,
    TranslatePipe,
  ],
  templateUrl: './forms-create-form.component.html',
  styleUrl: './forms-create-form.component.scss',
})
export class FormsCreateFormComponent {
  private readonly _contactService = inject(ContactService);
  private readonly _formsService = inject(FormsService);
  private readonly _historyRoutingService = inject(HistoryRoutingService);
  private readonly _router = inject(Router);
  private readonly _translatePipe = inject(TranslatePipe);

  /** Null for a new template. */
  private readonly _formId = signal<number | null>(null);
  private readonly _mode = computed(() => (this._formId() === null ? 'create' : 'edit'));
  /** As JSON: what the editor began with. */
  private _formerSettings = JSON.stringify(NEW_SETTINGS);
  // Picking or removing people fires no `input` event, so the settings are compared, too.
  private readonly _input = askAfterInput(
    () => JSON.stringify(this.settings()) !== this._formerSettings,
  );
  protected readonly loading = new Loading();
  protected readonly saving = new Sending();
  protected readonly state = signal<State>('form');
  protected readonly settings = signal(NEW_SETTINGS);
  /** "More contacts"; the chosen ones are kept while it is "Only me". */
  protected readonly hasMoreEditors = signal(false);

  /**
   * Serves both lists. Records are added or replaced but not removed, so `settings` alone decides
   * who is listed.
   */
  private readonly _people = signal<ReadonlyMap<number, ContactRecord>>(new Map());
  protected readonly editors = computed(() => this._peopleOf('permission_edit_users'));
  protected readonly fillers = computed(() => this._peopleOf('permission_fill_users'));

  /**
   * Undefined until the service has emitted, hence the empty list as a fallback in `channels`.
   */
  private readonly _channels = toSignal(inject(NewsChannelService).channels$);
  protected readonly channels = computed(() => this._channels() ?? []);
  protected readonly channelOptions = computed(() => [{ id: '', name: '---' }, ...this.channels()]);
  /**
   * An id without a known channel, as before the channels have arrived, gives an empty name
   * instead of being skipped, so each name keeps the position of its id.
   */
  protected readonly moreChannelNames = computed(() =>
    this.settings().permission_fill_channels_additional.map(
      (id) => this.channels().find((channel) => channel.id === id)?.name ?? '',
    ),
  );
  protected readonly fillOptions = FILL_OPTIONS.map((value) => ({
    value,
    label: this._text(`permission_fill_option_${value}`),
  }));
  protected readonly buttons = computed(() => [
    { id: 'submit', text: this._text(`submit_${this._mode()}`) },
  ]);

  constructor() {
    showTitle(() => {
      const state = this.state();
      const title = state === 'form' ? `form_${this._mode()}` : CHOICE_TITLES[state];
      return { text: this._text(`header_${title}`), backText: null };
    });
    showBackdrop(
      () => this.state() === 'channels',
      () => this.state.set('form'),
    );
    hideNavigation();
    holdPage(this.saving.isBusy);
    // The parameters can change while the component stays, so the id and the load are handled on
    // each emission. A new template has nothing to fetch, and `EMPTY` completes at once without a
    // value.
    inject(ActivatedRoute)
      .paramMap.pipe(takeUntilDestroyed())
      .subscribe((parameters) => {
        const id = parameters.has('id') ? Number(parameters.get('id')) : null;
        this._formId.set(id);
        this.loading.load(id === null ? EMPTY : this._load$(id));
      });
  }

  /**
   * Spreading keeps the order of the keys, on which the JSON comparison with `_formerSettings`
   * relies. The order of ids counts in it as well: removing the first of two people and adding
   * them again reads as a change.
   */
  protected set(change: Partial<FormSettings>): void {
    this.settings.update((settings) => ({ ...settings, ...change }));
  }

  /**
   * Only a value found in `FILL_OPTIONS` is taken, which also narrows the string to the type that
   * the setting needs. An empty list or an unknown value leaves the setting as it is.
   */
  protected chooseFillOption([value]: readonly string[]): void {
    const option = FILL_OPTIONS.find((known) => known === value);
    if (option) {
      this.set({ permission_fill_option: option });
    }
  }

  /**
   * The list is replaced, not extended: with `[3, 4]` stored and the people 4 and 9 passed, it
   * becomes `[4, 9]`. The records must be remembered too, because `_peopleOf` passes over an id
   * that it can't look up.
   */
  protected setPeople(list: PeopleList, people: readonly ContactRecord[]): void {
    this._remember(people);
    this.set({ [list]: people.map(({ id }) => id) });
  }

  protected removePerson(list: PeopleList, { id }: ContactRecord): void {
    this.set({ [list]: this.settings()[list].filter((other) => other !== id) });
  }

  protected submit(): void {
    const id = this._formId();
    // While `hasMoreEditors` is off, an empty list of editors is sent, but `settings` keeps the
    // chosen ids, so they are still there if sending fails and the user switches back. When it is
    // on, spreading `false` adds nothing and the list goes out unchanged.
    const body = {
      ...this.settings(),
      ...(!this.hasMoreEditors() && { permission_edit_users: [] }),
    };
    this.saving.send(
      id === null
        ? this._formsService.formCreate$(body)
        : this._formsService.formUpdate$({ id }, body),
      {
        done: (form) => {
          // The settings may still differ from `_formerSettings` here, so without this the
          // navigation would ask about input that is already saved. `replaceUrl` puts the page
          // editor in place of this page in the browser history, so going back doesn't return
          // here.
          this._input.forget();
          void this._router.navigateByUrl(`/${FormsRoutes.formsEditPages}/${form.id}`, {
            replaceUrl: true,
          });
        },
      },
    );
  }

  protected close(): void {
    if (this.state() !== 'form') {
      this.state.set('form');
      return;
    }
    // The user cancels, so the input is dropped without a question. But while it is being sent,
    // they are asked first, because it isn't saved yet.
    if (!this.saving.isBusy()) {
      this._input.forget();
    }
    // Going back needs an entry in the history; without one, or for a new template, the overview
    // is the target.
    if (this._mode() === 'edit' && this._historyRoutingService.history.length) {
      this._historyRoutingService.historyBack$.next(true);
    } else {
      void this._router.navigateByUrl(`/${FormsRoutes.formsOverview}`);
    }
  }

  private _load$(id: number): Observable<unknown> {
    return this._formsService.formCreateData$(id).pipe(
      concatMap((reply) => {
        const settings = settingsOf(reply);
        // Someone in both lists is requested twice, as editors `[3, 7]` and fillers `[7]` give
        // `[3, 7, 7]`; `_remember` merges the records by id.
        const user_ids = [...settings.permission_edit_users, ...settings.permission_fill_users];
        this.settings.set(settings);
        // The baseline must be taken from the same settings that were just stored, or an untouched
        // form would count as changed.
        this._formerSettings = JSON.stringify(settings);
        this.hasMoreEditors.set(settings.permission_edit_users.length > 0);
        // Without ids no contacts are requested, and the empty list lets the stream go on as
        // usual.
        return user_ids.length ? this._contactService.contactsOffsetLimit$({ user_ids }) : of([]);
      }),
      tap((people) => this._remember(people)),
    );
  }

  /**
   * On an id that is known already the later entry wins, so a newly loaded record replaces the
   * former one.
   */
  private _remember(people: readonly ContactRecord[]): void {
    const added = people.map((person) => [person.id, person] as const);
    this._people.update((known) => new Map([...known, ...added]));
  }

  /**
   * The result follows the order of the ids. With `[3, 7]` stored and only 7 known, one person is
   * returned, yet both ids stay in `settings`.
   */
  private _peopleOf(list: PeopleList): ContactRecord[] {
    return this.settings()[list].flatMap((id) => this._people().get(id) ?? []);
  }

  private _text(key: string): string {
    return this._translatePipe.transform(`form_create_${key}`, 'forms');
  }
}
