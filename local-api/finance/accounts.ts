import { type FinanceAccount, financeAccountTypeLabels } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';

interface StoredAccount extends Omit<FinanceAccount, 'typeLabel'> {
  companyId: string;
}

export const financeAccounts = new Collection('finance_accounts', {
  columns: ({ companyId }: StoredAccount) => ({ companyId }),
  indexes: [['companyId']],
});

export function accountRecord({ companyId, ...account }: StoredAccount): FinanceAccount {
  return { ...account, typeLabel: financeAccountTypeLabels[account.type] };
}
