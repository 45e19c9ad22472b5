import type { Db } from '../database/database.ts';
import { forgetOldDevices } from './knownDevices.ts';
import { links } from './links.ts';
import { rateLimiterOf } from './rateLimits.ts';
import { sessions } from './sessions.ts';

/** Deletes everything that nobody can sign in with any more. Yields after each batch. */
export function* forgetExpired(db: Db): Generator<void> {
  rateLimiterOf(db).forgetOld();
  const before = new Date().toISOString();
  yield* sessions.removeWhere(db, { endsAt: { before } });
  yield* links.removeWhere(db, { expiresAt: { before } });
  yield* forgetOldDevices(db);
}
