import type { DayKey, Recurrence } from '@torvi/contracts';
import { Collection } from '../../database/collection.ts';
import type { Db } from '../../database/database.ts';
import type { StoredEntry } from '../entries.ts';
import type { Schedule } from './occurrences.ts';

export interface StoredRecurrence
  extends Schedule,
    Pick<
      Recurrence,
      | 'id'
      | 'type'
      | 'description'
      | 'amountCents'
      | 'accountId'
      | 'categoryId'
      | 'supplierId'
      | 'counterparty'
      | 'notes'
      | 'isActive'
    > {
  companyId: string;
  /** No bills are made for earlier days: a pause leaves a gap. */
  billsFrom: DayKey;
  /** The occurrences that have had their bill, also where somebody has deleted it since. */
  billed: string[];
  /** The open bills that its pause has taken out of the books. */
  setAside?: StoredEntry[];
}

export const recurrences = new Collection('finance_recurrences', {
  columns: ({ companyId, isActive }: StoredRecurrence) => ({ companyId, isActive }),
  indexes: [['companyId', 'isActive'], ['isActive']],
});

/** An account or a category that is gone: the recurrences that name it go on without. */
export function forgetInRecurrences(
  db: Db,
  field: 'accountId' | 'categoryId',
  { id, companyId }: { id: string; companyId: string },
) {
  for (const recurrence of recurrences.find(db, { companyId })) {
    if (recurrence[field] === id) recurrences.put(db, { ...recurrence, [field]: null });
  }
}
