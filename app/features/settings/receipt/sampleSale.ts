/*
 * Builds a finished, fully paid order in the shape of a real one, so that the receipt's preview
 * can use the same component as actual orders.
 */
import { type Order, type OrderItem, orderDefaults } from '@torvi/contracts';

/**
 * The name doubles as the id, so two items need different names. List price and unit price are
 * equal, which means no discount on the item itself.
 */
const itemOf = (
  name: string,
  variantName: string,
  quantity: number,
  unitPriceCents: number,
): OrderItem => ({
  id: name,
  name,
  variantName,
  sku: null,
  imageUrl: null,
  unit: 'un',
  quantity,
  returnedQty: 0,
  unitPriceCents,
  listPriceCents: unitPriceCents,
  totalCents: quantity * unitPriceCents,
  notes: null,
});

const items = [
  itemOf('Camiseta básica', 'Preta / M', 2, 49_90),
  itemOf('Calça jogger', 'Cinza / G', 1, 119_90),
];

/**
 * The sums are written out and must follow the items by hand: 2 + 1 = 3 pieces, 2 x 4990 + 11990 =
 * 21970, less 1000 gives 20970, which the payment matches.
 */
export function sampleSale(sellerName: string): Order {
  const now = new Date().toISOString();
  return {
    ...orderDefaults,
    id: 'sample',
    number: 1024,
    source: 'pos',
    status: 'completed',
    createdAt: now,
    completedAt: now,
    publicUrl: '',
    customerName: 'Mariana Alves Duarte',
    sellerName,
    items,
    itemsCount: 3,
    subtotalCents: 219_70,
    itemsDiscountCents: 0,
    discountCents: 10_00,
    couponDiscountCents: 0,
    surchargeCents: 0,
    deliveryFeeCents: 0,
    totalCents: 209_70,
    paidCents: 209_70,
    changeCents: 0,
    paymentStatus: 'paid',
    payments: [
      {
        id: 'payment',
        method: 'pix',
        label: null,
        amountCents: 209_70,
        receivedCents: null,
        changeCents: 0,
        installments: 1,
        paidAt: now,
        canceledAt: null,
      },
    ],
    charges: [],
    events: [],
  };
}
