import { check, formatMoney, type Order, orderCreateSchema } from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import { ApiError, isRefusal, noConnection } from '#core/api/errors.ts';
import { isServerSilent, shortResponseTimeoutMs } from '#core/api/sendRequest.ts';
import { withTimeout } from '#core/browser/withTimeout.ts';
import { withoutSold } from '../cart/lines.ts';
import type { PaymentEntry, Sale, SaleRequest } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { saveChargingSale, withdrawSale } from '../outbox/chargingSales.ts';
import type { OfflineSale } from '../outbox/useOutboxStore.ts';
import { buildOrderRequest, type SubmitOptions } from './buildOrderRequest.ts';
import { offlineReceipt } from './offlineReceipt.ts';

/** Who sells, and where. */
export interface Counter {
  companyId: string;
  userId: string;
}

export interface RecordedSale {
  sale: OfflineSale;
  /** Without one the sale waits on this device. */
  order?: Order | undefined;
}

/**
 * Keeps a sale on the device, and only then has the server book it: whatever happens on the way, it is charged. Fails
 * when it is refused, and says why.
 */
export async function recordSale(
  cart: Sale,
  payments: readonly PaymentEntry[],
  options: SubmitOptions,
  counter: Counter,
): Promise<RecordedSale> {
  const request = buildOrderRequest(cart, payments, options);
  const checked = check(orderCreateSchema, request);
  // What the server could never accept would wait on the device for ever.
  if (!checked.ok) throw new Error(Object.values(checked.fields)[0]);

  const receipt = offlineReceipt(request, cart, payments, options.totalCents);
  const input = {
    ...request,
    createdOfflineAt: receipt.createdAt,
    // By the time it is sent, somebody else may be signed in, and prices may have changed.
    sellerId: request.sellerId ?? counter.userId,
    items: request.items?.map((item, index) => ({
      ...item,
      unitPriceCents: cart.lines[index]?.unitPriceCents,
    })),
  };
  const sale: OfflineSale = { ...receipt, companyId: counter.companyId, input, state: 'charging' };
  const keeping = saveChargingSale(sale);
  const isKeptInTime = await withTimeout(keeping.then(Boolean, () => false));
  if (!isKeptInTime) {
    const order = await orWithdraw(sale, askUntilKept(request, keeping));
    if (order) return { sale, order };
  }
  const kept = await keeping;
  if (kept.state !== 'charging') {
    // Another tab has charged the same cart. What was added since is not paid for.
    const rest = withoutSold(cart, kept.lines);
    if (rest.lines.length === 0) return { sale: kept };
    useCartStore.setState(rest);
    const total = formatMoney(kept.totalCents);
    throw new Error(`Outra aba já cobrou ${total} desta venda. Falta cobrar só o resto.`);
  }
  return { sale, order: await orWithdraw(sale, ask(request)) };
}

/** Takes back what the server refuses, unless a cashier was told meanwhile that it is done. */
async function orWithdraw(sale: OfflineSale, answer: Promise<Order | undefined>) {
  try {
    return await answer;
  } catch (refusal) {
    if (await withdrawSale(sale.clientRequestId)) throw refusal;
    return undefined;
  }
}

/**
 * A customer is waiting, and to give up costs nothing: the server knows the sale by its id when it comes again.
 * Once no answer has come, the next customer doesn't wait as long for the same.
 */
const patienceMs = () => (isServerSilent() ? 3_000 : shortResponseTimeoutMs);

/** Nothing when nobody knows what became of it: it may be booked. Fails when the server refuses it. */
async function ask(request: SaleRequest): Promise<Order | undefined> {
  if (!navigator.onLine) return undefined;
  try {
    return await book(request, { patienceMs: patienceMs(), once: true });
  } catch (error) {
    if (error instanceof ApiError && !isRefusal(error)) return undefined;
    throw error;
  }
}

/**
 * Where the device is slow or keeps nothing, the sale is sent like every other write, until it is answered. It may be
 * safe on the device before that.
 */
async function askUntilKept(request: SaleRequest, keeping: Promise<unknown>) {
  const isOver = new AbortController();
  const kept = new Promise<undefined>((resolve) => {
    keeping.then(() => resolve(undefined)).catch(() => {});
  });
  try {
    return await Promise.race([kept, book(request, { signal: isOver.signal })]);
  } finally {
    isOver.abort();
  }
}

async function book(request: SaleRequest, options: RequestOptions): Promise<Order> {
  const order = await api.post<Order>('/orders', request, options);
  // Something on the way may answer in the server's place.
  if (!order?.id) throw noConnection();
  return order;
}
