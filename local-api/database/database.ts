import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';

export type Db = Database.Database;

/** `memory` forgets everything at the end; anything else is the folder that keeps the records. */
export function openDatabase(place: string): Db {
  if (place === 'memory') return new Database(':memory:');
  mkdirSync(place, { recursive: true });
  const db = new Database(join(place, 'torvi.db'));
  db.exec('pragma journal_mode = wal; pragma synchronous = normal');
  return db;
}

/** Books everything that `act` writes, or nothing of it. */
export function inTransaction<Result>(db: Db, act: () => Result): Result {
  db.exec('begin immediate');
  try {
    const result = act();
    db.exec('commit');
    return result;
  } catch (failure) {
    db.exec('rollback');
    throw failure;
  }
}
