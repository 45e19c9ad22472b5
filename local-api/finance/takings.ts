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
 * Payment by a customer, or the reversal of such a payment. Purchases on a customer account aren't included: they bring
 * money only when the customer pays her debt.
 */
export interface StoredTaking {
  /**
   * "sale:<order id>:<index of the payment>" or "fiado:<id of the account entry>". The id of a reversal ends in
   * ":back".
   */
  id: string;
  companyId: string;
  kind: 'sale' | 'fiado';
  orderId: string | null;
  orderNumber: number | null;
  customerId: string | null;
  method: PaymentMethodType;
  /** Id of the store's payment method or of the online provider, which decides the account for the money. */
  route: string;
  label: string;
  paidAt: string;
  /** Day of the payment. A reversal has the same day, so that the fee is also removed from the month of the sale. */
  paidOn: DayKey;
  /** Day on which the money reaches the account. */
  landsOn: DayKey;
  /**
   * Account in which the money stays, even if its payment method gets another account. Null: the payment method
   * decides.
   */
  keptIn: string | null;
  /**
   * Account whose bank statement contains the payment. The money counts in this account as long as the payment is
   * matched with a line of the statement.
   */
  matchedIn?: string | null;
  /**
   * Amount before the fee. Negative for a reversal, which leaves out money that the customer had already got back. 0:
   * she had already got everything back.
   */
  amountCents: number;
  feeCents: number;
  netCents: number;
  /** Change that the customer got back in cash. */
  changeCents: number;
  /** Whether the payment is matched with a line of a bank statement. */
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

/**
 * Books the payments of an order and their reversals. Can be called after every change of the order: nothing is booked
 * twice.
 */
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

/** Books a payment of a customer's debt, or the reversal of such a payment. Ignores all other account entries. */
export function bookFiadoPayment(db: Db, entry: StoredAccountEntry) {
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

/**
 * Returns the fee and the day on which the money arrives, from the current settings. They are stored with the payment,
 * so later changes of the settings don't affect it.
 */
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

/**
 * Returns the store's payment method for a payment. Payments of a customer's debt may have only a type, such as "pix".
 * For these, returns the first method of this type.
 */
function methodOf(
  store: StoredStore,
  type: PaymentMethodType,
  id: string | null,
): PaymentMethod | undefined {
  const methods = knownMethods(store);
  return methods.find((method) => method.id === id) ?? methodsOfType(methods, type)[0];
}

/**
 * Books the reversal of a payment. Money that hasn't reached the account yet is reversed on the day of its arrival.
 * `keptCents`: part that isn't reversed, with its share of the fee.
 */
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
    // The money leaves the account whose bank statement contains the payment, even if the payment method has another
    // account now.
    keptIn: taking.matchedIn ?? null,
    matchedIn: null,
    amountCents: 0 - amountCents,
    feeCents: 0 - feeCents,
    netCents: feeCents - amountCents,
    changeCents: 0,
    reconciled: false,
  });
}
