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
  /** Encrypted secret of the user's authenticator app. Null: two-step verification is off. */
  mfaSecret: string | null;
  /** Encrypted secret of a set-up that the user hasn't completed with a code yet. */
  nextMfaSecret?: string | null;
  /** Number of the 30-second period of the last used code. Codes of this and earlier periods are refused. */
  lastCodeStep?: number;
  /** Hashes of the recovery codes that haven't been used yet. */
  recoveryCodes: string[];
  /** Store that opens at the next sign-in on a new device. Null: none was opened yet. */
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
