import {
  type DayKey,
  type FinanceAccountType,
  readSettings,
  resolveAccount,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { stores } from '../stores/stores.ts';
import type { StoredEntry } from './entries.ts';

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

export const requireAccountFromUrl = (call: Call): StoredAccount =>
  call.named(financeAccounts, 'Conta não encontrada.');

/** The account that somebody names for money that moves now. Another device may have closed it. */
export function requireActiveAccount(call: Call, id: string, field = 'accountId'): StoredAccount {
  const account = call.find(financeAccounts, id);
  if (!account) throw refuse.missing({ [field]: 'Esta conta não existe mais.' });
  if (!account.isActive) {
    throw refuse.fields({ [field]: 'Esta conta foi arquivada. Escolha outra.' });
  }
  return account;
}

type Bill = Pick<StoredEntry, 'companyId'> &
  Partial<Pick<StoredEntry, 'accountId' | 'paymentMethod'>>;

/** Where the money of a bill leaves or arrives. */
export function accountOfBill(
  db: Db,
  { companyId, accountId, paymentMethod }: Bill,
): string | null {
  const accounts = financeAccounts.find(db, { companyId });
  const { methods } = readSettings(stores.get(db, companyId)?.settings ?? {}).payment;
  return resolveAccount({ accountId, method: paymentMethod }, accounts, methods)?.id ?? null;
}
