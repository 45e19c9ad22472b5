import type Database from 'libsql';

export type Db = Database.Database;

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

/** Does a part of a transaction whole or not at all. The transaction goes on either way. */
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
