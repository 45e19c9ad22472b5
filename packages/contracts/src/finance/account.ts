import type { DayKey } from '../dates/days.ts';
import type { PaymentProvider } from '../orders/payments.ts';

export const financeAccountTypeLabels = {
  cash: 'Dinheiro (caixa)',
  bank: 'Conta bancária',
  digital_wallet: 'Carteira digital',
  credit_card: 'Cartão de crédito',
  other: 'Outra',
} as const;
export type FinanceAccountType = keyof typeof financeAccountTypeLabels;
export const financeAccountTypes = Object.keys(
  financeAccountTypeLabels,
) as readonly FinanceAccountType[];

/** Where the shop keeps money: its drawer, a bank account, a wallet. */
export interface FinanceAccount {
  id: string;
  name: string;
  type: FinanceAccountType;
  typeLabel: string;
  /** The bank or the maker of the wallet. */
  institution: string | null;
  color: string | null;
  /** What it held on `openingDate`. Earlier movements don't count. */
  openingBalanceCents: number;
  /** Null: everything counts. */
  openingDate: DayKey | null;
  /** Takes what no rule sends elsewhere. */
  isDefault: boolean;
  /** False once it is archived. */
  isActive: boolean;
  /** Today's. */
  balanceCents: number;
  /** The store's payment methods whose money lands here. */
  routedMethods: { label: string }[];
  routedProviders: PaymentProvider[];
  /** Cash of methods that have no account lands here too. */
  receivesUnmappedCash: boolean;
}

export interface AccountOverview {
  accounts: FinanceAccount[];
  /** Of the active accounts and what has none. */
  totalBalanceCents: number;
  archivedBalanceCents: number;
  unassigned: UnassignedMoney;
}

/** Money that came through payment methods without an account. */
export interface UnassignedMoney {
  amountCents: number;
  /** How many payments it was. */
  count: number;
  since: DayKey | null;
  byMethod: { key: string; label: string; amountCents: number }[];
}
