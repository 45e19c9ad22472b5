import { financeAccountTypeLabels } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { financeAccounts } from './accounts.ts';

export const financeEndpoints = [
  endpoint('GET /finance/accounts', { access: 'finance.view' }, ({ db, storeId }) => ({
    accounts: financeAccounts
      .find(db, { companyId: storeId }, { order: 'sortOrder' })
      .filter(({ isActive }) => isActive)
      .map(({ companyId, ...account }) => ({
        ...account,
        typeLabel: financeAccountTypeLabels[account.type],
      })),
  })),
];
