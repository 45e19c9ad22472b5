/*
 * Turns a stored order into the record that the client gets. `orderRecord` drops internal fields,
 * then adds values worked out on each call from the customer, the stock, the finance entries and
 * the payments. `contactOf` and `orderUrl` also serve the order list, so that a row and the full
 * order show the same phone and link.
 */
import {
  type Order,
  type OrderItem,
  type OrderPayment,
  paymentsInForce,
  sumOf,
} from '@torvi/contracts';
import { catalogUrl } from '../catalog/catalogUrls.ts';
import { customers } from '../customers/customers.ts';
import type { Db } from '../database/database.ts';
import { entries } from '../finance/entries.ts';
import { isCountedAfterSale } from '../inventory/isCountedAfterSale.ts';
import { chargesOf } from '../payments/charges.ts';
import { type StoredStore, stores } from '../stores/stores.ts';
import { hasNoStockRecord } from './orderStock.ts';
import { owedReader } from './payments/owedOnAccount.ts';
import { paymentDeadlineOf, paymentStateOf } from './payments/paymentState.ts';
import { refundedCashCentsOf, reversalRecord } from './payments/reversal.ts';
import { missingReader } from './promisedPieces.ts';
import { isUndone, returnedCentsOf } from './returns/soldPieces.ts';
import type { StoredOrder, StoredOrderItem, StoredPayment } from './StoredOrder.ts';
import { presentPriceCents } from './selling/orderItem.ts';

/** Returns an order for the client, without internal fields such as costs. */
export function orderRecord(db: Db, stored: StoredOrder): Order {
  // What isn't named here reaches the client through `...order`, so a new internal field of
  // `StoredOrder` must be added to this list.
  const {
    companyId,
    sellerId,
    recordedById,
    completedById,
    couponId,
    hasTakenStock,
    grossCents,
    depositCents,
    ...order
  } = stored;
  const store = stores.get(db, companyId);
  if (!store) throw new Error(`No store for order ${order.id}`);
  const { paidCents, dueCents, paymentStatus } = paymentStateOf(stored);
  // A positive balance is credit and a negative one is debt: -2000 gives `creditCents` 0 and
  // `debtCents` 2000. Without a customer, both are 0.
  const { balanceCents = 0 } = customers.get(db, stored.customerId) ?? {};
  // The contact data must follow `...order` to replace the phone and e-mail stored there.
  // `presentPriceCents` gets the stored item, since `itemRecord` removes the variant id.
  return {
    ...order,
    ...contactOf(db, stored),
    publicUrl: orderUrl(db, store, order.id),
    items: order.items.map((item) => ({
      ...itemRecord(item),
      presentPriceCents: presentPriceCents(db, item),
      ...(hasTakenStock && hasNoStockRecord(db, item) && { lacksShelf: true }),
    })),
    returnedCents: returnedCentsOf(stored),
    isUndone: isUndone(stored),
    missing: missingReader(db, stored.companyId)(stored),
    ...(hasTakenStock && isCountedAfterSale(db, stored) && { isCounted: true }),
    payments: order.payments.map(paymentRecord),
    paidCents,
    dueCents,
    paymentExpiresAt: paymentDeadlineOf(stored),
    owedOnAccountCents: owedReader(db)(stored),
    refundedCashCents: Math.max(0, Math.min(refundedCashCentsOf(db, stored), stored.refundedCents)),
    refundEntryId: entries.first(db, { orderId: stored.id }, { order: '-position' })?.id,
    creditCents: Math.max(0, balanceCents),
    debtCents: Math.max(0, -balanceCents),
    paymentStatus,
    ...(stored.status !== 'canceled' && { reversal: reversalRecord(db, stored) }),
    changeCents: sumOf(paymentsInForce(stored), ({ changeCents }) => changeCents),
    charges: chargesOf(db, stored),
  };
}

/**
 * Returns the customer's current phone and e-mail, since those in the order may be wrong or outdated. Without a
 * customer, returns those of the order.
 */
export function contactOf(db: Db, { customerId, customerPhone, customerEmail }: StoredOrder) {
  // The fallback is for a missing customer, not for a missing phone: a customer whose phone is
  // null yields null, even if the order has one.
  const { phone, email } = customers.get(db, customerId) ?? {
    phone: customerPhone,
    email: customerEmail,
  };
  return { customerPhone: phone, customerEmail: email };
}

/** Returns the URL of the page where the customer can follow the order. */
export function orderUrl(db: Db, store: StoredStore, orderId: string): string {
  return `${catalogUrl(db, store)}/pedidos/${orderId}`;
}

function itemRecord(item: StoredOrderItem): OrderItem {
  const { variantId, unitCostCents, costedAt, swappedQty, ...record } = item;
  return record;
}

/**
 * Like `itemRecord`, passes on each field that it doesn't name, so internal fields must be listed
 * here.
 */
function paymentRecord({
  methodId,
  reference,
  refundedCents,
  ...payment
}: StoredPayment): OrderPayment {
  return payment;
}
