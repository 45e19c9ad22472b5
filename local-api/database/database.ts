import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { openCollections } from './collection.ts';

export type Db = Database.Database;

/** `memory` forgets everything at the end; anything else is the folder that keeps the records. */
export function openDatabase(place: string): Db {
  const db = place === 'memory' ? new Database(':memory:') : openFile(place);
  openCollections(db);
  return db;
}

function openFile(folder: string): Db {
  mkdirSync(folder, { recursive: true });
  const db = new Database(join(folder, 'torvi.db'));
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

/** The same for a part of a transaction, which goes on either way. */
export function inSavepoint<Result>(db: Db, act: () => Result): Result {
  db.exec('savepoint part');
  try {
    return act();
  } catch (failure) {
    db.exec('rollback to part');
    throw failure;
  } finally {
    db.exec('release part');
  }
}
