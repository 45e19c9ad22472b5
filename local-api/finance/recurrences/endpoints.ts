/*
 * Lists, creates, changes and deletes recurrences, and creates their missing bills on request. The
 * work on bills is done in `bills.ts`; this code decides from which day they may be created and
 * passes it on as `billsFrom`. `billed` holds the keys of occurrences that already have a bill, so
 * repeated runs don't create them twice. Both fields have to be saved with the recurrence, because
 * later runs of `makeBills` start from them.
 */
import { randomUUID } from 'node:crypto';
import {
  addDays,
  type DayKey,
  endBeforeStartMessage,
  endsBeforeStart,
  laterDay,
  type Recurrence,
  type RecurrenceResult,
  recurrenceChangeSchema,
  recurrenceDeleteQuerySchema,
  recurrenceFrequencyLabels,
  recurrenceSchema,
  roundHalfUp,
  sumOf,
} from '@torvi/contracts';
import { log } from '../../audit/logRequest.ts';
import { changed } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';
import type { Call } from '../../server/call.ts';
import { endpoint } from '../../server/endpoint.ts';
import { refuse } from '../../server/refusal.ts';
import { todayOf } from '../../stores/stores.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { financeAccounts } from '../accounts.ts';
import { financeCategories } from '../categories.ts';
import { deleteEntry } from '../deleteEntry.ts';
import { demandReferences, withoutFieldsOfOtherType } from '../saveEntry.ts';
import { changeRecurrence, daysAhead, daysBack, makeBills, upcomingBills } from './bills.ts';
import { monthsBetween, occurrencesIn, withoutBill } from './occurrences.ts';
import { recurrences, type StoredRecurrence } from './recurrences.ts';

const access = 'finance.manage';

export const recurrenceEndpoints = [
  endpoint('GET /finance/recurrences', { access: 'finance.view' }, (call) =>
    recurrences
      .find(call.db, { companyId: call.storeId })
      .map((recurrence) => recurrenceRecord(call, recurrence)),
  ),

  endpoint('POST /finance/recurrences', { access, body: recurrenceSchema }, (call) => {
    const { db, storeId: companyId, body } = call;
    demandReferences(call, body, body.type);
    const recurrence: StoredRecurrence = {
      ...withoutFieldsOfOtherType(db, body),
      id: randomUUID(),
      companyId,
      billsFrom: firstDayOfBills(db, companyId, body.startDate),
      billed: [],
    };
    // Has to come before `makeBills`, which saves the recurrence again with the keys of its new
    // bills, but only if there are any. Saved afterwards, this object with its empty `billed`
    // would replace those keys, and the next run would create the same bills again.
    recurrences.put(db, recurrence);
    call.auditRecord = recurrence;
    return resultOf({ generated: makeBills(db, recurrence) });
  }),

  endpoint(
    'PATCH /finance/recurrences/:id',
    { access, body: recurrenceChangeSchema },
    (call): RecurrenceResult => {
      const { db } = call;
      // `applyToPending` is an instruction for this call, not a field of the recurrence, so it
      // must not be merged into the record.
      const { applyToPending = false, ...sent } = call.body;
      const before = open(call);
      demandReferences(call, sent, sent.type ?? before.type);
      const next = withoutFieldsOfOtherType(db, changed(before, sent));
      // A request may contain just one of the two dates, so they can only be compared after
      // merging.
      if (endsBeforeStart(next)) throw refuse.fields({ endDate: endBeforeStartMessage });
      if (!next.isActive && before.isActive) call.auditAction = 'finance_recurrence.paused';

      const billsFrom = billsAfterChange(db, before, next);
      return changeRecurrence(db, before, { ...next, billsFrom }, applyToPending);
    },
  ),

  endpoint(
    'DELETE /finance/recurrences/:id',
    { access, query: recurrenceDeleteQuerySchema },
    (call) => {
      const recurrence = open(call);
      // Covers only unpaid bills that are due today or later. Paid and overdue ones stay in either
      // case.
      const bills = call.query.keepPending ? [] : upcomingBills(call.db, recurrence);
      for (const bill of bills) deleteEntry(call, bill);
      recurrences.remove(call.db, recurrence.id);
      return resultOf({ removedPending: bills.length });
    },
  ),

  endpoint('POST /finance/recurrences/generate', { access }, (call) => {
    const { db, storeId: companyId } = call;
    const active = recurrences.find(db, { companyId, isActive: true });
    // The callback does more than count: it creates the bills and logs each recurrence that got
    // some. A second call on the same day finds their keys in `billed` and adds nothing.
    const generated = sumOf(active, (recurrence) => {
      const count = makeBills(db, recurrence);
      const facts = { generated: count };
      if (count > 0) log(call, 'finance_recurrence.generated', { of: recurrence, facts });
      return count;
    });
    return resultOf({ generated });
  }),
];

