import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { migrateCouponUses } from '../coupons/migrateCouponUses.ts';
import { rewordTypedNotes } from '../customers/account.ts';
import { migrateBooks } from '../finance/migrateBooks.ts';
import { tellAnew } from '../orders/keepOrder.ts';
import { migrateDeposits } from '../orders/status/cancelOrder.ts';
import {
  migrateArrivals,
  migrateRealCosts,
  migrateTypedCosts,
} from '../products/costMigrations.ts';
import { movements } from '../products/stock.ts';
import { codeMark } from './codeMark.ts';
import { openCollections } from './collection.ts';
import { type Db, inTransaction } from './database.ts';

/** Older orders have a copy of what their goods cost, which nobody corrects. */
function forgetCostTotals(db: Db) {
  db.exec(`update orders set data = json_remove(data, '$.costTotalCents')`);
}

/** Whoever typed a balance that gave back what a count had missed put that count right. */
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

/** What brings older shops along. Each is done once, in this order: a new one goes to the end, and all stay. */
const steps = [
  migrateArrivals,
  migrateBooks,
  rewordTypedNotes,
  // What this one did follows from the last one.
  () => {},
  migrateDeposits,
  migrateTypedCosts,
  forgetCostTotals,
  migrateRealCosts,
  nameCorrectedCounts,
  migrateCouponUses,
];

/** Of the shops that had none of these yet. */
const firstVersion = 2;

/** `memory` forgets everything at the end; anything else is the folder that keeps the records. */
export function openDatabase(place: string): Db {
  const isKept = place !== 'memory';
  const db = isKept ? openFile(place) : new Database(':memory:');
  try {
    inTransaction(db, () => bringAlong(db, isKept ? codeMark() : 0));
  } catch (failure) {
    // What was written in vain would keep a full disk full.
    closeDatabase(db);
    throw failure;
  }
  db.exec('pragma busy_timeout = 5000');
  return db;
}

/** Afterwards the file has everything: what was written last stands in another one beside it until then. */
export function closeDatabase(db: Db) {
  db.exec('pragma wal_checkpoint(truncate)');
  db.close();
}

function openFile(folder: string): Db {
  mkdirSync(folder, { recursive: true });
  // Another server may be bringing a large shop along just now.
  const db = new Database(join(folder, 'torvi.db'), { timeout: 300_000 });
  // What was answered as booked is still there after a power cut.
  db.exec('pragma journal_mode = wal; pragma synchronous = full;');
  return db;
}

/** A shop tells how many steps it has seen, and which code has filled its tables last. */
function bringAlong(db: Db, code: number) {
  const told =
    'select user_version, application_id from pragma_user_version, pragma_application_id';
  const shop = db.prepare(told).get() as { user_version: number; application_id: number };
  const seen = Math.max(shop.user_version - firstVersion, 0);
  if (seen > steps.length) {
    const message = 'A loja já foi aberta por um Torvi mais novo. Atualize o Torvi para abri-la.';
    throw Object.assign(new Error(message), { code: 'NEWER_SHOP' });
  }
  const isOutdated = shop.application_id !== code;
  if (isOutdated && shop.user_version > 0) {
    console.log(
      'Atualizando a loja para esta versão. Com muitas vendas, pode levar alguns minutos.',
    );
  }
  openCollections(db, isOutdated);
  for (const step of steps.slice(seen)) step(db);
  if (isOutdated) tellAnew(db);
  // Where the disk is full, a file that is not written to still opens.
  if (isOutdated || seen < steps.length) {
    const version = firstVersion + steps.length;
    db.exec(`pragma user_version = ${version}; pragma application_id = ${code}`);
  }
}
