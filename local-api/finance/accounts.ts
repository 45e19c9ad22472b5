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

interface Bill {
  companyId: string;
  accountId: string | null;
  paymentMethod: PaymentMethodType | null;
}

/**
 * Where the money of a bill leaves or arrives. It may name an account that has been archived since: nothing leaves
 * or reaches that one any more.
 */
export function accountOfBill(
  db: Db,
  { companyId, accountId, paymentMethod }: Bill,
): string | null {
  if (financeAccounts.get(db, accountId)?.isActive) return accountId;
  return accountToPayFrom(db, companyId, paymentMethod)?.id ?? null;
}
