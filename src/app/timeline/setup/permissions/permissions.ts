import { map, Observable, of } from 'rxjs';

import { ContactRecord } from '@contacts/contact.model';
import { ContactService } from '@contacts/contact.service';
import { TimelinePermissionOption, TimelineRole } from '../../timeline.constants';
import { ResourceRecord, RoleConnection } from '../../timeline.model';

const { justMe, channelRelated, individual } = TimelinePermissionOption;

export type PermissionFields = Pick<ResourceRecord, 'permission_option' | 'permission_channel'>;

/** Who may see and edit a timeline or a resource. It keeps what belongs to the other options too. */
export interface Permissions {
  /** None when the user has taken the mark away. */
  readonly option: TimelinePermissionOption | undefined;
  readonly channel: number | null;
  readonly roleConnections: readonly RoleConnection[];
}

export function permissionsOf(
  { permission_option, permission_channel }: PermissionFields = {},
  roleConnections: readonly RoleConnection[] = [],
): Permissions {
  const option = permission_channel
    ? channelRelated
    : (permission_option ?? (roleConnections.length ? individual : justMe));
  return { option, channel: permission_channel ?? null, roleConnections };
}

/** The same, with the names and pictures of those who have a role. */
export function loadPermissions$(
  record: PermissionFields,
  connections: readonly RoleConnection[],
  contactService: ContactService,
): Observable<Permissions> {
  const user_ids = connections.map(({ user }) => user);
  return (user_ids.length ? contactService.contactsOffsetLimit$({ user_ids }) : of([])).pipe(
    map((contacts) => new Map(contacts.map((contact) => [contact.id, contact]))),
    map((contacts) =>
      permissionsOf(
        record,
        connections.map((connection) => ({
          ...connection,
          user_info: contacts.get(connection.user),
        })),
      ),
    ),
  );
}

export function isComplete({ option, channel, roleConnections }: Permissions): boolean {
  return option === channelRelated ? !!channel : option !== individual || !!roleConnections.length;
}

export function permissionFieldsOf({ option, channel }: Permissions) {
  return {
    permission_option: option,
    permission_channel: option === channelRelated ? channel : null,
  };
}

/** An empty list is sent too: it takes all roles away. */
export function rolesOf({ option, roleConnections }: Permissions): readonly RoleConnection[] {
  return option === individual ? roleConnections : [];
}

/**
 * The roles after the user has picked `contacts`. Who had one keeps it and their place, new people
 * follow. Whom the directory doesn't know stays, too, because the picker could not show them.
 */
export function withContacts(
  connections: readonly RoleConnection[],
  contacts: readonly ContactRecord[],
  roleOf: (contact: ContactRecord) => TimelineRole,
): RoleConnection[] {
  const chosen = new Set(contacts.map(({ id }) => id));
  const known = new Set(connections.map(({ user }) => user));
  return [
    ...connections.filter(({ user, user_info }) => chosen.has(user) || !user_info),
    ...contacts
      .filter(({ id }) => !known.has(id))
      .map((contact) => ({ user: contact.id, role: roleOf(contact), user_info: contact })),
  ];
}
