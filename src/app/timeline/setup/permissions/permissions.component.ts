/*
 * Edits a `Permissions` value that the parent holds, through the two-way `permissions` model.
 * Changes of option, channel and roles all pass through `_change`, which merges them into the
 * newest value, so switching the option loses neither the channel nor the roles. Single people are
 * chosen on a working copy: `openChooser` fills `selectedContacts`, and `contactsAdd` merges it
 * into the roles and closes the picker.
 */
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';

import { AttachmentPickerComponent } from '@attachments/picker/attachment-picker/attachment-picker.component';
import { ContactRecord } from '@contacts/contact.model';
import { ContactOverviewComponent } from '@contacts/contact-overview/contact-overview.component';
import { ProfileService } from '@core/account/profile.service';
import { TranslatePipe } from '@core/i18n/translate.pipe';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { FormOptionsComponent } from '@shell/inputs/form-options/form-options.component';
import { SelectFieldComponent } from '@shell/inputs/select-field/select-field.component';
import { CustomDialogContentDirective } from '@shell/page/slots/header-content.directives';
import { showBackdrop } from '@shell/page/slots/page-frame';
import { SharedAnimations } from '@shell/shared-animations';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { TimelineCategory, TimelinePermissionOption, TimelineRole } from '../../timeline.constants';
import { RoleConnection } from '../../timeline.model';
import { ContactPermissionComponent } from './contact-permission.component';
import { Permissions, withContacts } from './permissions';

/**
 * The keys must match the values of `TimelineCategory`, because `variant` looks the texts up by
 * category. `firstRole` is what a newly picked person gets: reader for events, writer for
 * resources.
 */
const VARIANTS = {
  events: {
    label: 'contacts_allowed_timeline_edit',
    hint: 'timeline_admin_see_all_events',
    justMe: 'timeline_permissions_justme',
    individual: 'timeline_permissions_individual',
    firstRole: TimelineRole.reader,
  },
  resources: {
    label: 'contacts_allowed_resource_edit',
    hint: 'timeline_admin_see_all_resources',
    justMe: 'timeline_ressource_permissions_justme',
    individual: 'timeline_ressource_permissions_individual',
    firstRole: TimelineRole.writer,
  },
} as const;

/** Chooses who may see and edit a timeline or a resource: its owner, a channel, or single people. */
@Component({
  selector: 'zen-timeline-permissions',
  imports: [
    AttachmentPickerComponent,
    ContactOverviewComponent,
    ContactPermissionComponent,
    CustomDialogContentDirective,
    FormOptionsComponent,
    FormsModule,
    SelectFieldComponent,
    StateIconComponent,
    TranslatePipe,
  ],
  templateUrl: './permissions.component.html',
  styleUrl: './permissions.component.scss',
})
export class PermissionsComponent {
  private readonly _translatePipe = inject(TranslatePipe);

  readonly category = input.required<TimelineCategory>();
  readonly permissions = model.required<Permissions>();
  /** The contact picker is open. */
  readonly isChoosing = model(false);

  private readonly _channels = toSignal(inject(NewsChannelService).channels$);
  /**
   * A list of one id, or an empty one without an account: `[[]].flat()` gives `[]`. It is read
   * once, when the component is created.
   */
  protected readonly ownUserId = [inject(ProfileService).account?.id ?? []].flat();
  protected readonly variant = computed(() => VARIANTS[this.category()]);
  protected readonly options = computed(() =>
    [
      { value: TimelinePermissionOption.justMe, key: this.variant().justMe },
      {
        value: TimelinePermissionOption.channelRelated,
        key: 'timeline_permissions_channel_related',
      },
      { value: TimelinePermissionOption.individual, key: this.variant().individual },
    ].map(({ value, key }) => ({ value, label: this._translatePipe.transform(key, 'timeline') })),
  );
  /**
   * The entry with the null id lets the user take the channel away again. Until `channels$` has
   * emitted, `_channels()` is undefined and this entry stands alone.
   */
  protected readonly channels = computed(() => [
    { id: null, name: '---' },
    ...(this._channels() ?? []),
  ]);
  protected readonly selectedContacts = signal<readonly ContactRecord[]>([]);
  protected readonly Option = TimelinePermissionOption;
  protected readonly slide = SharedAnimations.enterLeaveMenu;

  constructor() {
    // The callback just closes the picker. The selection isn't applied then, and `openChooser`
    // fills it anew the next time.
    showBackdrop(this.isChoosing, () => this.isChoosing.set(false));
  }

  /**
   * An empty list means that the mark was taken away; `option` is then undefined, which
   * `Permissions` allows. The cast checks nothing at run time, so the strings have to be values
   * from `options`.
   */
  protected chooseOption([option]: readonly string[]): void {
    this._change({ option: option as TimelinePermissionOption | undefined });
  }

  protected chooseChannel(value: unknown): void {
    // Accepts text as well as numbers: "4" becomes 4, while null, an empty text or one that is no
    // number becomes null. An id of 0 would also end as null.
    const channel = Number(value) || null;
    // The field also reports what it was given.
    if (channel !== this.permissions().channel) {
      this._change({ channel });
    }
  }

  protected openChooser(): void {
    // Connections without `user_info` have no contact to show and drop out here. They aren't lost,
    // because `withContacts` keeps them for that same reason.
    this.selectedContacts.set(
      this.permissions().roleConnections.flatMap(({ user_info }) => user_info ?? []),
    );
    this.isChoosing.set(true);
  }

  /**
   * Adds and removes in one go: whoever was shown and is no longer selected loses the role. The
   * callback is asked for newcomers alone, so an existing role isn't reset; the user's own id
   * starts as admin.
   */
  protected contactsAdd(): void {
    const roleConnections = withContacts(
      this.permissions().roleConnections,
      this.selectedContacts(),
      ({ id }) => (this.ownUserId.includes(id) ? TimelineRole.admin : this.variant().firstRole),
    );
    this._change({ roleConnections });
    this.isChoosing.set(false);
  }

  protected replace(index: number, connection: RoleConnection): void {
    // `with` copies the list and throws a RangeError for an index outside it, so the index has to
    // belong to the current list.
    this._change({ roleConnections: this.permissions().roleConnections.with(index, connection) });
  }

  protected remove(index: number): void {
    this._change({ roleConnections: this.permissions().roleConnections.toSpliced(index, 1) });
  }

  /**
   * The merge is shallow, and a key that is present with undefined overwrites the old value.
   * `chooseOption` relies on this to clear the option.
   */
  private _change(change: Partial<Permissions>): void {
    this.permissions.update((permissions) => ({ ...permissions, ...change }));
  }
}
