import type { PaymentMethodType } from '../orders/payments.ts';
import type { Customer } from './customer.ts';

/** A purchase on credit, money received, or a correction either way. */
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

/** Entries from before there was `isByCredit` have it in their note, which nobody types where it comes from a sale. */
export const isCreditPurchase = ({ isByCredit, orderId, note }: NamedEntry): boolean =>
  isByCredit ?? (Boolean(orderId) && note === creditPurchase);

export const ledgerEntryName = (entry: NamedEntry): string =>
  isCreditPurchase(entry) ? creditPurchase : ledgerEntryLabels[entry.type];

/** A line of a customer's store-credit account. Below zero the customer owes the shop. */
export interface CustomerAccountEntry {
  id: string;
  type: CustomerLedgerEntryType;
  deltaCents: number;
  balanceAfterCents: number;
  paymentMethod: PaymentMethodType | null;
  note: string | null;
  /** A purchase paid with what the shop owed the customer, so that she owes nothing for it. */
  isByCredit?: boolean;
  /** The sale that made the entry. */
  orderId: string | null;
  orderNumber: number | null;
  /** Set when the entry was reversed. */
  canceledAt: string | null;
  createdAt: string;
  userName: string | null;
}

/** The answer to an entry and to its reversal. */
export interface AccountEntryReply {
  customer: Customer;
}

export interface StatementLinkReply {
  /** Opens a chat whose text holds the link to the customer's statement. */
  whatsappUrl: string;
}

export interface ContactsImportReply {
  created: number;
  /** Contacts that the shop had already. */
  skipped: number;
}

export interface CustomerBirthday {
  id: string;
  name: string;
  phone: string | null;
  /** The day of the month. */
  birthDay: number;
  isToday: boolean;
  /** The age that the customer reaches this year; null when the year of birth is not known. */
  age: number | null;
}
