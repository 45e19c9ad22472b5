import {
  type CouponValidation,
  type OrderCreateRequest,
  type PosProduct,
  type PosVariant,
  type SessionRecord,
  serverSupportHeader,
} from '@torvi/contracts';
import { vi } from 'vitest';
import { resetPageOwner, tryClaimPage } from '#core/platform/pageOwner.ts';
import type { PaymentEntry } from '../cart/sale.ts';
import type { SubmitOptions } from '../checkout/buildOrderRequest.ts';

export const storeId = 'a1b2c3d4-0000-4000-8000-000000000001';
export const userId = 'a1b2c3d4-0000-4000-8000-000000000002';

/** Makes the page belong to this store, as if a user had signed in there. */
export function openPageOf(companyId = storeId) {
  resetPageOwner();
  tryClaimPage({ user: { id: userId }, company: { id: companyId } } as SessionRecord);
}

export const legging: PosProduct = {
  id: 'a1b2c3d4-0000-4000-8000-000000000003',
  name: 'Legging',
  code: null,
  barcode: null,
  priceCents: 100_00,
  promoPriceCents: null,
  unit: 'un',
  categoryId: null,
  isFeatured: false,
  manageStock: false,
  stock: 0,
  thumbUrl: null,
  variants: [],
};

/**
 * Builds the options and variants of a product. `stocks` maps the name of each variant, such as "Preto / M", to its
 * stock.
 */
export function inOptions(optionNames: string[], stocks: Record<string, number>) {
  const variants = Object.entries(stocks).map(
    ([name, stock]): PosVariant => ({
      id: name,
      name,
      values: name.split(' / '),
      sku: null,
      barcode: null,
      priceCents: null,
      stock,
    }),
  );
  return { optionNames, variants };
}

export const cash: PaymentEntry = {
  method: 'cash',
  methodId: 'cash',
  label: 'Dinheiro',
  amountCents: 100_00,
  receivedCents: 120_00,
};

export const wholeSale: SubmitOptions = { complete: true, totalCents: 100_00 };

/**
 * Ways in which a request to the fake server can fail:
 * - `disconnect`: there is no connection, and nothing is booked.
 * - `lose`: the sale is booked, but the connection breaks before the answer.
 * - `proxy`: the sale is booked, but a proxy answers with status 502.
 * - `gateway`: the sale is booked, but a gateway answers with status 504, in JSON.
 * - `blocked`: a proxy answers with status 403, and nothing is booked.
 * - `portal`: the login page of a public Wi-Fi answers, and nothing is booked.
 * - `gate`: another server answers with JSON of its own, and nothing is booked.
 * - `refuse`: the server finds the sale invalid.
 * - `crash`: the sale is booked, but then the server fails with status 500.
 */
export type SimulatedFailure =
  'disconnect' | 'lose' | 'proxy' | 'gateway' | 'blocked' | 'portal' | 'gate' | 'refuse' | 'crash';

export class FakeServer {
  readonly booked = new Map<string, OrderCreateRequest>();
  readonly calls: { path: string; ids: (string | undefined)[] }[] = [];
  openStore = storeId;
  mishaps: SimulatedFailure[] = [];
  /** Ids of invalid sales. The server refuses every request that contains one. */
  readonly unreadable = new Set<string>();
  /** Reasons for refusing single sales, by sale id. */
  readonly refusals = new Map<string, string>();

  /** Answer to every coupon check. */
  coupon: CouponValidation | undefined;

  readonly fetch = vi.fn(async (address: string | URL | Request, init?: RequestInit) => {
    const path = new URL(String(address)).pathname.replace('/api', '');
    if (path === '/auth/me') return Response.json({ company: { id: this.openStore } });

    if (path === '/coupons/validate') return Response.json(this.coupon);

    const body = JSON.parse(String(init?.body));
    const orders: OrderCreateRequest[] = path === '/orders/sync' ? body.orders : [body];
    this.calls.push({ path, ids: orders.map(({ clientRequestId }) => clientRequestId) });
    const mishap = this.mishaps.shift();
    if (mishap === 'disconnect') throw new TypeError('Failed to fetch');
    if (mishap === 'blocked') return new Response('<h1>Forbidden</h1>', { status: 403 });
    if (mishap === 'gate') return Response.json({ portal: true });
    if (mishap === 'portal') return new Response('<h1>Wi-Fi do shopping</h1>');
    if (
      mishap === 'refuse' ||
      orders.some(({ clientRequestId: id = '' }) => this.unreadable.has(id))
    ) {
      return Response.json(
        { error: { code: 'VALIDATION', message: 'Inválido.' } },
        { status: 422 },
      );
    }

    const results = orders.map((order) => this.#book(order));
    if (mishap === 'lose') throw new TypeError('Failed to fetch');
    if (mishap === 'proxy') return new Response('<h1>Bad gateway</h1>', { status: 502 });
    if (mishap === 'gateway') {
      return Response.json({ error: { code: 504, message: 'Upstream timeout' } }, { status: 504 });
    }
    if (mishap === 'crash') {
      const error = { code: 'INTERNAL', message: 'Erro no servidor.' };
      return Response.json(
        { error },
        { status: 500, headers: { [serverSupportHeader]: 'x-press' } },
      );
    }
    if (path !== '/orders') return Response.json({ results });
    const [id = ''] = results.map(({ clientRequestId }) => clientRequestId);
    return Response.json({ id, number: 123 });
  });

  #book(order: OrderCreateRequest) {
    const { clientRequestId = '' } = order;
    const error = this.refusals.get(clientRequestId);
    if (error) return { clientRequestId, ok: false, error };
    if (!this.booked.has(clientRequestId)) this.booked.set(clientRequestId, order);
    return { clientRequestId, ok: true };
  }
}
