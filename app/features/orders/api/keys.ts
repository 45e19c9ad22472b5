import type { PixSettings } from '@torvi/contracts';

const orders = ['orders'] as const;
const charges = ['payments', 'charges'] as const;

/** Cache keys of orders. The keys of lists contain the whole query, so that each filter has its own list. */
export const orderKeys = {
  orders,
  counts: [...orders, 'counts'] as const,
  list: (query: object) => [...orders, 'list', query] as const,
  sales: (query: object) => [...orders, 'sales', query] as const,
  detail: (id: string) => [...orders, 'detail', id] as const,
  /** Order as shown on the page that confirms a new sale. */
  sold: (id: string) => [...orders, 'sold', id] as const,
  receipt: (id: string) => [...orders, 'receipt', id] as const,
  pix: (id: string, amountCents: number, settings: PixSettings) =>
    [...orders, 'pix', id, amountCents, settings] as const,
};

export const chargeKeys = {
  charges,
  list: (filter: object) => [...charges, 'list', filter] as const,
  totals: (filter: object) => [...charges, 'totals', filter] as const,
  detail: (id: string) => [...charges, 'detail', id] as const,
};

/**
 * Cache keys of Pix codes. They contain the Pix settings: a code for an earlier Pix key would pay into the wrong
 * account.
 */
export const pixKeys = {
  qr: (amountCents: number, settings: PixSettings) => ['pix', 'qr', amountCents, settings] as const,
};