const open = (call: Call) => call.named(recurrences, 'Despesa fixa não encontrada.');

const resultOf = (result: Partial<RecurrenceResult>): RecurrenceResult => ({
  generated: 0,
  updatedPending: 0,
  removedPending: 0,
  ...result,
});

/**
 * A change of any other field, such as the amount, leaves the days of the bills as they are.
 */
const scheduleFields = ['frequency', 'dayOfMonth', 'startDate', 'endDate'] as const;

const hasNewSchedule = (before: StoredRecurrence, after: StoredRecurrence) =>
  scheduleFields.some((field) => before[field] !== after[field]);

/**
 * Limits how far back bills are created. On 2026-03-31, a start on 2025-06-01 gives 2025-12-31,
 * which is 90 days earlier; a start on 2026-02-01 is used as it is.
 */
function firstDayOfBills(db: Db, companyId: string, startDate: DayKey): DayKey {
  return laterDay(startDate, addDays(todayOf(db, companyId), -daysBack));
}

/**
 * Returns the first day for which bills are created after a change. Neither the end of a pause nor a new schedule
 * creates bills for the past.
 */
function billsAfterChange(db: Db, before: StoredRecurrence, next: StoredRecurrence): DayKey {
  const today = todayOf(db, before.companyId);
  if (next.isActive && !before.isActive) return today;
  // A new start date is left to the lines below, so moving it back can still create bills for up
  // to 90 past days.
  if (next.startDate === before.startDate && hasNewSchedule(before, next)) {
    return laterDay(today, next.startDate);
  }
  // The two dates differ if the start was too long ago, or if a pause or new schedule has moved
  // the first day. The stored day is then kept, so that an unrelated change, such as a new amount,
  // doesn't fill the days that were skipped.
  const hasGap = before.billsFrom !== before.startDate;
  return hasGap ? before.billsFrom : firstDayOfBills(db, before.companyId, next.startDate);
}

function recurrenceRecord({ db }: Call, recurrence: StoredRecurrence): Recurrence {
  // Takes the fields that only serve the creation of bills out of the answer.
  const { companyId, billsFrom, billed, setAside, ...stored } = recurrence;
  const { endDate, frequency, amountCents } = stored;
  const today = todayOf(db, companyId);
  const bills = upcomingBills(db, recurrence);
  // The next bill of a yearly recurrence may be more than a year away, if this year's bill already exists.
  const until = addDays(today, 366 + daysAhead);
  const coming = withoutBill(occurrencesIn(stored, laterDay(today, billsFrom), until), billed);
  // Day keys sort by date as plain text. An existing bill can be due earlier than the next
  // occurrence without one, so both lists are needed; if both are empty, the result is null and
  // the recurrence counts as ended.
  const [nextDueDate = null] = [...bills, ...coming].map(({ dueDate }) => dueDate).sort();
  // The open amount covers only bills due today or later. For the monthly equivalent, a weekly
  // amount is spread over the year: 10,000 × 52 / 12 gives 43,333 after rounding, not four times
  // the amount.
  return {
    ...stored,
    frequencyLabel: recurrenceFrequencyLabels[frequency],
    accountName: financeAccounts.get(db, stored.accountId)?.name ?? null,
    categoryName: financeCategories.get(db, stored.categoryId)?.name ?? null,
    supplierName: suppliers.get(db, stored.supplierId)?.name ?? null,
    ended: nextDueDate === null || (endDate !== null && endDate < today),
    nextDueDate,
    openCount: bills.length,
    openAmountCents: sumOf(bills, (bill) => bill.amountCents),
    monthlyEquivalentCents: roundHalfUp(
      frequency === 'weekly' ? (amountCents * 52) / 12 : amountCents / monthsBetween[frequency],
    ),
  };
}
