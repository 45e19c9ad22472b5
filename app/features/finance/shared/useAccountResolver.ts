import { type MoneyToPlace, resolveAccount } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../api/accounts.ts';

/**
 * Returns a function that finds the account for a payment if the user selects none. Its result is null if no account
 * fits.
 */
export function useAccountResolver() {
  const { data } = useAccountList();
  const { methods } = useMe().company.settings.payment;
  return (money: MoneyToPlace) => resolveAccount(money, data?.accounts ?? [], methods);
}
