import type { Db } from '../database/database.ts';
import { forgetOldDevices } from './knownDevices.ts';
import { links } from './links.ts';
import { rateLimiterOf } from './rateLimits.ts';
import { isRunning, sessions } from './sessions.ts';

export function forgetExpired(db: Db) {
  for (const session of sessions.all(db)) {
    if (!isRunning(session)) sessions.remove(db, session.id);
  }
  for (const { id, expiresAt } of links.all(db)) {
    if (Date.parse(expiresAt) <= Date.now()) links.remove(db, id);
  }
  forgetOldDevices(db);
  rateLimiterOf(db).forgetOld();
}
