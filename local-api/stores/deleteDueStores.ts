import { members } from '../accounts/members.ts';
import { removeRecordsOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { removePictures } from '../media/endpoints.ts';
import { orders } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { runWithPauses } from '../server/iterateWithPauses.ts';
import { stores } from './stores.ts';

/**
 * Deletes the stores whose owners requested it and can no longer cancel it. The server answers other requests
 * meanwhile. If it stops, the deletion goes on after the next start.
 */
export async function deleteDueStores(db: Db, now = new Date().toISOString()) {
  for (const { id, deletionScheduledFor } of stores.all(db)) {
    if (deletionScheduledFor === null || deletionScheduledFor > now) continue;
    await runWithPauses(db, remove(db, id));
  }
}

function* remove(db: Db, id: string): Generator<void> {
  // Members, charges and orders go first, so that no user and no regular task changes the store during its deletion.
  for (const records of [members, charges, orders]) yield* records.removeOf(db, id);
  yield* removePictures(db, id);
  yield* removeRecordsOf(db, id);
  stores.remove(db, id);
}
