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

/** For money of which only the kind of payment is known: the ways in use lead, those switched off follow. */
export function methodsOfType<Method extends Pick<PaymentMethod, 'type' | 'enabled'>>(
  methods: readonly Method[],
  type: PaymentMethodType | null | undefined,
): Method[] {
  const all = methods.filter((method) => method.type === type);
  return [...all.filter(({ enabled }) => enabled), ...all.filter(({ enabled }) => !enabled)];
}

/** The account of an entry: its own, that of its way of payment, or the default one. Archived ones count as none. */
export function resolveAccount(
  { accountId, method }: MoneyToPlace,
  accounts: readonly Pick<FinanceAccount, 'id' | 'isActive' | 'isDefault'>[],
  methods: readonly Pick<PaymentMethod, 'type' | 'accountId' | 'enabled'>[],
): ResolvedAccount | null {
  const active = accounts.filter(({ isActive }) => isActive);
  const isActive = (id: string | null | undefined) => active.some((account) => account.id === id);

  if (accountId && isActive(accountId)) return { id: accountId, source: 'entry' };

  const routed = methodsOfType(methods, method).find((each) => isActive(each.accountId));
  if (routed?.accountId) return { id: routed.accountId, source: 'method' };

  const usual = active.find(({ isDefault }) => isDefault);
  return usual ? { id: usual.id, source: 'default' } : null;
}
