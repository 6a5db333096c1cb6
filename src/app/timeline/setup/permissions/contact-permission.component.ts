/*
 * Lets the user change one person's role, or ask for that person to be removed, and leaves the
 * list to the parent. A new role goes back through the two-way `permission` model as a fresh
 * connection; a wish to remove goes out through `requestRemove`, since this component doesn't know
 * the list.
 */
import { Component, input, model, output } from '@angular/core';

import { TranslatePipe } from '@core/i18n/translate.pipe';
import { StateIconComponent } from '@shell/widgets/icons/state-icon/state-icon.component';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ProfileImageComponent } from '@shell/widgets/people/profile-image/profile-image.component';
import { TimelineRole } from '../../timeline.constants';
import { RoleConnection } from '../../timeline.model';

/** One contact with their role. */
@Component({
  selector: 'zen-timeline-contact-permission',
  imports: [PersonNamePipe, ProfileImageComponent, StateIconComponent, TranslatePipe],
  templateUrl: './contact-permission.component.html',
  styleUrl: './contact-permission.component.scss',
})
export class ContactPermissionComponent {
  readonly permission = model.required<RoleConnection>();
  readonly removeEnabled = input(true);
  readonly requestRemove = output<RoleConnection>();

  protected readonly roles = [
    { role: TimelineRole.reader, key: 'timeline_permission_read' },
    { role: TimelineRole.writer, key: 'timeline_permission_write' },
    { role: TimelineRole.admin, key: 'timeline_permission_admin' },
  ];

  /** A second tap takes the role back, which leaves the least one. */
  protected toggle(role: TimelineRole): void {
    // Copies the connection, so `user` and `user_info` stay and the parent's object isn't mutated.
    // From writer (1), a tap on admin gives 2 and another tap on admin gives 0; a tap on reader
    // while reader stays 0.
    this.permission.update((permission) => ({
      ...permission,
      role: role === permission.role ? TimelineRole.reader : role,
    }));
  }
}
