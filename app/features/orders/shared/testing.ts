import type { Order, OrderItem, OrderPayment } from '@torvi/contracts';

/** An order for tests: a counter sale of two leggings, paid in cash, unless told otherwise. */
export function anOrder(change: Partial<Order> = {}): Order {
  return {
    id: 'order',
    number: 12,
    source: 'pos',
    status: 'completed',
    isConditional: false,
    conditionalDueAt: null,
    createdAt: '2024-03-05T17:05:00Z',
    completedAt: '2024-03-05T17:05:00Z',
    canceledAt: null,
    cancelReason: null,
    createdOffline: false,
    publicUrl: 'https://torvi.example/p/12',
    customerId: null,
    customerName: 'Ana Souza',
    customerPhone: null,
    customerEmail: null,
    sellerName: null,
    items: [anItem()],
    itemsCount: 2,
    subtotalCents: 200_00,
    itemsDiscountCents: 0,
    discountCents: 0,
    discountReason: null,
    couponCode: null,
    couponDiscountCents: 0,
    surchargeCents: 0,
    deliveryFeeCents: 0,
    totalCents: 200_00,
    paidCents: 200_00,
    changeCents: 0,
    paymentStatus: 'paid',
    payments: [aPayment()],
    payOnline: false,
    paidOnline: false,
    paymentExpiresAt: null,
    pendingCharge: null,
    charges: [],
    deliveryType: 'none',
    shippingMethod: null,
    shippingQuote: null,
    deliveryAddress: null,
    deliveryNotes: null,
    scheduledFor: null,
    carrier: null,
    trackingCode: null,
    notes: null,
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
