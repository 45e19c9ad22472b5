import { permissionsOf, readSettings, type SessionRecord } from '@torvi/contracts';

type Kept = readonly { queryKey: readonly unknown[]; state: { data: unknown } }[];

/** Makes of what another version has kept what the server would tell today: offline nobody else can. */
export function migrateCachedSession(records: Kept) {
  const me = records.find(({ queryKey }) => queryKey[0] === 'me')?.state.data;
  const { company, membership } = (me ?? {}) as Partial<SessionRecord>;
  if (company) company.settings = readSettings(company.settings);
  if (membership) membership.permissions = permissionsOf(membership);
}
