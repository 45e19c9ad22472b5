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

/** Place where the store keeps money: a cash drawer, a bank account or a digital wallet. */
export interface FinanceAccount {
  id: string;
  name: string;
  type: FinanceAccountType;
  typeLabel: string;
  /** Name of the bank or wallet provider. */
  institution: string | null;
  color: string | null;
  /** Balance at the beginning of `openingDate`. */
  openingBalanceCents: number;
  /** First day whose movements change the balance. Null: all movements do. */
  openingDate: DayKey | null;
  /** True for the default account. It receives cash and pays bills if no other account is chosen for them. */
  isDefault: boolean;
  /** False: the account is archived. */
  isActive: boolean;
  /** Balance at the end of today, without later movements. */
  balanceCents: number;
  /** Payment methods whose money goes to this account. */
  routedMethods: { label: string }[];
  routedProviders: PaymentProvider[];
  /** True if the account also receives cash from payment methods that have no account of their own. */
  receivesUnmappedCash: boolean;
}

/**
 * Tells whether a movement on this day changes the account's balance. Earlier movements are already in the opening
 * balance.
 */
export const countsInBalance = (
  { openingDate }: Pick<FinanceAccount, 'openingDate'>,
  day: DayKey,
): boolean => openingDate === null || day >= openingDate;

export interface AccountOverview {
  accounts: FinanceAccount[];
  /** Money in all active accounts, plus `unassigned`. */
  totalBalanceCents: number;
  archivedBalanceCents: number;
  unassigned: UnassignedMoney;
}

/** Money that is in no account, mainly from payment methods for which the store hasn't chosen one. */
export interface UnassignedMoney {
  amountCents: number;
  /** Number of payments. */
  count: number;
  since: DayKey | null;
  byMethod: { key: string; label: string; amountCents: number }[];
}

/** Movements of an account in a period, including its first and last day. */
export interface AccountStatement {
  account: FinanceAccount;
  from: DayKey;
  to: DayKey;
  /**
   * Balance before the period. Null: the period begins before the account's opening date, so the balance is unknown.
   */
  openingBalanceCents: number | null;
  inCents: number;
  outCents: number;
  closingBalanceCents: number | null;
  /** Movements, oldest first. */
  movements: AccountMovement[];
}

/**
 * Movement of money: one entry, one side of a transfer, or all customer payments of a day by the same payment method.
 */
export interface AccountMovement {
  date: DayKey;
  kind: 'entry' | 'sale' | 'fiado' | 'transfer';
  /** Amount, negative for money that left the account. */
  amountCents: number;
  description: string;
  entryId?: string;
  /** Number of customer payments in this movement. */
  count?: number;
  /** Payment fees, already subtracted from the amount. */
  feeCents?: number;
}

export interface AccountTransfer {
  id: string;
  date: DayKey;
  amountCents: number;
  /** Account from which the money was taken. Its name is null if the account has been deleted. */
  fromAccount: { name: string | null };
  toAccount: { name: string | null };
  description: string | null;
  /** True if one side of the transfer is matched with a line of a bank statement. */
  reconciled: boolean;
}
