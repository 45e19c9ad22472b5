import type { PaymentMethod } from '../company/paymentSettings.ts';
import type { PaymentMethodType } from '../orders/payments.ts';
import type { FinanceAccount } from './account.ts';

/**
 * Origin of the chosen account: it is saved in the entry, it belongs to the payment method, or it is the default
 * account.
 */
export type AccountSource = 'entry' | 'method' | 'default';

export interface MoneyToPlace {
  accountId?: string | null | undefined;
  method?: PaymentMethodType | null | undefined;
}

interface ResolvedAccount {
  id: string;
  source: AccountSource;
}

/**
 * Returns the store's payment methods of a type, enabled ones first. Used for payments that have only a type and no id
 * of a payment method.
 */
export function methodsOfType<Method extends Pick<PaymentMethod, 'type' | 'enabled'>>(
  methods: readonly Method[],
  type: PaymentMethodType | null | undefined,
): Method[] {
  const all = methods.filter((method) => method.type === type);
  return [...all.filter(({ enabled }) => enabled), ...all.filter(({ enabled }) => !enabled)];
}

/**
 * Returns the account for an entry's money: the entry's own account, or else the account of its payment method, or else
 * the default account. Archived accounts are skipped. Null: there is no such account.
 */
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
