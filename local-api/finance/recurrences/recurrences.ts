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
  /** First day for which bills are created. It may be later than `startDate`, for example after a pause. */
  billsFrom: DayKey;
  /** Keys of the planned bills that were already created, even if a user has deleted them since. */
  billed: string[];
  /** Open bills that were removed when the recurrence was paused. */
  setAside?: StoredEntry[];
}

export const recurrences = new Collection('finance_recurrences', {
  columns: ({ companyId, isActive }: StoredRecurrence) => ({ companyId, isActive }),
  indexes: [['companyId', 'isActive'], ['isActive']],
});

export function forgetInRecurrences(
  db: Db,
  field: 'accountId' | 'categoryId',
  { id, companyId }: { id: string; companyId: string },
) {
  for (const recurrence of recurrences.find(db, { companyId })) {
    if (recurrence[field] === id) recurrences.put(db, { ...recurrence, [field]: null });
  }
}
