import type { FinanceAccount, PaymentMethod, PaymentMethodType } from '@torvi/contracts';

/** Why money goes to an account that nobody has picked for it. */
export const accountSourceHints = {
  entry: 'Conta escolhida no lançamento.',
  method: 'Conta onde cai essa forma de pagamento.',
  default: 'Conta padrão da loja.',
} as const;
export type AccountSource = keyof typeof accountSourceHints;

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
  accounts: readonly FinanceAccount[],
  methods: readonly PaymentMethod[],
): ResolvedAccount | null {
  const active = accounts.filter(({ isActive }) => isActive);
  const isActive = (id: string | null | undefined) => active.some((account) => account.id === id);

  if (accountId && isActive(accountId)) return { id: accountId, source: 'entry' };

  const routed = method && methods.find((each) => each.type === method && isActive(each.accountId));
  if (routed?.accountId) return { id: routed.accountId, source: 'method' };

  const usual = active.find(({ isDefault }) => isDefault);
  return usual ? { id: usual.id, source: 'default' } : null;
}
