import { endpoint } from '../server/endpoint.ts';
import { accountRecord, financeAccounts } from './accounts.ts';

export const financeEndpoints = [
  endpoint('GET /finance/accounts', { access: 'finance.view' }, ({ db, storeId }) => ({
    accounts: financeAccounts
      .find(db, { companyId: storeId })
      .filter(({ isActive }) => isActive)
      .map(accountRecord),
  })),
];
