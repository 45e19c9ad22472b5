import type { OrderSyncResult, Product, SalesSettings } from '@torvi/contracts';
import { onTestFinished } from 'vitest';
import type { Device } from './testShop.ts';

let requests = 0;
export const newRequestId = () => `request-${++requests}`;

/** Fields that mark a sale as made offline, an hour ago. */
export const offline = { createdOfflineAt: new Date(Date.now() - 60 * 60_000).toISOString() };

/** Builds a sale of one piece, paid in cash. `more` replaces or adds fields. */
export function sale({ id }: Product, paidCents: number, more: object = {}) {
  return {
    clientRequestId: newRequestId(),
    items: [{ productId: id, quantity: 1 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: paidCents }],
    ...more,
  };
}

/** Creates a product: by default a cap for R$ 50,00 with a stock of ten. `product` replaces or adds fields. */
export async function register(call: Device, product: object = {}): Promise<Product> {
  const plain = { name: 'Boné', priceCents: 50_00, manageStock: true, initialStock: 10 };
  return (await call<Product>('POST /products', { ...plain, ...product })).body;
}

export async function stockOf(call: Device, { id }: Product): Promise<number> {
  return (await call<Product>(`GET /products/${id}`)).body.stock;
}

export async function sync(call: Device, ...orders: object[]): Promise<OrderSyncResult[]> {
  return (await call<{ results: OrderSyncResult[] }>('POST /orders/sync', { orders })).body.results;
}

/** Changes the store's sales settings until the end of the test. */
export async function setHouseRules(owner: Device, rules: Partial<SalesSettings>) {
  const change = 'PATCH /company/settings/sales';
  const before = (await owner<{ settings: { sales: SalesSettings } }>('GET /company')).body;
  await owner(change, rules);
  onTestFinished(async () => void (await owner(change, before.settings.sales)));
}
