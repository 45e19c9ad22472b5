import { isAutomaticName, normalizeSearch } from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { Db } from '../database/database.ts';
import { plainLetters } from '../exports/plainLetters.ts';
import type { Call } from '../server/call.ts';
import { Refusal } from '../server/refusal.ts';
import { storesOf } from '../stores/stores.ts';
import { members } from './members.ts';
import { type StoredUser, users } from './users.ts';

/**
 * Refuses a name that would be taken for an automatic process or for another member of the stores. Former members count
 * too, because the stores' records still show their names.
 */
export function demandDistinctName(
  db: Db,
  { id, name }: Pick<StoredUser, 'id' | 'name'>,
  companyIds: readonly string[],
) {
  const key = nameKey(name);
  const isTaken = companyIds
    .flatMap((companyId) => members.find(db, { companyId }))
    .some(({ userId }) => userId !== id && nameKey(users.get(db, userId)?.name ?? '') === key);
  if (!isTaken && !isAutomaticName(key)) return;
  const message = 'Este nome já é de outra pessoa da equipe. Acrescente algo.';
  // The name is sent back for the invitation page, which doesn't know the name of a user who isn't signed in.
  throw new Refusal(422, 'VALIDATION', message, { fields: { name: message }, name });
}

/** Changes a user's name, and logs the change in all of the user's stores. */
export function renameUser(call: Call, user: StoredUser, name: string): StoredUser {
  if (name === user.name) return user;
  // Users who already share a name may keep it, and correct its capitals or accents.
  if (nameKey(name) !== nameKey(user.name)) {
    const companyIds = members.find(call.db, { userId: user.id }).map((each) => each.companyId);
    demandDistinctName(call.db, { id: user.id, name }, companyIds);
  }
  const change = { name: `${user.name} → ${name}` };
  for (const { id: companyId } of storesOf(call.db, user.id)) {
    log(call, 'auth.name_changed', { by: { user, companyId }, of: change });
  }
  return users.change(call.db, user.id, { name });
}

/**
 * Returns a key that is equal for names that look alike: names that differ only in case, accents, spaces or invisible
 * characters.
 */
const nameKey = (name: string) =>
  normalizeSearch(plainLetters(name).replace(/\p{Default_Ignorable_Code_Point}/gu, ''));
