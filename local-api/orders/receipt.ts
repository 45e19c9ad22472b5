import { awaitsFreight, isLent, type ReceiptData, receiptStoreOf } from '@torvi/contracts';
import { pixPayload } from '../pix/pixCode.ts';
import type { Call } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import { companyOf } from '../stores/stores.ts';
import { orderRecord } from './orderRecord.ts';
import { requireOrderFromUrl } from './requireOrderFromUrl.ts';

export function receiptOf(call: Call): ReceiptData {
  const order = orderRecord(call.db, requireOrderFromUrl(call));
  const store = currentStore(call);
  // The receipt asks for no payment after a cancellation or refund, nor while the total is unknown: before a
  // conditional is closed or the delivery fee is agreed.
  const isOver = order.status === 'canceled' || order.paymentStatus === 'refunded';
  const isUnknown = isLent(order) || awaitsFreight(order);
  const dueCents = isUnknown || isOver ? 0 : (order.dueCents ?? 0);
  // The site wouldn't notice a payment to the store's own Pix key, and would cancel the order at its deadline.
  const isAwaitedOnline = order.pendingCharge || (order.payOnline && order.status === 'open');
  const payload = dueCents > 0 && !isAwaitedOnline && pixPayload(call, dueCents, txidOf(order));
  return {
    order,
    store: receiptStoreOf(store),
    settings: companyOf(store).settings.receipt,
    ...(payload && { pix: { payload } }),
  };
}

/** Returns the Pix reference by which the store finds the payment on its bank statement. */
export function txidOf({ number }: { number: number }): string {
  return `PEDIDO${number}`;
}
