import type { PixSettings } from '@torvi/contracts';

const orders = ['orders'] as const;
const charges = ['payments', 'charges'] as const;

/** Queries are kept whole in the key: every filter has its own list. */
export const orderKeys = {
  orders,
  counts: [...orders, 'counts'] as const,
  list: (query: object) => [...orders, 'list', query] as const,
  sales: (query: object) => [...orders, 'sales', query] as const,
  detail: (id: string) => [...orders, 'detail', id] as const,
  /** What the confirmation of a sale shows. */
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

/** The settings are part of the key: a code made for an earlier PIX key pays into the wrong account. */
export const pixKeys = {
  qr: (amountCents: number, settings: PixSettings) => ['pix', 'qr', amountCents, settings] as const,
};
