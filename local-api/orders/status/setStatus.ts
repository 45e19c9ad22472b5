/*
 * Moves an order forward through its steps and refuses moves that don't fit its present state. The
 * refusals come first, then the stock is taken if needed, and one change at the end saves step,
 * item costs and stock flag together. The order passed in is compared with the step that the
 * caller believes it has, so an outdated screen can't push it on.
 */
import { isPaidFor, type OrderStatusInput, orderStatuses } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { openStore } from '../../stores/openStore.ts';
import { companyOf } from '../../stores/stores.ts';
import { changeOrder } from '../changeOrder.ts';
import { isInProgress } from '../orderFacts.ts';
import { settledReader } from '../payments/owedOnAccount.ts';
import type { StoredOrder } from '../StoredOrder.ts';
import { demandInStock } from '../selling/demandSellable.ts';
import { atPresentCosts, takeFromStock } from '../shelf.ts';

/** Takes an order to another step. The first one takes its pieces from the shelf. */
export function setStatus(
  call: Call,
  order: StoredOrder,
  { status, from = order.status, message = null }: OrderStatusInput,
): StoredOrder {
  if (!isInProgress(order)) throw refuse.conflict('Este pedido já terminou. Atualize a tela.');
  if (order.isConditional) throw refuse.unprocessable('Feche a condicional para concluí-la.');
  if (status === 'canceled') throw refuse.unprocessable('Use “Cancelar” para cancelar o pedido.');

  // Pressed twice, or on a screen that shows an earlier step.
  if (status === order.status) return order;
  const isBack = orderStatuses.indexOf(status) < orderStatuses.indexOf(order.status);
  // With `from` as 'open' on an order that is already 'confirmed', even a step forward is refused.
  // Without `from`, the default is the present step and this part passes.
  if (isBack || from !== order.status) {
    throw refuse.conflict('Este pedido já está numa etapa adiante. Atualize a tela.');
  }

  const now = new Date().toISOString();
  const { userId } = call.member;
  const items = atPresentCosts(call.db, order);
  // The flag decides, not the step: an order that skips steps still takes its pieces on first
  // leaving 'open', and later moves leave the shelf alone.
  const takesStock = !order.hasTakenStock && status !== 'open';
  if (takesStock) {
    // Taking comes before the stock check, because the check works on the movements returned here.
    const taken = takeFromStock(call, order, { userId, createdAt: now });
    const { sales } = companyOf(openStore(call)).settings;
    // What the customer has paid for is bought for her, if need be.
    if (!sales.allowNegativeStock && !isPaidFor(order) && !settledReader(call.db)(order)) {
      demandInStock(call, taken);
    }
  }
  const change = {
    status,
    items,
    hasTakenStock: order.hasTakenStock || takesStock,
    ...(status === 'completed' && {
      completedAt: now,
      completedById: userId,
    }),
  };
  return changeOrder(call, order, change, { type: 'status_changed', toStatus: status, message });
}
