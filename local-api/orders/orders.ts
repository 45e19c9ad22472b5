import { untoldOrder } from '@torvi/contracts';
import type { StoredCustomer } from '../customers/customers.ts';
import { Collection } from '../database/collection.ts';
import { listText, searchText } from '../database/where.ts';
import { isInProgress } from './orderFacts.ts';
import { depositCentsOf, paymentDeadlineOf, paymentStateOf } from './payments/paymentState.ts';
import { isUndone, keptDiscountsOf, soldCentsOf } from './returns/soldPieces.ts';
import type { StoredOrder } from './StoredOrder.ts';

/** What lists leave orders out by, so that nothing else is read for it. */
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
] as const;

/** What every order has until it is told otherwise. */
export const plainOrder = {
  ...untoldOrder,
  sellerId: null,
  recordedById: null,
  couponId: null,
  payments: [],
  hasTakenStock: false,
  refundedCents: 0,
} satisfies Partial<StoredOrder>;

/** Written through `keepOrder.ts` alone. */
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
    depositCents: depositCentsOf(order),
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
    /** When a sale ended, or an order came. */
    happenedAt: order.completedAt ?? order.createdAt,
    words: searchText(order.customerName, order.notes, ...order.items.map(({ name }) => name)),
    /** Of orders in progress alone: what came before them is never looked through for its goods. */
    awaitedIds: isInProgress(order) ? listText(order.items.map(({ productId }) => productId)) : '',
    /** When the latest of its goods cost what it says, and those that have no cost yet. */
    costedAt: costedAtOf(order),
    costlessIds: costlessIdsOf(order),
  }),
  indexes: [
    ['companyId', 'number'],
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

/** A customer as an order keeps her: all of its fields that begin like these. */
export const customerOn = (
  customer: StoredCustomer | undefined,
): Pick<StoredOrder, keyof StoredOrder & `customer${string}`> => ({
  customerId: customer?.id ?? null,
  customerName: customer?.name ?? null,
  customerPhone: customer?.phone ?? null,
  customerEmail: customer?.email ?? null,
});
