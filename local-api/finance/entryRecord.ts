import {
  type DayKey,
  type EntryDisplayStatus,
  entryLocks,
  type FinanceEntry,
  todayInZone,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { StoredStore } from '../stores/stores.ts';
import { financeAccounts } from './accounts.ts';
import { financeCategories } from './categories.ts';
import type { StoredEntry } from './entries.ts';

/**
 * Returns a function that converts stored entries for a response. Accounts and categories are read once for all
 * entries, so each response needs a new function.
 */
export function entryReader(db: Db, store: StoredStore): (entry: StoredEntry) => FinanceEntry {
  const companyId = store.id;
  const today = todayInZone(store.timezone);
  const accounts = new Map(financeAccounts.find(db, { companyId }).map((each) => [each.id, each]));
  const categories = new Map(
    financeCategories.find(db, { companyId }).map((each) => [each.id, each]),
  );
  return (stored) => {
    const {
      companyId,
      paidOn,
      before,
      foreseenCents,
      recurrenceId,
      occurrence,
      createdAt,
      ...entry
    } = stored;
    const category = categories.get(entry.categoryId ?? '');
    return {
      ...entry,
      displayStatus: displayStatusOf(entry, today),
      effectiveCompetenceDate: entry.competenceDate ?? entry.dueDate,
      accountName: accounts.get(entry.accountId ?? '')?.name ?? null,
      categoryName: category?.name ?? null,
      categoryColor: category?.color ?? null,
      categoryDreGroup: category?.dreGroup ?? null,
      lockedReason: entryLocks(entry).payment,
    };
  };
}

function displayStatusOf(
  { status, dueDate }: Pick<StoredEntry, 'status' | 'dueDate'>,
  today: DayKey,
): EntryDisplayStatus {
  if (status !== 'pending') return status;
  if (dueDate === today) return 'due_today';
  return dueDate < today ? 'overdue' : 'pending';
}
