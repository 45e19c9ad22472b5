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

/**
 * Account as stored. Its balance is calculated from its movements, and the payment settings decide which payments it
 * receives.
 */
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

/** Default values of a new account. */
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

/**
 * Returns the account that a user has chosen for a payment or transfer. Fails if it was deleted or archived meanwhile.
 */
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

/**
 * Returns the id of the account that pays or receives an entry: the account saved in the entry, or else that of its
 * payment method, or else the default account. Null: there is none.
 */
export function accountOfBill(
  db: Db,
  { companyId, accountId, paymentMethod }: Bill,
): string | null {
  const accounts = financeAccounts.find(db, { companyId });
  const { methods } = readSettings(stores.get(db, companyId)?.settings ?? {}).payment;
  return resolveAccount({ accountId, method: paymentMethod }, accounts, methods)?.id ?? null;
}
