import { permissionsOf, readSettings, type SessionRecord } from '@torvi/contracts';

type Kept = readonly { queryKey: readonly unknown[]; state: { data: unknown } }[];

/**
 * Converts a session that another version of the app has cached to the current format. Needed offline, when the server
 * can't send a new one.
 */
export function migrateCachedSession(records: Kept) {
  const me = records.find(({ queryKey }) => queryKey[0] === 'me')?.state.data;
  const { company, membership } = (me ?? {}) as Partial<SessionRecord>;
  if (company) company.settings = readSettings(company.settings);
  if (membership) membership.permissions = permissionsOf(membership);
}
