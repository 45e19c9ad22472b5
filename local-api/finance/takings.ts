import {
  addDays,
  type DayKey,
  laterDay,
  localDayKey,
  methodsOfType,
  type PaymentMethod,
  type PaymentMethodType,
  percentOf,
} from '@torvi/contracts';
import type { StoredAccountEntry } from '../customers/StoredAccountEntry.ts';
import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import type { StoredOrder, StoredPayment } from '../orders/StoredOrder.ts';
import { charges, feeOfPart } from '../payments/charges.ts';
import { knownMethods } from '../stores/paymentMethods.ts';
import { type StoredStore, stores } from '../stores/stores.ts';

/**
 * Money that customers paid, or got back because the payment was reversed. What goes on a customer's account is
 * no money yet: it comes with her payment of that account.
 */
export interface StoredTaking {
  /** "sale:<order>:<place of the payment>" or "fiado:<entry of the account>"; a reversal ends in ":back". */
  id: string;
  companyId: string;
  kind: 'sale' | 'fiado';
  orderId: string | null;
  orderNumber: number | null;
  customerId: string | null;
  method: PaymentMethodType;
  /** What decides in which account it lands: the store's payment method, or the provider of the site. */
  route: string;
  label: string;
  paidAt: string;
  /** A reversal has the day of the payment, so that the month of the sale is rid of the fee too. */
  paidOn: DayKey;
  /** The day on which it reaches the account. */
  landsOn: DayKey;
  /** The account in which it stays, whatever becomes of its way. Null: that follows from its way. */
  keptIn: string | null;
  /** The account whose statement has it: there it lies for as long as that is so. */
  matchedIn?: string | null;
  /** Not above 0 when it was given back: what the customer had had before is no part of it. */
  amountCents: number;
  feeCents: number;
  netCents: number;
  /** Handed back over the counter. */
  changeCents: number;
  /** Matched with a line of the bank's statement. */
  reconciled: boolean;
}

export const takings = new Collection('receipts', {
  columns: (taking: StoredTaking) => ({
    companyId: taking.companyId,
    kind: taking.kind,
    route: taking.route,
    method: taking.method,
    paidAt: taking.paidAt,
    paidOn: taking.paidOn,
    landsOn: taking.landsOn,
    keptIn: taking.matchedIn ?? taking.keptIn,
    orderId: taking.orderId,
    reconciled: taking.reconciled,
    amountCents: taking.amountCents,
    feeCents: taking.feeCents,
    netCents: taking.netCents,
    backs: taking.amountCents < 0 ? 1 : 0,
  }),
  indexes: [
    [
      'companyId',
      'landsOn',
      'route',
      'keptIn',
      'kind',
      'netCents',
      'amountCents',
      'feeCents',
      'reconciled',
      'backs',
    ],
    ['companyId', 'paidAt', 'method', 'kind', 'amountCents', 'feeCents'],
    ['companyId', 'paidOn', 'method', 'kind', 'amountCents', 'feeCents'],
    ['orderId'],
  ],
});

/** Enters what an order brought in. It may be called as often as the order is written. */
export function bookTakings(db: Db, order: StoredOrder) {
  const money = order.payments.flatMap((payment, place) =>
    payment.method === 'store_credit' ? [] : [{ payment, id: `sale:${order.id}:${place}` }],
  );
  if (money.length === 0) return;
  const store = stores.get(db, order.companyId);
  if (!store) return;

  for (const { payment, id } of money) {
    const kept = takings.get(db, id) ?? takings.put(db, saleTaking(db, store, order, payment, id));
    if (payment.canceledAt) giveBack(db, store, kept, payment.canceledAt, payment.keptCents);
  }
}

/** Enters what a customer paid of her account, or that this was reversed. */
export function bookAccountPayment(db: Db, entry: StoredAccountEntry) {
  const store = stores.get(db, entry.companyId);
  if (!store || entry.type !== 'payment') return;
  const id = `fiado:${entry.id}`;
  const kept =
    takings.get(db, id) ??
    takings.put(db, {
      ...termsOf(
        store,
        entry.paymentMethod ?? 'cash',
        entry.methodId ?? null,
        entry.deltaCents,
        entry.createdAt,
      ),
      id,
      companyId: store.id,
      kind: 'fiado',
      orderId: null,
      orderNumber: null,
      customerId: entry.customerId,
      changeCents: 0,
      reconciled: false,
    });
  if (entry.canceledAt) giveBack(db, store, kept, entry.canceledAt);
}

function saleTaking(
  db: Db,
  store: StoredStore,
  order: StoredOrder,
  { method, methodId, amountCents, changeCents, paidAt, reference, label }: StoredPayment,
  id: string,
): StoredTaking {
  const charge = methodId === null ? charges.get(db, reference) : undefined;
  const terms = termsOf(store, method, methodId, amountCents, paidAt);
  const feeCents = charge ? (charge.feeCents ?? 0) : terms.feeCents;
  return {
    ...terms,
    ...(charge && { route: charge.provider, landsOn: terms.paidOn }),
    ...(label && { label }),
    id,
    companyId: store.id,
    kind: 'sale',
    orderId: order.id,
    orderNumber: order.number,
    customerId: order.customerId,
    feeCents,
    netCents: amountCents - feeCents,
    changeCents,
    reconciled: false,
  };
}

/** Fee and days as the store had them when it was paid: later changes are for later sales. */
function termsOf(
  store: StoredStore,
  type: PaymentMethodType,
  methodId: string | null,
  amountCents: number,
  paidAt: string,
) {
  const method = methodOf(store, type, methodId);
  const paidOn = localDayKey(paidAt, store.timezone);
  const { feePercent = 0, feeFixedCents = 0, daysToReceive = 0 } = method ?? {};
  const feeCents = Math.min(amountCents, percentOf(amountCents, feePercent) + feeFixedCents);
  return {
    method: type,
    route: method?.id ?? type,
    label: method?.label ?? '',
    paidAt,
    paidOn,
    landsOn: addDays(paidOn, daysToReceive),
    keptIn: null,
    amountCents,
    feeCents,
    netCents: amountCents - feeCents,
  };
}

/** What a customer paid of her account may name only the kind of payment. */
function methodOf(
  store: StoredStore,
  type: PaymentMethodType,
  id: string | null,
): PaymentMethod | undefined {
  const methods = knownMethods(store);
  return methods.find((method) => method.id === id) ?? methodsOfType(methods, type)[0];
}

/** Whatever had not reached the account yet never will. What the customer has had back of it before stays, with its fee. */
function giveBack(
  db: Db,
  { timezone }: StoredStore,
  taking: StoredTaking,
  canceledAt: string,
  keptCents = 0,
) {
  const id = `${taking.id}:back`;
  if (takings.get(db, id)) return;
  const amountCents = taking.amountCents - keptCents;
  const feeCents = taking.feeCents - feeOfPart(taking, keptCents);
  takings.put(db, {
    ...taking,
    id,
    paidAt: canceledAt,
    landsOn: laterDay(localDayKey(canceledAt, timezone), taking.landsOn),
    // It leaves the account whose statement has the payment, wherever its way leads now.
    keptIn: taking.matchedIn ?? null,
    matchedIn: null,
    amountCents: 0 - amountCents,
    feeCents: 0 - feeCents,
    netCents: feeCents - amountCents,
    changeCents: 0,
    reconciled: false,
  });
}
