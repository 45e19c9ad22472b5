import { removeRecordsOf } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { removePictures } from '../media/endpoints.ts';
import { stores } from './stores.ts';

/** Deletes the stores whose owners wanted it and have let the days to think it over pass. */
export function deleteStores(db: Db, now = new Date().toISOString()) {
  for (const { id, deletionScheduledFor } of stores.all(db)) {
    if (deletionScheduledFor === null || deletionScheduledFor > now) continue;
    removePictures(db, id);
    removeRecordsOf(db, id);
    stores.remove(db, id);
  }
}
