import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import { choice, dayKeyField, idField, searchText, withDefault } from '../schema/pieces.ts';
import { paymentMethodTypes } from './payments.ts';
import { orderSources, orderStatuses, paymentStatuses } from './status.ts';

/**
 * `orders`: in progress. `sales`: completed or canceled. `conditional`: every *condicional*, which is an order whose
 * pieces the customer first tries on at home. While it is open, `orders` doesn't include it.
 */
const orderViews = ['all', 'orders', 'sales', 'conditional'] as const;
const orderSorts = ['recent', 'oldest', 'total_desc', 'total_asc'] as const;

export const orderListQuerySchema = v.object({
  ...pageQuery,
  q: searchText,
  view: withDefault(choice(orderViews), 'all'),
  status: v.optional(choice(orderStatuses)),
  /** Several statuses, separated by commas. */
  statuses: v.optional(v.pipe(v.string(), v.maxLength(200))),
  source: v.optional(choice(orderSources)),
  paymentStatus: v.optional(choice(paymentStatuses)),
  paymentMethod: v.optional(choice(paymentMethodTypes)),
  customerId: v.optional(idField),
  sellerId: v.optional(idField),
  /** First day of the period, in the store's time zone. Both `from` and `to` are included. */
  from: v.optional(dayKeyField),
  to: v.optional(dayKeyField),
  sort: withDefault(choice(orderSorts), 'recent'),
  /** `awaiting`: unpaid, to be paid online. `due`: unpaid, to be paid in the shop. */
  payment: v.optional(choice(['paid', 'awaiting', 'due'])),
  delivery: v.optional(choice(['pickup', 'local', 'shipping'])),
});
export type OrderListQuery = v.InferInput<typeof orderListQuerySchema>;
