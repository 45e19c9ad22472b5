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
  // A lent bag has no price before it is closed, nor an order before its freight is known, and who got her money back is not asked for it again.
  const isOver = order.status === 'canceled' || order.paymentStatus === 'refunded';
  const isUnknown = isLent(order) || awaitsFreight(order);
  const dueCents = isUnknown || isOver ? 0 : (order.dueCents ?? 0);
  const payload = dueCents > 0 && pixPayload(call, dueCents, txidOf(order));
  return {
    order,
    store: receiptStoreOf(store),
    settings: companyOf(store).settings.receipt,
    ...(payload && { pix: { payload } }),
  };
}

/** By which the store finds a payment again on its bank statement. */
export function txidOf({ number }: { number: number }): string {
  return `PEDIDO${number}`;
}
