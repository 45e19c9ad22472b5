import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { migrateCouponUses } from '../coupons/migrateCouponUses.ts';
import { rewordTypedNotes } from '../customers/account.ts';
import { migrateBooks } from '../finance/migrateBooks.ts';
import { recalculateSalesFigures } from '../orders/keepOrder.ts';
import { migrateDeposits } from '../orders/status/cancelOrder.ts';
import { migratePaidOrders } from '../orders/status/migratePaidOrders.ts';
import { migrateChargePhones } from '../payments/charges.ts';
import {
  migrateArrivals,
  migrateRealCosts,
  migrateTypedCosts,
} from '../products/costMigrations.ts';
import { movements } from '../products/stock.ts';
import { codeChecksum } from './codeChecksum.ts';
import { openCollections } from './collection.ts';
import { type Db, inTransaction } from './database.ts';

/** Removes the stored total cost from orders. It would be wrong after a later correction of product costs. */
function forgetCostTotals(db: Db) {
  db.exec(`update orders set data = json_remove(data, '$.costTotalCents')`);
}

/** Adds the missing `inventoryCountId` to stock adjustments that corrected a loss from a stock count. */
function nameCorrectedCounts(db: Db) {
  for (const move of movements.find(db, { type: 'adjustment', isLoss: true })) {
    const { productId, variantId, createdAt } = move;
    const losses = movements.find(db, { productId, variantId, isLoss: true });
    const wrong = losses.findLast((each) => (each.lost ?? 0) > 0 && each.createdAt <= createdAt);
    if (wrong?.inventoryCountId) {
      movements.put(db, { ...move, inventoryCountId: wrong.inventoryCountId });
    }
  }
}

/**
 * Migrations. Each runs once for every database, in this order. New ones go to the end, and none may be removed,
 * because the database stores only how many have run.
 */
const steps = [
  migrateArrivals,
  migrateBooks,
  rewordTypedNotes,
  // Replaced by a later migration. The empty function stays, because the database stores only how many migrations have
  // run.
  () => {},
  migrateDeposits,
  migrateTypedCosts,
  forgetCostTotals,
  migrateRealCosts,
  nameCorrectedCounts,
  migrateCouponUses,
  migratePaidOrders,
  migrateChargePhones,
];

/** Value of `user_version` in databases that have run none of these migrations. */
const firstVersion = 2;

/**
 * Opens the database in the folder `place` and runs its missing migrations. With "memory", nothing is stored on disk.
 */
export function openDatabase(place: string): Db {
  const isKept = place !== 'memory';
  const db = isKept ? openFile(place) : new Database(':memory:');
  try {
    inTransaction(db, () => bringAlong(db, isKept ? codeChecksum() : 0));
  } catch (failure) {
    // Closing empties the log file (WAL). It contains the data of the failed migration and may have filled the disk.
    closeDatabase(db);
    throw failure;
  }
  db.exec('pragma busy_timeout = 5000');
  return db;
}

/** Closes the database. Before that, moves the latest changes from the separate log file (WAL) into the main file. */
export function closeDatabase(db: Db) {
  db.exec('pragma wal_checkpoint(truncate)');
  db.close();
}

function openFile(folder: string): Db {
  mkdirSync(folder, { recursive: true });
  // Waits up to 5 minutes, because another server may be migrating a large database.
  const db = new Database(join(folder, 'torvi.db'), { timeout: 300_000 });
  // With these settings, confirmed changes survive a power cut.
  db.exec('pragma journal_mode = wal; pragma synchronous = full;');
  // Cache of 32 MB: SQLite's own 2 MB are too small for large transactions, such as applying a stock count.
  db.exec('pragma cache_size = -32000');
  return db;
}

/**
 * Runs missing migrations, and recalculates the columns of all tables if the code has changed. The database stores the
 * number of migrations in `user_version` and the checksum of the code in `application_id`.
 */
function bringAlong(db: Db, code: number) {
  const told =
    'select user_version, application_id from pragma_user_version, pragma_application_id';
  const shop = db.prepare(told).get() as { user_version: number; application_id: number };
  const done = Math.max(shop.user_version - firstVersion, 0);
  if (done > steps.length) {
    const message =
      'A loja já foi aberta em uma versão mais nova do Torvi. Atualize o Torvi para abri-la.';
    throw Object.assign(new Error(message), { code: 'NEWER_SHOP' });
  }
  const isOutdated = shop.application_id !== code;
  if (isOutdated && shop.user_version > 0) {
    console.log(
      'Atualizando a loja para esta versão. Com muitas vendas, pode levar alguns minutos.',
    );
  }
  openCollections(db, isOutdated);
  for (const step of steps.slice(done)) step(db);
  if (isOutdated) recalculateSalesFigures(db);
  // Written only if something has changed, so that the database can be opened even when the disk is full.
  if (isOutdated || done < steps.length) {
    const version = firstVersion + steps.length;
    db.exec(`pragma user_version = ${version}; pragma application_id = ${code}`);
  }
}
