import { randomUUID } from 'node:crypto';
import { addDays, type RecurrenceResult } from '@torvi/contracts';
import { logSystemAction } from '../../audit/logRequest.ts';
import type { Db } from '../../database/database.ts';
import { todayOf } from '../../stores/stores.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { entries, plainEntry, type StoredEntry } from '../entries.ts';
import { withoutFieldsOfOtherType } from '../saveEntry.ts';
import { occurrenceFor, occurrencesIn, withoutBill } from './occurrences.ts';
import { recurrences, type StoredRecurrence } from './recurrences.ts';

export const daysAhead = 45;
export const daysBack = 90;

/** Creates the missing bills of a recurrence for the next 45 days. Returns how many were created. */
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

/** Returns the fields that each bill copies from its recurrence. */
function termsOf(db: Db, recurrence: StoredRecurrence) {
  const { type, description, amountCents, accountId, categoryId, counterparty, notes } = recurrence;
  const supplier = suppliers.get(db, recurrence.supplierId);
  return {
    type,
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

/** Returns the unpaid bills of a recurrence that are due today or later. */
export function upcomingBills(db: Db, { id, companyId }: StoredRecurrence): StoredEntry[] {
  return entries
    .find(db, { recurrenceId: id, dueDate: { from: todayOf(db, companyId) } })
    .filter(({ status, reconciled }) => status === 'pending' && !reconciled);
}

/**
 * Saves a changed recurrence. With `applyToPending`, its open bills change too. Pausing a recurrence removes its open
 * bills. Ending the pause restores the bills that aren't overdue yet.
 */
export function changeRecurrence(
  db: Db,
  before: StoredRecurrence,
  next: StoredRecurrence,
  applyToPending: boolean,
): RecurrenceResult {
  const today = todayOf(db, next.companyId);
  const open = upcomingBills(db, before);
  const { setAside = [] } = before;
  const bills = [...open, ...setAside.filter(({ dueDate }) => dueDate >= today)];
  const kept = applyToPending ? followed(db, bills, before, next) : bills;
  const booked = next.isActive ? kept : [];

  for (const { id } of open) if (!booked.some((bill) => bill.id === id)) entries.remove(db, id);
  for (const bill of booked) if (!open.includes(bill)) entries.put(db, bill);
  const freed = [...open, ...setAside].map(({ occurrence }) => occurrence);
  const saved = recurrences.put(db, {
    ...next,
    billed: [
      ...before.billed.filter((key) => !freed.includes(key)),
      ...kept.flatMap(({ occurrence }) => occurrence ?? []),
    ],
    setAside: next.isActive ? [] : kept,
  });

  const stayed = booked.filter(({ id }) => open.some((bill) => bill.id === id));
  return {
    generated: booked.length - stayed.length + makeBills(db, saved),
    updatedPending: stayed.filter((bill) => !open.includes(bill)).length,
    removedPending: open.length - stayed.length,
  };
}

/**
 * Applies a change of the recurrence to its open bills. Copies only the fields that have changed, so that a bill keeps
 * what users have entered in it, such as the real amount for power. Leaves out bills that the new schedule doesn't
 * contain.
 */
function followed(
  db: Db,
  bills: readonly StoredEntry[],
  before: StoredRecurrence,
  next: StoredRecurrence,
): StoredEntry[] {
  const former = new Map(Object.entries(termsOf(db, before)));
  const isNew = ([name, value]: [string, unknown]) => value !== former.get(name);
  const newTerms = Object.entries(termsOf(db, next)).filter(isNew);
  return bills.flatMap((bill) => {
    const key = bill.occurrence ?? bill.dueDate;
    const planned = occurrenceFor(next, key);
    const isMoved = planned?.dueDate !== occurrenceFor(before, key)?.dueDate;
    const isOver = next.endDate !== null && bill.dueDate > next.endDate;
    if (!planned && (isMoved || isOver)) return [];
    if (!isMoved && newTerms.length === 0) return [bill];
    const day = isMoved && planned && { dueDate: planned.dueDate, occurrence: planned.key };
    return [withoutFieldsOfOtherType(db, { ...bill, ...Object.fromEntries(newTerms), ...day })];
  });
}

/** Creates the missing bills of all stores, and logs each recurrence that has got new ones. Runs every hour. */
export function makeAllBills(db: Db) {
  for (const recurrence of recurrences.find(db, { isActive: true })) {
    const generated = makeBills(db, recurrence);
    if (generated > 0) {
      logSystemAction(db, 'finance_recurrence.generated', recurrence, { generated });
    }
  }
}
