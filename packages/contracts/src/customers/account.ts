import type { PaymentMethodType } from '../orders/payments.ts';
import type { Customer } from './customer.ts';

/** Types of entries: a purchase, a payment received, or a correction in either direction. */
export const ledgerEntryTypes = ['charge', 'payment', 'adjustment'] as const;
export type CustomerLedgerEntryType = (typeof ledgerEntryTypes)[number];

export const ledgerEntryLabels: Readonly<Record<CustomerLedgerEntryType, string>> = {
  charge: 'Compra fiado',
  payment: 'Pagamento recebido',
  adjustment: 'Ajuste',
};

const creditPurchase = 'Compra com crédito';

type NamedEntry = Pick<CustomerAccountEntry, 'type'> &
  Partial<Pick<CustomerAccountEntry, 'isByCredit' | 'orderId' | 'note'>>;

/**
 * Tells whether a purchase was paid with store credit. Older entries have no `isByCredit`, so their note is compared
 * instead. This is safe, because users can't write notes on entries that belong to a sale.
 */
export const isPaidWithCredit = ({ isByCredit, orderId, note }: NamedEntry): boolean =>
  isByCredit ?? (Boolean(orderId) && note === creditPurchase);

export const ledgerEntryName = (entry: NamedEntry): string =>
  isPaidWithCredit(entry) ? creditPurchase : ledgerEntryLabels[entry.type];

/** Entry of a customer account. A negative balance is the customer's debt. */
export interface CustomerAccountEntry {
  id: string;
  type: CustomerLedgerEntryType;
  deltaCents: number;
  balanceAfterCents: number;
  paymentMethod: PaymentMethodType | null;
  note: string | null;
  /** True for a purchase that was paid with store credit, so the customer owes nothing for it. */
  isByCredit?: boolean;
  /** Sale that created the entry. Null: a user entered it. */
  orderId: string | null;
  orderNumber: number | null;
  /** Time of the entry's reversal. Null: not reversed. */
  canceledAt: string | null;
  createdAt: string;
  userName: string | null;
}

/** Response to adding or reversing an account entry. */
export interface AccountEntryReply {
  customer: Customer;
}

export interface StatementLinkReply {
  /** WhatsApp link with a message to the customer, which contains the URL of the account statement. */
  whatsappUrl: string;
}

export interface ContactsImportReply {
  created: number;
  /** Number of contacts left out because the store already has them. */
  skipped: number;
}

export interface CustomerBirthday {
  id: string;
  name: string;
  phone: string | null;
  /** Day of the month. */
  birthDay: number;
  isToday: boolean;
  /** Age that the customer reaches this year. Null: the year of birth is unknown. */
  age: number | null;
}
