import {
  isBrought,
  type OutputOf,
  type orderChangeSchema,
  type orderShippingSchema,
} from '@torvi/contracts';
import { customers, customerWithPhone } from '../customers/customers.ts';
import { renameCharges } from '../payments/charges.ts';
import { cancelCharges, openChargesOf } from '../payments/syncCharge.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { changeOrder } from './changeOrder.ts';
import { customerOn, orders } from './orders.ts';
import { isOnAccount, paymentStateOf } from './payments/paymentState.ts';
import { refundExcess } from './payments/payments.ts';
import type { StoredOrder } from './StoredOrder.ts';
import { mayCancel } from './status/cancelOrder.ts';

const dayMs = 24 * 60 * 60_000;

type Change = OutputOf<typeof orderChangeSchema>;

export function updateOrder(
  call: Call,
  found: StoredOrder,
  { customerId, refund, ...fields }: Change,
): StoredOrder {
  if (found.status === 'canceled') throw refuse.conflict('Este pedido foi cancelado.');
  const { deliveryFeeCents = found.deliveryFeeCents } = fields;
  if (deliveryFeeCents !== found.deliveryFeeCents) {
    cancelCharges(call, openChargesOf(call, found.id), 'O valor do pedido mudou.');
  }
  // A customer who was faster has paid the old amount: that is booked now.
  const order = orders.get(call.db, found.id) ?? found;
  const totalCents = order.totalCents - order.deliveryFeeCents + deliveryFeeCents;
  const updated = changeOrder(call, order, {
    ...fields,
    ...(customerId !== undefined && customerFields(call, order, customerId)),
    ...(fields.deliveryFeeCents !== undefined && freightFields(order, deliveryFeeCents)),
    ...refundFields(call, order, totalCents, refund),
    totalCents,
  });
  renameCharges(call.db, updated);
  return updated;
}

/** A delivery that was paid may be fetched after all: its fee goes back. */
function refundFields(
  call: Call,
  order: StoredOrder,
  totalCents: number,
  refund: Change['refund'],
) {
  const amountCents = order.totalCents - totalCents - paymentStateOf(order).dueCents;
  if (amountCents <= 0) return {};
  if (!refund) throw refuse.unprocessable('O total ficaria abaixo do que já foi pago.');
  call.demand(order.status === 'completed' ? 'sales.cancel' : mayCancel);
  return refundExcess(call, order, { refund, amountCents, reason: 'frete' });
}

/** Who was to pay on the site has to hear of the new amount first: the order waits a day for that. */
function freightFields(order: StoredOrder, chargedCents: number) {
  const { shippingQuote: quote, paymentExpiresAt, deliveryFeeCents } = order;
  const tomorrow = new Date(Date.now() + dayMs).toISOString();
  const isTooShort = paymentExpiresAt !== null && paymentExpiresAt < tomorrow;
  // Free freight is an answer too: the amount stays, but the customer has waited for it.
  const isNews = quote?.toAgree || chargedCents !== deliveryFeeCents;
  return {
    shippingQuote: quote && { ...quote, chargedCents, toAgree: false },
    ...(isTooShort && isNews && { paymentExpiresAt: tomorrow }),
  };
}

function customerFields(call: Call, order: StoredOrder, customerId: string | null) {
  if (isOnAccount(order) && customerId !== order.customerId) {
    throw refuse.unprocessable('Esta venda está no fiado e não pode mudar de cliente.');
  }
  const customer = call.find(customers, customerId);
  if (customerId && !customer) throw refuse.notFound('Cliente não encontrado.');
  const phone = order.customerId === null ? order.customerPhone : null;
  if (customer && !customer.phone && phone && !customerWithPhone(call.db, call.storeId, phone)) {
    // The number that she gave with the order is hers: without it nobody would reach her any more.
    return customerFields(call, order, customers.change(call.db, customer.id, { phone }).id);
  }
  return customerOn(customer);
}

export function saveTracking(
  call: Call,
  order: StoredOrder,
  { carrier, trackingCode }: OutputOf<typeof orderShippingSchema>,
): StoredOrder {
  if (!isBrought(order.deliveryType) || order.status === 'canceled') {
    throw refuse.unprocessable('Este pedido não tem entrega.');
  }
  return changeOrder(
    call,
    order,
    { carrier, trackingCode },
    { type: trackingCode ? 'tracking_updated' : 'tracking_removed', message: trackingCode },
  );
}
