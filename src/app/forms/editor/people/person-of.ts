import { ContactRecord } from '@contacts/contact.model';
import { ProcessUser } from '../../forms.model';

/** Of a member that is stored as a bare id, nothing but the id is known. */
export function personOf({ user }: ProcessUser): ContactRecord {
  return typeof user === 'number' ? { id: user, first_name: '', last_name: '' } : user;
}
