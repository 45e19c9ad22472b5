import { existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { openCollections } from './collection.ts';

export type Db = Database.Database;

/** `memory` forgets everything at the end; anything else is the folder that keeps the records. */
export function openDatabase(place: string): Db {
  const db = place === 'memory' ? new Database(':memory:') : openFile(place);
  inTransaction(db, () => openCollections(db));
  return db;
}

/** Afterwards the file has everything: what was written last stands in another one beside it until then. */
export function closeDatabase(db: Db) {
  db.exec('pragma wal_checkpoint(truncate)');
  db.close();
}

/** Goes up when records that were kept earlier no longer make sense. */
const recordsVersion = 2;

interface Versioned {
  user_version: number;
}

function openFile(folder: string): Db {
  mkdirSync(folder, { recursive: true });
  const file = join(folder, 'torvi.db');
  const isNew = !existsSync(file);
  // Another server may be writing just now.
  const db = new Database(file, { timeout: 5_000 });
  const { user_version: version } = db.prepare('pragma user_version').get() as Versioned;
  if (!isNew && version !== recordsVersion) {
    db.close();
    throw new Error(`A loja em ${folder} é de outra versão. Apague a pasta para começar de novo.`);
  }
  // Where the disk is full, a file that is not written to still opens.
  if (isNew) db.exec(`pragma user_version = ${recordsVersion}`);
  // What was answered as booked is still there after a power cut.
  db.exec('pragma journal_mode = wal; pragma synchronous = full;');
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
    endPart(db, 'rollback');
    throw failure;
  }
}

/** The same for a part of a transaction, which goes on either way. */
export function inSavepoint<Result>(db: Db, act: () => Result): Result {
  db.exec('savepoint part');
  try {
    return act();
  } catch (failure) {
    endPart(db, 'rollback to part');
    throw failure;
  } finally {
    endPart(db, 'release part');
  }
}

/** Where the disk is full, the database has taken everything back by itself: asking again would hide the cause. */
function endPart(db: Db, how: string) {
  if (db.inTransaction) db.exec(how);
}
