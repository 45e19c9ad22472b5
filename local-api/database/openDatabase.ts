import { existsSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { openCollections } from './collection.ts';
import { type Db, inTransaction } from './database.ts';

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
