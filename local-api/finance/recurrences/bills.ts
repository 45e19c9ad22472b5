import { randomUUID } from 'node:crypto';
import { addDays, type DayKey, todayInZone } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { stores } from '../../stores/stores.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { entries, plainEntry, type StoredEntry } from '../entries.ts';
import { occurrencesIn, withoutBill } from './occurrences.ts';
import { recurrences, type StoredRecurrence } from './recurrences.ts';

const daysAhead = 45;
export const daysBack = 90;

export const todayOf = (db: Db, companyId: string): DayKey =>
  todayInZone(stores.get(db, companyId)?.timezone);

/** Makes the bills that fall due soon, one for each occurrence, and returns how many are new. */
export function makeBills(db: Db, recurrence: StoredRecurrence): number {
  if (!recurrence.isActive) return 0;
  const { companyId, billsFrom, billed } = recurrence;
  const until = addDays(todayOf(db, companyId), daysAhead);
  const missing = withoutBill(occurrencesIn(recurrence, billsFrom, until), billed);
  if (missing.length === 0) return 0;
  for (const { key, dueDate } of missing) {
    entries.put(db, {
      ...plainEntry,
      ...termsOf(db, recurrence),
      id: randomUUID(),
      companyId,
      type: recurrence.type,
      dueDate,
      origin: 'recurrence',
      recurrenceId: recurrence.id,
      occurrence: key,
      createdAt: new Date().toISOString(),
    });
  }
  const keys = missing.map(({ key }) => key);
  recurrences.put(db, { ...recurrence, billed: [...billed, ...keys] });
  return missing.length;
}

/** What every bill takes from its recurrence. */
export function termsOf(db: Db, recurrence: StoredRecurrence) {
  const { description, amountCents, accountId, categoryId, counterparty, notes } = recurrence;
  const supplier = suppliers.get(db, recurrence.supplierId);
  return {
    description,
    amountCents,
    accountId,
    categoryId,
    counterparty,
    notes,
    supplierId: supplier?.id ?? null,
    supplierName: supplier?.name ?? null,
  };
}

/** Bills from today on that nobody has paid. */
export function openBills(db: Db, { id, companyId }: StoredRecurrence): StoredEntry[] {
  return entries
    .find(db, { recurrenceId: id, dueDate: { from: todayOf(db, companyId) } })
    .filter(({ status, reconciled }) => status === 'pending' && !reconciled);
}

/** Takes them back, so that they can be made again. */
export function removeBills(db: Db, recurrence: StoredRecurrence): number {
  const open = openBills(db, recurrence);
  for (const { id } of open) entries.remove(db, id);
  const gone = new Set(open.map(({ occurrence }) => occurrence));
  recurrences.put(db, {
    ...recurrence,
    billed: recurrence.billed.filter((key) => !gone.has(key)),
  });
  return open.length;
}

/** Once in a while, for all stores. */
export function makeDueBills(db: Db) {
  for (const recurrence of recurrences.find(db, { isActive: true })) makeBills(db, recurrence);
}
