import { ContactRecord } from '@contacts/contact.model';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { ChatRecord, FormerParticipant } from '../chat.model';

/** The other one of a direct chat, while they are still with the company. */
export function partnerOf(chat: ChatRecord, ownId: number | undefined): ContactRecord | undefined {
  return chat.category === 'direct' && ownId !== undefined
    ? chat.participants_infos.find(({ id }) => id !== ownId)
    : undefined;
}

/** The other one of a direct chat, once they have left the company. */
export function formerPartnerOf(
  chat: ChatRecord,
  ownId: number | undefined,
): FormerParticipant | undefined {
  return chat.category === 'direct' && ownId !== undefined && !partnerOf(chat, ownId)
    ? chat.participants_deleted?.find(({ id }) => id !== ownId)
    : undefined;
}

/** The subject of a group, or the partner's name. */
export function chatName(
  chat: ChatRecord,
  ownId: number | undefined,
  names: PersonNamePipe,
): string {
  if (chat.category === 'group') {
    return chat.title ?? '';
  }
  const partner = partnerOf(chat, ownId) ?? formerPartnerOf(chat, ownId);
  return partner ? names.transform(partner) : '';
}
