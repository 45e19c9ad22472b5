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
  /** What it held on `openingDate`, before anything moved that day. */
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

/** What moved earlier is part of the opening balance. */
export const countsInBalance = (
  { openingDate }: Pick<FinanceAccount, 'openingDate'>,
  day: DayKey,
): boolean => openingDate === null || day >= openingDate;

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

/** What moved in an account, between two days that are both included. */
export interface AccountStatement {
  account: FinanceAccount;
  from: DayKey;
  to: DayKey;
  /** Null before the account's first day: nobody has said what it held. */
  openingBalanceCents: number | null;
  inCents: number;
  outCents: number;
  closingBalanceCents: number | null;
  /** The oldest first. */
  movements: AccountMovement[];
}

/** An entry or one side of a transfer, or what customers paid on a day, taken together. */
export interface AccountMovement {
  date: DayKey;
  kind: 'entry' | 'sale' | 'fiado' | 'transfer';
  /** Below 0 when it went out. */
  amountCents: number;
  description: string;
  entryId?: string;
  /** How many payments it was. */
  count?: number;
  /** Already taken off the amount. */
  feeCents?: number;
}

/** Money that moved between two accounts of the shop. */
export interface AccountTransfer {
  id: string;
  date: DayKey;
  amountCents: number;
  /** Without a name once the account is gone. */
  fromAccount: { name: string | null };
  toAccount: { name: string | null };
  description: string | null;
  /** One of its sides is matched with the bank's statement. */
  reconciled: boolean;
}
