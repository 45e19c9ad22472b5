import type { DeliveryType, OrderSource, OrderStatus, PaymentMethodType } from '@torvi/contracts';
import type { StoredCustomer } from '../customers/customers.ts';
import type { Chance } from './chance.ts';
import { momentOf, openedDaysAgo } from './moments.ts';

/** An order of the demo store before its products are chosen. */
export interface Deal {
  createdAt: string;
  source: OrderSource;
  status: OrderStatus;
  customer: StoredCustomer | undefined;
  /** Payment method. Absent: not paid. */
  method?: PaymentMethodType | undefined;
  delivery?: DeliveryType;
  cancelReason?: string;
  /** Time by which the pieces of a *condicional* must be returned. Absent: an ordinary order. */
  dueAt?: string;
}

/** Payment methods for random choice. Those that customers use more often are listed several times. */
const counterMethods: readonly PaymentMethodType[] = [
  'pix',
  'pix',
  'pix',
  'credit_card',
  'credit_card',
  'debit_card',
  'cash',
];

/** Returns all demo orders since the store opened, in a sequence that doesn't depend on today's date. */
export function demoDeals(customers: readonly StoredCustomer[], chance: Chance): Deal[] {
  return [...counterSales(customers, chance), ...otherDeals(customers)];
}

function counterSales(customers: readonly StoredCustomer[], chance: Chance): Deal[] {
  const sales: Deal[] = [];
  for (let daysAgo = openedDaysAgo - 1; daysAgo >= 0; daysAgo--) {
    const count = 4 + chance.upTo(7);
    for (let index = 0; index < count; index++) {
      const createdAt = momentOf(daysAgo, (index + chance.next()) / count);
      const known = customers.filter((customer) => customer.createdAt < createdAt);
      sales.push({
        createdAt,
        source: 'pos',
        status: 'completed',
        customer: chance.isOneIn(2) ? chance.favourite(known) : undefined,
        method: chance.any(counterMethods),
      });
    }
  }
  return sales;
}

/** Returns catalogue orders in every status, and *condicionais*: orders whose pieces the customer tries on at home. */
function otherDeals(customers: readonly StoredCustomer[]): Deal[] {
  const order = (
    status: OrderStatus,
    createdAt: string,
    customer: number,
    more: Partial<Deal> = {},
  ): Deal => ({
    source: 'catalog',
    status,
    createdAt,
    customer: customers[customer],
    delivery: 'pickup',
    ...more,
  });
  const delivery = 'delivery';
  const atCounter = { source: 'pos', delivery: 'none' } as const;
  return [
    order('completed', momentOf(24, 0.4), 14, { method: 'pix' }),
    order('canceled', momentOf(16, 0.7), 20, { cancelReason: 'Cliente desistiu da compra.' }),
    order('completed', momentOf(11, 0.2), 18, { method: 'pix', delivery }),
    order('completed', momentOf(4, 0.5), 10, { method: 'cash' }),
    order('open', momentOf(6, 0.8), 7, { ...atCounter, dueAt: momentOf(1, 1) }),
    order('open', momentOf(2, 0.3), 15, { ...atCounter, dueAt: momentOf(-3, 1) }),
    order('shipped', momentOf(1, 0.2), 6, { method: 'pix', delivery }),
    order('ready', momentOf(1, 0.5), 21),
    order('in_progress', momentOf(1, 0.9), 9, { method: 'pix', delivery }),
    order('in_progress', momentOf(0, 0.1), 3, { source: 'pos', method: 'credit_card' }),
    order('confirmed', momentOf(0, 0.4), 25),
    order('open', momentOf(0, 0.85), 24, { delivery }),
    order('open', momentOf(0, 0.97), 4),
    // One more sale, so that today's revenue is higher than yesterday's.
    order('completed', momentOf(0, 0.5), 11, { ...atCounter, method: 'pix' }),
  ];
}
