import type { OrderSyncResult, Product, SalesSettings } from '@torvi/contracts';
import { onTestFinished } from 'vitest';
import type { Device } from './testShop.ts';

let requests = 0;
export const newRequestId = () => `request-${++requests}`;

/** What a sale that waited on the device carries. */
export const offline = { createdOfflineAt: new Date(Date.now() - 60 * 60_000).toISOString() };

/** One piece for cash, unless told otherwise. */
export function sale({ id }: Product, paidCents: number, more: object = {}) {
  return {
    clientRequestId: newRequestId(),
    items: [{ productId: id, quantity: 1 }],
    payments: [{ method: 'cash', methodId: 'cash', amountCents: paidCents }],
    ...more,
  };
}

/** Ten caps at R$ 50,00, unless told otherwise. */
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

/** Sets rules of the house for one test. */
export async function setHouseRules(owner: Device, rules: Partial<SalesSettings>) {
  const change = 'PATCH /company/settings/sales';
  const before = (await owner<{ settings: { sales: SalesSettings } }>('GET /company')).body;
  await owner(change, rules);
  onTestFinished(async () => void (await owner(change, before.settings.sales)));
}
