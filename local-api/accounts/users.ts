import type { SessionUser } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

export interface StoredUser {
  id: string;
  name: string;
  email: string;
  phone: string | null;
  passwordHash: string;
  emailVerified: boolean;
  /** Set once two-step verification is on. Encrypted, as the next one is. */
  mfaSecret: string | null;
  /** Of a set-up that was begun: it counts once the app has given a code. */
  nextMfaSecret?: string | null;
  /** The latest step of the app's clock whose code was used: neither it nor an earlier one works again. */
  lastCodeStep?: number;
  /** Hashes; each code works once. */
  recoveryCodes: string[];
  /** The store that opens at the next sign-in. */
  lastCompanyId: string | null;
}

export const users = new Collection('users', {
  columns: ({ email }: StoredUser) => ({ email }),
  indexes: [['email']],
});

export function userWithEmail(db: Db, email: string): StoredUser | undefined {
  return users.first(db, { email });
}

export function sessionUser(user: StoredUser): SessionUser {
  const { id, name, email, phone, emailVerified, mfaSecret } = user;
  return { id, name, email, phone, emailVerified, mfaEnabled: mfaSecret !== null };
}
