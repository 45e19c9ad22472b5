import { orderDefaults } from '@torvi/contracts';
import type { StoredCustomer } from '../customers/customers.ts';
import { Collection } from '../database/collection.ts';
import { similarText, wordsOf } from '../database/similarText.ts';
import { listText, searchText } from '../database/where.ts';
import { isInProgress } from './orderFacts.ts';
import { keptDepositCentsOf, paymentDeadlineOf, paymentStateOf } from './payments/paymentState.ts';
import { isUndone, keptDiscountsOf, soldCentsOf } from './returns/soldPieces.ts';
import type { StoredOrder } from './StoredOrder.ts';

/** Columns that lists filter by. The indexes contain them, so that filtering doesn't read whole orders. */
const filtered = [
  'status',
  'totalCents',
  'soldCents',
  'salesCount',
  'sellerId',
  'recordedById',
  'customerId',
  'isConditional',
  'source',
  'deliveryType',
  'payOnline',
  'paymentStatus',
  'paymentMethods',
  'number',
  'words',
  'variants',
] as const;

/** Default values for the fields of a stored order. */
export const plainOrder = {
  ...orderDefaults,
  sellerId: null,
  recordedById: null,
  couponId: null,
  payments: [],
  hasTakenStock: false,
  refundedCents: 0,
} satisfies Partial<StoredOrder>;

/** Orders in the database. Only `keepOrder.ts` saves them, since it also updates the figures that depend on them. */
export const orders = new Collection('orders', {
  plain: plainOrder,
  columns: (order: StoredOrder) => ({
    companyId: order.companyId,
    number: order.number,
    status: order.status,
    isConditional: order.isConditional,
    createdAt: order.createdAt,
    completedAt: order.completedAt,
    canceledAt: order.canceledAt,
    depositCents: keptDepositCentsOf(order),
    sellerId: order.sellerId,
    recordedById: order.recordedById,
    customerId: order.customerId,
    couponId: order.couponId,
    couponCents: keptDiscountsOf(order).couponDiscountCents,
    totalCents: order.totalCents,
    soldCents: soldCentsOf(order),
    salesCount: isUndone(order) ? 0 : 1,
    source: order.source,
    deliveryType: order.deliveryType,
    payOnline: order.payOnline,
    paymentExpiresAt: paymentDeadlineOf(order),
    paymentStatus: paymentStateOf(order).paymentStatus,
    paymentMethods: listText(paymentStateOf(order).paymentMethods),
    /** Time at which the sale was completed. Before that, the time of the order. */
    happenedAt: order.completedAt ?? order.createdAt,
    words: ` ${searchText(order.customerName, order.notes, ...order.items.map(({ name }) => name))}`,
    /** Sizes and colours, each between spaces. */
    variants: ` ${order.items.flatMap(({ variantName }) => wordsOf(variantName ?? '')).join(' ')} `,
    similarText: similarText(
      `#${order.number}`,
      order.customerName,
      order.customerPhone,
      order.notes,
      ...order.items.flatMap(({ name, variantName }) => [name, variantName]),
    ),
    /** Product ids of an order in progress. Empty for all others, which are never searched by product. */
    awaitedIds: isInProgress(order) ? listText(order.items.map(({ productId }) => productId)) : '',
    /** Latest `costedAt` of the items, or else the time of the order. `costlessIds`: products without a known cost. */
    costedAt: costedAtOf(order),
    costlessIds: costlessIdsOf(order),
  }),
  indexes: [
    ['companyId', 'number'],
    // The number makes this index wider than the first one. Otherwise, SQLite would use it for counting orders, which
    // takes longer because of its long texts.
    ['companyId', 'similarText', 'number'],
    [
      'companyId',
      'status',
      'completedAt',
      'isConditional',
      'awaitedIds',
      'canceledAt',
      'depositCents',
    ],
    ['companyId', 'createdAt', 'completedAt', ...filtered],
    ['companyId', 'happenedAt', 'completedAt', ...filtered],
    ['companyId', 'costedAt', 'costlessIds'],
    ['status', 'payOnline', 'paymentExpiresAt'],
    ['customerId', 'status', 'completedAt', 'soldCents', 'salesCount', 'couponId'],
    ['couponId', 'status', 'couponCents'],
  ],
});

const costedAtOf = ({ createdAt, items }: StoredOrder): string =>
  [createdAt, ...items.map(({ costedAt = '' }) => costedAt)].sort().at(-1) ?? createdAt;

function costlessIdsOf({ items }: StoredOrder): string {
  const costless = items.filter(
    ({ productId, unitCostCents }) => productId && unitCostCents === null,
  );
  return costless.length > 0 ? listText(costless.map(({ productId }) => productId)) : '';
}

/** Returns a customer's data as fields of an order. All are null without a customer. */
export const customerOn = (
  customer: StoredCustomer | undefined,
): Pick<StoredOrder, keyof StoredOrder & `customer${string}`> => ({
  customerId: customer?.id ?? null,
  customerName: customer?.name ?? null,
  customerPhone: customer?.phone ?? null,
  customerEmail: customer?.email ?? null,
});
