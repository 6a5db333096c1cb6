/*
 * Checks how stored fields and roles become `Permissions`, what is sent back for each option, and
 * how picked contacts are merged into existing roles. The cases share `ROLES`, in which user 9 has
 * role 2 and known contact data.
 */
import { ContactRecord } from '@contacts/contact.model';
import { RoleConnection } from '../../timeline.model';
import { permissionFieldsOf, permissionsOf, rolesOf, withContacts } from './permissions';

const contact = (id: number): ContactRecord => ({ id, first_name: 'A', last_name: 'B' });
const ROLES: RoleConnection[] = [{ user: 9, role: 2, user_info: contact(9) }];

describe('permissions', () => {
  // The cases follow the precedence: a channel beats the stored option, a stored option beats the
  // roles, and with neither of them the presence of roles decides.
  it.each([
    {
      record: { permission_channel: 4, permission_option: 'user_related' },
      roles: ROLES,
      option: 'channel_related',
    },
    { record: { permission_option: 'owner_exclusive' }, roles: ROLES, option: 'owner_exclusive' },
    { record: {}, roles: ROLES, option: 'user_related' },
    { record: {}, roles: [], option: 'owner_exclusive' },
  ] as const)('open as $option for $record', ({ record, roles, option }) => {
    expect(permissionsOf(record, roles).option).toBe(option);
  });

  it.each([
    { option: 'owner_exclusive', channel: null, roles: [] },
    { option: 'channel_related', channel: 4, roles: [] },
    { option: 'user_related', channel: null, roles: ROLES },
  ] as const)('send only what belongs to $option', ({ option, channel, roles }) => {
    const permissions = { option, channel: 4, roleConnections: ROLES };

    expect(permissionFieldsOf(permissions).permission_channel).toBe(channel);
    expect(rolesOf(permissions)).toEqual(roles);
  });

  it('keep role and place of those who stay, and of somebody whom the picker cannot show', () => {
    const before: RoleConnection[] = [
      { user: 3, role: 1, user_info: contact(3) },
      ...ROLES,
      { user: 77, role: 1 },
    ];

    // User 3 has contact data but isn't picked, so the role goes. User 9 keeps role 2 and comes
    // first although picked after 1, 77 stays for want of `user_info`, and 1 is new and gets 0.
    const after = withContacts(before, [contact(1), contact(9)], () => 0);

    expect(after.map(({ user, role }) => [user, role])).toEqual([
      [9, 2],
      [77, 1],
      [1, 0],
    ]);
  });
});
