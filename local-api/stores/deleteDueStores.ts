import { members } from '../accounts/members.ts';
import { removeRecordsOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { removePictures } from '../media/endpoints.ts';
import { orders } from '../orders/orders.ts';
import { charges } from '../payments/charges.ts';
import { iterateWithPauses } from '../server/iterateWithPauses.ts';
import { stores } from './stores.ts';

/**
 * Deletes the stores whose owners wanted it and have let the days to think it over pass. Others are answered
 * meanwhile, and what the end of the server interrupts goes on after its start.
 */
export async function deleteDueStores(db: Db, now = new Date().toISOString()) {
  for (const { id, deletionScheduledFor } of stores.all(db)) {
    if (deletionScheduledFor === null || deletionScheduledFor > now) continue;
    const pieces = iterateWithPauses(whileOpen(db, remove(db, id)));
    while (!(await pieces.next()).done);
  }
}

function* whileOpen(db: Db, work: Generator<void>) {
  while (db.open && !work.next().done) yield;
}

function* remove(db: Db, id: string): Generator<void> {
  // First those who work there, and what goes on by itself.
  for (const records of [members, charges, orders]) yield* records.removeOf(db, id);
  yield* removePictures(db, id);
  yield* removeRecordsOf(db, id);
  stores.remove(db, id);
}
