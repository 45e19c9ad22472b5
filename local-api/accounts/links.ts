import type { AssignableRole, TeamAccess } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { refuse } from '../server/refusal.ts';
import { hashToken, newToken } from './passwords.ts';

/** Kinds of one-time links, with the data that each needs. */
interface LinkPurposes {
  'reset-password': { userId: string };
  'verify-email': { userId: string };
  'second-step': { userId: string };
  invite: TeamAccess<AssignableRole> & {
    companyId: string;
    email: string;
    maxDiscountPercent: number | null;
    inviterId: string;
  };
  support: { companyId: string; userId: string; adminName: string };
  'live-events': { companyId: string; userId: string; sessionId: string };
}

type LinkKind = keyof LinkPurposes;

/** A one-time link. Its id is the hash of its token. */
export type StoredLink<Kind extends LinkKind = LinkKind> = {
  [Each in LinkKind]: LinkPurposes[Each] & { kind: Each; id: string; expiresAt: string };
}[Kind];

export const links = new Collection('links', {
  columns: (link: StoredLink) => ({
    kind: link.kind,
    companyId: 'companyId' in link ? link.companyId : null,
    expiresAt: link.expiresAt,
  }),
  indexes: [['companyId', 'kind'], ['expiresAt']],
});

const minute = 60_000;
const day = 24 * 60 * minute;
const lifetimes: Record<LinkKind, number> = {
  'reset-password': 60 * minute,
  'verify-email': 3 * day,
  'second-step': 5 * minute,
  invite: 7 * day,
  support: 15 * minute,
  'live-events': minute,
};

/** Saves a one-time link and returns its token, to be put into the URL. */
export function createLink<Kind extends LinkKind>(
  db: Db,
  kind: Kind,
  purpose: LinkPurposes[Kind],
): string {
  const token = newToken();
  const expiresAt = new Date(Date.now() + lifetimes[kind]).toISOString();
  links.put(db, { ...purpose, kind, id: hashToken(token), expiresAt } as StoredLink);
  return token;
}

export function requireValidLink<Kind extends LinkKind>(db: Db, kind: Kind, token: string) {
  const link = links.get(db, hashToken(token));
  const isValid = link?.kind === kind && Date.parse(link.expiresAt) > Date.now();
  if (!isValid) throw refuse.unprocessable('Este link expirou ou já foi usado. Peça um novo.');
  return link as StoredLink<Kind>;
}

/** Deletes a link after its use, because each link works only once. */
export function consumeLink(db: Db, link: { id: string }) {
  links.remove(db, link.id);
}
