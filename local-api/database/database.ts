import type Database from 'libsql';
import { checkTimeLimit } from './timeLimit.ts';

export type Db = Database.Database;

/**
 * Runs `act` in a transaction. None of its changes are saved if `act` throws or exceeds the time limit, even if it
 * catches that error.
 */
export function inTransaction<Result>(db: Db, act: () => Result): Result {
  db.exec('begin immediate');
  try {
    const result = act();
    checkTimeLimit();
    db.exec('commit');
    return result;
  } catch (failure) {
    endPart(db, 'rollback');
    throw failure;
  }
}

/** Runs `act` as a part of the current transaction. If `act` throws, only its own changes are undone. */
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

/** Runs `act` as a part of the current transaction, and undoes all its changes. */
export function withoutChanges<Result>(db: Db, act: () => Result): Result {
  db.exec('savepoint part');
  try {
    return act();
  } finally {
    endPart(db, 'rollback to part');
    endPart(db, 'release part');
  }
}

/**
 * Ends a transaction or a part of it. When the disk is full, SQLite has already undone the transaction, and a second
 * rollback would hide the original error.
 */
function endPart(db: Db, how: string) {
  if (db.inTransaction) db.exec(how);
}

export const isDiskFull = (failure: unknown) =>
  failure instanceof Error && 'code' in failure && failure.code === 'SQLITE_FULL';
