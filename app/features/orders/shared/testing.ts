import {
  type Charge,
  type Order,
  type OrderItem,
  type OrderPayment,
  orderDefaults,
  readSettings,
  type ShippingQuote,
} from '@torvi/contracts';
import type { Sender } from './orderMessages.ts';

/** Store in Manaus, an hour behind Brasília, so that tests fail if the code uses the wrong time zone. */
export const aStore: Sender = {
  name: 'Maré',
  timezone: 'America/Manaus',
  settings: readSettings(),
};

/** Creates an order for tests: by default, a counter sale of two leggings, paid in cash. */
export function anOrder(change: Partial<Order> = {}): Order {
  return {
    ...orderDefaults,
    id: 'order',
    number: 12,
    source: 'pos',
    status: 'completed',
    createdAt: '2024-03-05T17:05:00Z',
    completedAt: '2024-03-05T17:05:00Z',
    publicUrl: 'https://torvi.example/p/12',
    customerName: 'Ana Souza',
    items: [anItem()],
    itemsCount: 2,
    subtotalCents: 200_00,
    itemsDiscountCents: 0,
    discountCents: 0,
    couponDiscountCents: 0,
    surchargeCents: 0,
    deliveryFeeCents: 0,
    totalCents: 200_00,
    paidCents: 200_00,
    changeCents: 0,
    paymentStatus: 'paid',
    payments: [aPayment()],
    charges: [],
    events: [],
    ...change,
  };
}

export function anItem(change: Partial<OrderItem> = {}): OrderItem {
  return {
    id: 'item',
    name: 'Legging',
    variantName: 'M / Preta',
    sku: null,
    imageUrl: null,
    unit: 'un',
    quantity: 2,
    returnedQty: 0,
    unitPriceCents: 100_00,
    listPriceCents: 100_00,
    totalCents: 200_00,
    notes: null,
    ...change,
  };
}

export function aPayment(change: Partial<OrderPayment> = {}): OrderPayment {
  return {
    id: 'payment',
    method: 'cash',
    label: 'Dinheiro',
    amountCents: 200_00,
    receivedCents: null,
    changeCents: 0,
    installments: 1,
    paidAt: '2024-03-05T17:05:00Z',
    canceledAt: null,
    ...change,
  };
}

/** Creates a charge for tests: by default, an unpaid online Pix charge. */
export function aCharge(change: Partial<Charge> = {}): Charge {
  return {
    id: 'charge',
    orderId: 'order',
    orderNumber: 12,
    customerName: 'Ana Souza',
    method: 'pix',
    paidWith: null,
    installments: 1,
    providerLabel: 'Mercado Pago',
    providerChargeId: null,
    environment: 'production',
    simulated: false,
    status: 'pending',
    amountCents: 100_00,
    feeCents: null,
    netCents: null,
    createdAt: '2024-03-05T14:00:00Z',
    paidAt: null,
    expiresAt: null,
    refundedAt: null,
    canceledAt: null,
    lastSyncedAt: null,
    failureReason: null,
    alert: null,
    canRefund: false,
    pixCopyPaste: null,
    checkoutUrl: null,
    ...change,
  };
}

/** Creates a shipping quote for tests: by default, a parcel with two discounts, from a regional rule and a coupon. */
export function aQuote(change: Partial<ShippingQuote> = {}): ShippingQuote {
  return {
    optionId: 'sedex',
    label: 'SEDEX',
    chargedCents: 10_00,
    originalPriceCents: 35_00,
    ruleDiscountCents: 5_00,
    rule: { name: 'Sul', discountCents: 5_00 },
    couponFreeShipping: true,
    couponShippingDiscountCents: 20_00,
    toAgree: false,
    etaDays: null,
    destination: { city: null, state: null, zipCode: null, precision: 'none' },
    breakdown: {
      method: 'calculated',
      distanceKm: null,
      roadKm: null,
      billedWeightG: null,
      tableCents: null,
      notes: [],
    },
    ...change,
  };
}
