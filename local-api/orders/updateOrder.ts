import {
  isBrought,
  type OutputOf,
  type orderChangeSchema,
  type orderShippingSchema,
} from '@torvi/contracts';
import { customers, customerWithPhone, type StoredCustomer } from '../customers/customers.ts';
import { renameCharges } from '../payments/charges.ts';
import { cancelCharges, openChargesOf } from '../payments/syncCharge.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { changeOrder } from './changeOrder.ts';
import { customerOn, orders } from './orders.ts';
import { isOnAccount, paymentStateOf } from './payments/paymentState.ts';
import { refundExcess } from './payments/payments.ts';
import type { StoredOrder } from './StoredOrder.ts';
import { demandMayCancel } from './status/cancelOrder.ts';

const dayMs = 24 * 60 * 60_000;

type OrderChange = OutputOf<typeof orderChangeSchema>;

/** Saves changed fields of an order, and books a refund if the customer has paid more than the new total. */
export function updateOrder(
  call: Call,
  orderBefore: StoredOrder,
  { customerId, refund, ...fields }: OrderChange,
): StoredOrder {
  if (orderBefore.status === 'canceled') throw refuse.conflict('Este pedido foi cancelado.');
  const { deliveryFeeCents = orderBefore.deliveryFeeCents } = fields;
  if (deliveryFeeCents !== orderBefore.deliveryFeeCents) {
    cancelCharges(call, openChargesOf(call, orderBefore.id), 'O valor do pedido mudou.');
  }
  // The order is read again, because `cancelCharges` books those charges that the customer has already paid.
  const order = orders.get(call.db, orderBefore.id) ?? orderBefore;
  const totalCents = order.totalCents - order.deliveryFeeCents + deliveryFeeCents;

  const customerFields = customerId === undefined ? {} : linkCustomer(call, order, customerId);
  const freightFields =
    fields.deliveryFeeCents === undefined ? {} : agreedFreightFields(order, deliveryFeeCents);
  const paymentFields = refundOverpayment(call, order, totalCents, refund);
  const updatedOrder = changeOrder(call, order, {
    ...fields,
    ...customerFields,
    ...freightFields,
    ...paymentFields,
    totalCents,
  });
  renameCharges(call.db, updatedOrder);
  return updatedOrder;
}

/**
 * Books the refund of what the customer has paid beyond the new total, as when a paid delivery becomes a pickup.
 * Returns the order's fields that change with the refund.
 */
function refundOverpayment(
  call: Call,
  order: StoredOrder,
  newTotalCents: number,
  refund: OrderChange['refund'],
) {
  const reductionCents = order.totalCents - newTotalCents;
  const overpaidCents = reductionCents - paymentStateOf(order).dueCents;
  if (overpaidCents <= 0) return {};
  if (!refund) throw refuse.unprocessable('O total ficaria abaixo do que já foi pago.');
  demandMayCancel(call, order);
  return refundExcess(call, order, { refund, amountCents: overpaidCents, reason: 'frete' });
}

/**
 * Returns the order's fields that change when the store enters the delivery fee. If the fee is new to the customer, she
 * gets at least one more day to pay online.
 */
function agreedFreightFields(order: StoredOrder, chargedCents: number) {
  const { shippingQuote, paymentExpiresAt, deliveryFeeCents } = order;
  const tomorrow = new Date(Date.now() + dayMs).toISOString();
  const expiresWithinOneDay = paymentExpiresAt !== null && paymentExpiresAt < tomorrow;
  // The customer was waiting for the store to set the fee, so she must be told even if her total stays the same.
  const customerMustBeTold = shippingQuote?.toAgree || chargedCents !== deliveryFeeCents;
  return {
    shippingQuote: shippingQuote && { ...shippingQuote, chargedCents, toAgree: false },
    ...(expiresWithinOneDay && customerMustBeTold && { paymentExpiresAt: tomorrow }),
  };
}

/**
 * Checks that the order may get this customer. If the customer has no phone number, saves the order's number as hers.
 * Returns the order's customer fields. `customerId` null: the order has no customer any more.
 */
function linkCustomer(call: Call, order: StoredOrder, customerId: string | null) {
  if (isOnAccount(order) && customerId !== order.customerId) {
    throw refuse.unprocessable('Esta venda está no fiado e não pode mudar de cliente.');
  }
  const customer = call.find(customers, customerId);
  if (customerId && !customer) throw refuse.notFound('Cliente não encontrado.');
  if (!customer) return customerOn(undefined);
  const updatedCustomer = savePhoneFromOrder(call, order, customer);
  return customerOn(updatedCustomer);
}

/**
 * When an order without a customer gets one, saves the order's phone number as hers. Saves nothing if she already has a
 * number, or if another customer has the order's number.
 */
function savePhoneFromOrder(
  call: Call,
  order: StoredOrder,
  customer: StoredCustomer,
): StoredCustomer {
  const typedPhone = order.customerId === null ? order.customerPhone : null;
  if (customer.phone || !typedPhone) return customer;
  if (customerWithPhone(call.db, call.storeId, typedPhone)) return customer;
  return customers.change(call.db, customer.id, { phone: typedPhone });
}

/** Saves carrier and tracking code. Refuses canceled orders and orders without a delivery. */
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
