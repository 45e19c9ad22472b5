import { formatMoney, type OutputOf, type orderCancelSchema, sumOf } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { pixRefundNotification, refundNotification } from '../../notifications/newNotifications.ts';
import { notifyUnlessPermitted } from '../../notifications/notify.ts';
import { charges } from '../../payments/charges.ts';
import { refundableCents } from '../../payments/refundableCents.ts';
import { cancelCharges, openChargesOf } from '../../payments/syncCharge.ts';
import type { Access, Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { changeOrder } from '../changeOrder.ts';
import { keepOrder } from '../keepOrder.ts';
import { contactOf } from '../orderRecord.ts';
import { movePieces, writeOffReturnedPieces } from '../orderStock.ts';
import { orders } from '../orders.ts';
import { keptCentsOf } from '../payments/paymentState.ts';
import { refundAsCredit, reversePayments } from '../payments/payments.ts';
import { remainingRefundCents, reversalOf } from '../payments/reversal.ts';
import { canOpenOrder } from '../requireOrderFromUrl.ts';
import { remainingPieces } from '../returns/returnedPieces.ts';
import type { StoredOrder } from '../StoredOrder.ts';

/** Permissions for cancelling orders and refunding customers. One of them is enough. */
export const mayCancel: Access = { anyOf: ['orders.manage', 'sales.cancel'] };

/** Refuses users who may not cancel this order or refund it. Completed orders require the permission `sales.cancel`. */
export const demandMayCancel = (call: Call, { status }: Pick<StoredOrder, 'status'>) =>
  call.demand(status === 'completed' ? 'sales.cancel' : mayCancel);

/**
 * Cancels an order: ends its open charges, moves its pieces back to the stock or books them as a loss, and settles its
 * payments.
 */
export function cancelOrder(
  call: Call,
  order: StoredOrder,
  wish: OutputOf<typeof orderCancelSchema>,
): StoredOrder {
  const { reason, restock, refundPayments, keepAsCredit } = wish;
  demandMayCancel(call, order);
  if (order.status === 'canceled') throw refuse.conflict('Este pedido já foi cancelado.');
  const open = openChargesOf(call, order.id);
  if (open.length > 0) {
    cancelCharges(call, open, 'O pedido foi cancelado.');
    // Reads the order again and starts over: if the customer has just paid a charge, `cancelCharges` has booked her
    // payment.
    return cancelOrder(call, orders.get(call.db, order.id) ?? order, wish);
  }

  const comesBack = order.hasTakenStock && restock;
  if (order.hasTakenStock) {
    const { userId } = call.member;
    const occasion = { type: 'sale_cancel', orderId: order.id, userId } as const;
    const move = comesBack ? movePieces : writeOffReturnedPieces;
    move(call, remainingPieces(order), occasion);
  }
  const pixCents = refundPayments ? pixInShopCents(call.db, order) : 0;
  const paymentFields = settlePayments(call, order, { refundPayments, keepAsCredit });
  const change = {
    status: 'canceled',
    canceledAt: new Date().toISOString(),
    cancelReason: reason,
    hasTakenStock: order.hasTakenStock && !comesBack,
    ...paymentFields,
  } as const;
  const canceled = changeOrder(call, order, change, {
    type: 'canceled',
    toStatus: 'canceled',
    message: reason,
  });
  if (refundPayments) askForRefunds(call, canceled);
  if (pixCents > 0) {
    const phone = contactOf(call.db, canceled).customerPhone;
    const news = pixRefundNotification(canceled, { amountCents: pixCents, phone });
    notifyUnlessPermitted(call, news, ['finance.manage'], (reader) =>
      canOpenOrder(call.db, reader, canceled),
    );
  }
  return canceled;
}

type PaymentChoice = Pick<OutputOf<typeof orderCancelSchema>, 'refundPayments' | 'keepAsCredit'>;

/**
 * Books what happens to the money of a canceled order: a refund, credit for the customer, or nothing, when the store
 * keeps it as a deposit. Returns the order's fields that change with it.
 */
function settlePayments(
  call: Call,
  order: StoredOrder,
  { refundPayments, keepAsCredit }: PaymentChoice,
) {
  if (refundPayments) return reversePayments(call, order);
  if (keepAsCredit) return refundAsCredit(call, order);
  return { depositCents: keptCentsOf(order) };
}

/** Returns the amount that the customer paid to the store's own Pix key and hasn't got back. */
function pixInShopCents(db: Db, order: StoredOrder): number {
  const byPix = reversalOf(db, order).paidInShop.filter(({ payment }) => payment.method === 'pix');
  return sumOf(byPix, remainingRefundCents);
}

/** Asks the team to refund the online payments of a canceled order, because these aren't refunded automatically. */
function askForRefunds(call: Call, order: StoredOrder) {
  for (const charge of charges.find(call.db, { orderId: order.id, status: 'paid' })) {
    const amountCents = refundableCents(charge, order);
    const already = amountCents < charge.amountCents ? ' O resto já foi devolvido na loja.' : '';
    const message = `O pedido foi cancelado. Reembolse ${formatMoney(amountCents)}.${already}`;
    charges.change(call.db, charge.id, { alert: amountCents > 0 ? { message } : null });
    if (amountCents === 0) continue;
    // Links to the charge, because some members who refund charges may not open the order.
    const link = `/pedidos/cobrancas?cobranca=${charge.id}`;
    const news = refundNotification(order, { payment: 'pagamento', amountCents, link });
    notifyUnlessPermitted(call, news, ['payments.manage']);
  }
}

/**
 * Adds `depositCents` to orders that were canceled in older versions. Orders paid online are left out, since their
 * refund may still be pending.
 */
export function migrateDeposits(db: Db) {
  for (const order of orders.each(db, { status: 'canceled' })) {
    if (!order.paidOnline) keepOrder(db, { ...order, depositCents: keptCentsOf(order) });
  }
}
