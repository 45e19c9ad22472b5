import type { PaymentMethod } from '../company/paymentSettings.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { FinanceAccount } from './account.ts';

/** Why money goes to an account: it was chosen, its way of payment leads there, or nothing else is known. */
export type AccountSource = 'entry' | 'method' | 'default';

export interface MoneyToPlace {
  accountId?: string | null | undefined;
  method?: PaymentMethodType | null | undefined;
}

interface ResolvedAccount {
  id: string;
  source: AccountSource;
}

/** The account of an entry: its own, that of its way of payment, or the default one. Archived ones count as none. */
export function resolveAccount(
  { accountId, method }: MoneyToPlace,
  accounts: readonly Pick<FinanceAccount, 'id' | 'isActive' | 'isDefault'>[],
  methods: readonly Pick<PaymentMethod, 'type' | 'accountId'>[],
): ResolvedAccount | null {
  const active = accounts.filter(({ isActive }) => isActive);
  const isActive = (id: string | null | undefined) => active.some((account) => account.id === id);

  if (accountId && isActive(accountId)) return { id: accountId, source: 'entry' };

  const routed = method && methods.find((each) => each.type === method && isActive(each.accountId));
  if (routed?.accountId) return { id: routed.accountId, source: 'method' };

  const usual = active.find(({ isDefault }) => isDefault);
  return usual ? { id: usual.id, source: 'default' } : null;
}
