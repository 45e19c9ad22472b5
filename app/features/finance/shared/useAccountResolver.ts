import { type MoneyToPlace, resolveAccount } from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useAccountList } from '../api/accounts.ts';

/** Tells where an entry's money goes when nobody has picked an account. Null while that isn't known. */
export function useAccountResolver() {
  const { data } = useAccountList();
  const { methods } = useMe().company.settings.payment;
  return (money: MoneyToPlace) => resolveAccount(money, data?.accounts ?? [], methods);
}
