import { randomUUID } from 'node:crypto';
import {
  addDays,
  type DayKey,
  earlierDay,
  endBeforeStart,
  endsBeforeStart,
  laterDay,
  monthOf,
  type Recurrence,
  type RecurrenceResult,
  recurrenceChangeSchema,
  recurrenceDeleteQuerySchema,
  recurrenceFrequencyLabels,
  recurrenceSchema,
  roundHalfUp,
} from '@torvi/contracts';
import { changed } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';
import type { Call } from '../../server/call.ts';
import { endpoint } from '../../server/endpoint.ts';
import { refuse } from '../../server/refusal.ts';
import { suppliers } from '../../suppliers/suppliers.ts';
import { financeAccounts } from '../accounts.ts';
import { financeCategories } from '../categories.ts';
import { entries } from '../entries.ts';
import { demandReferences, withoutMisfits } from '../saveEntry.ts';
import { daysBack, makeBills, openBills, removeBills, termsOf, todayOf } from './bills.ts';
import { monthsBetween, occurrencesIn } from './occurrences.ts';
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
      ...withoutMisfits(db, body),
      id: randomUUID(),
      companyId,
      billsFrom: firstDayOfBills(db, companyId, body.startDate),
      billed: [],
    };
    recurrences.put(db, recurrence);
    return resultOf({ generated: makeBills(db, recurrence) });
  }),

  endpoint(
    'PATCH /finance/recurrences/:id',
    { access, body: recurrenceChangeSchema },
    (call): RecurrenceResult => {
      const { db } = call;
      const { applyToPending = false, ...sent } = call.body;
      const before = open(call);
      demandReferences(call, sent, sent.type ?? before.type);
      const next = withoutMisfits(db, changed(before, sent));
      if (endsBeforeStart(next)) throw refuse.fields({ endDate: endBeforeStart });
      if (!next.isActive && before.isActive) call.deed = 'finance_recurrence.paused';

      const billsFrom = billsAfterChange(db, before, next, applyToPending);
      const saved = recurrences.put(db, { ...next, billsFrom });
      const follows = next.isActive
        ? applyToPending && hasNewSchedule(before, next)
        : before.isActive;
      const removedPending = follows ? removeBills(db, saved) : 0;
      const updatedPending = applyToPending && !follows ? updateBills(call, before, saved) : 0;
      const generated = makeBills(db, recurrences.get(db, saved.id) ?? saved);
      return { generated, updatedPending, removedPending };
    },
  ),

  endpoint(
    'DELETE /finance/recurrences/:id',
    { access, query: recurrenceDeleteQuerySchema },
    (call) => {
      const recurrence = open(call);
      const removedPending = call.query.keepPending ? 0 : removeBills(call.db, recurrence);
      recurrences.remove(call.db, recurrence.id);
      return resultOf({ removedPending });
    },
  ),

  endpoint('POST /finance/recurrences/generate', { access }, ({ db, storeId: companyId }) => {
    const generated = recurrences
      .find(db, { companyId, isActive: true })
      .reduce((sum, recurrence) => sum + makeBills(db, recurrence), 0);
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

const scheduleFields = ['frequency', 'dayOfMonth', 'startDate', 'endDate'] as const;

const hasNewSchedule = (before: StoredRecurrence, after: StoredRecurrence) =>
  scheduleFields.some((field) => before[field] !== after[field]);

function firstDayOfBills(db: Db, companyId: string, startDate: DayKey): DayKey {
  return laterDay(startDate, addDays(todayOf(db, companyId), -daysBack));
}

/** Neither a pause nor a new schedule makes anybody owe bills of the past. */
function billsAfterChange(
  db: Db,
  before: StoredRecurrence,
  next: StoredRecurrence,
  replacesBills: boolean,
): DayKey {
  const today = todayOf(db, before.companyId);
  if (next.isActive && !before.isActive) return today;
  if (next.startDate === before.startDate && hasNewSchedule(before, next)) {
    // The bill of the 25th is still owed when the new day is the 15th, and that is over.
    const replaced = replacesBills && next.frequency !== 'weekly' ? openBills(db, before) : [];
    const from = replaced
      .map(({ occurrence, dueDate }) => `${monthOf(occurrence ?? dueDate)}-01`)
      .reduce(earlierDay, today);
    return laterDay(from, next.startDate);
  }
  const hasGap = before.billsFrom !== before.startDate;
  return hasGap ? before.billsFrom : firstDayOfBills(db, before.companyId, next.startDate);
}

/**
 * What is new reaches the open bills. The rest stays as somebody has entered it there, such as what the power
 * really cost; only where nothing is new do they take everything.
 */
function updateBills({ db }: Call, before: StoredRecurrence, after: StoredRecurrence): number {
  const bills = openBills(db, after);
  const former = Object.entries({ ...termsOf(db, before), type: before.type });
  const terms = { ...termsOf(db, after), type: after.type };
  const same = former.filter(([name, value]) => terms[name as keyof typeof terms] === value);
  const isNew = same.length < former.length;
  for (const bill of bills) {
    const kept = isNew ? same.map(([name]) => [name, bill[name as keyof typeof terms]]) : [];
    entries.put(db, { ...bill, ...terms, ...Object.fromEntries(kept) });
  }
  return bills.length;
}

function recurrenceRecord({ db }: Call, recurrence: StoredRecurrence): Recurrence {
  const { companyId, billsFrom, billed, ...stored } = recurrence;
  const { endDate, frequency, amountCents } = stored;
  const today = todayOf(db, companyId);
  const bills = openBills(db, recurrence);
  // Even a yearly one is due within a year and a bit.
  const [next] = occurrencesIn({ ...stored, endDate: null }, today, addDays(today, 400));
  return {
    ...stored,
    frequencyLabel: recurrenceFrequencyLabels[frequency],
    accountName: financeAccounts.get(db, stored.accountId)?.name ?? null,
    categoryName: financeCategories.get(db, stored.categoryId)?.name ?? null,
    supplierName: suppliers.get(db, stored.supplierId)?.name ?? null,
    ended: endDate !== null && endDate < today,
    nextDueDate: next?.dueDate ?? stored.startDate,
    openCount: bills.length,
    openAmountCents: bills.reduce((sum, bill) => sum + bill.amountCents, 0),
    monthlyEquivalentCents: roundHalfUp(
      frequency === 'weekly' ? (amountCents * 52) / 12 : amountCents / monthsBetween[frequency],
    ),
  };
}
