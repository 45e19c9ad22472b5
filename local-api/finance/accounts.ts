import type { DayKey, FinanceAccountType, PaymentMethodType } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { readSettings } from '../stores/readSettings.ts';
import { stores } from '../stores/stores.ts';

/** An account as it is kept. Its balance follows from what moved, and what lands in it from the settings. */
export interface StoredAccount {
  id: string;
  companyId: string;
  name: string;
  type: FinanceAccountType;
  institution: string | null;
  color: string | null;
  openingBalanceCents: number;
  openingDate: DayKey | null;
  sortOrder: number;
  isDefault: boolean;
  isActive: boolean;
}

export const financeAccounts = new Collection('finance_accounts', {
  columns: ({ companyId, sortOrder }: StoredAccount) => ({ companyId, sortOrder }),
  indexes: [['companyId', 'sortOrder']],
});

/** What is known of an account that has only a name. */
export const plainAccount: Omit<StoredAccount, 'id' | 'companyId' | 'name'> = {
  type: 'bank',
  institution: null,
  color: null,
  openingBalanceCents: 0,
  openingDate: null,
  sortOrder: 0,
  isDefault: false,
  isActive: true,
};

/** The account of the first payment method of that type that has an open one, or else the default one. */
export function accountToPayFrom(
  db: Db,
  companyId: string,
  type: PaymentMethodType | null,
): StoredAccount | undefined {
  const active = financeAccounts.find(db, { companyId }).filter(({ isActive }) => isActive);
  const settings = stores.get(db, companyId)?.settings ?? {};
  const { methods } = readSettings(settings).payment;
  const routed = methods
    .filter((method) => method.type === type)
    .map(({ accountId }) => active.find(({ id }) => id === accountId))
    .find((account) => account !== undefined);
  return routed ?? active.find(({ isDefault }) => isDefault);
}
