import { check, formatMoney, type Order, orderCreateSchema } from '@torvi/contracts';
import { api, type RequestOptions } from '#core/api/client.ts';
import { ApiError, isRefusal, noConnection } from '#core/api/errors.ts';
import { isServerSilent, shortResponseTimeoutMs } from '#core/api/sendRequest.ts';
import { withTimeout } from '#core/browser/withTimeout.ts';
import { newSaleFromUnsold } from '../cart/lines.ts';
import type { PaymentEntry, Sale, SaleRequest } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { saveChargingSale, withdrawSale } from '../outbox/chargingSales.ts';
import type { OfflineSale } from '../outbox/useOutboxStore.ts';
import { buildOrderRequest, type SubmitOptions } from './buildOrderRequest.ts';
import { offlineReceipt } from './offlineReceipt.ts';

/** Store in which a sale is made, and the user who makes it. */
export interface Counter {
  companyId: string;
  userId: string;
}

export interface RecordedSale {
  sale: OfflineSale;
  /** Undefined: the server hasn't confirmed the sale yet, so it stays saved on this device. */
  order?: Order | undefined;
}

/**
 * Saves the sale on the device, then asks the server to book it, so that the sale isn't lost if the connection fails.
 * Throws an error with a message for the user if the sale is invalid or refused.
 */
export async function recordSale(
  cart: Sale,
  payments: readonly PaymentEntry[],
  options: SubmitOptions,
  counter: Counter,
): Promise<RecordedSale> {
  const request = buildOrderRequest(cart, payments, options);
  const checked = check(orderCreateSchema, request);
  // The server would refuse this sale now and later, so the sale isn't saved on the device.
  if (!checked.ok) throw new Error(Object.values(checked.fields)[0]);

  const receipt = offlineReceipt(request, cart, payments, options.totalCents);
  const input = {
    ...request,
    createdOfflineAt: receipt.createdAt,
    // Users and prices are fixed now: when the sale is sent, another user may be signed in and prices may have changed.
    madeById: counter.userId,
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
    // Another tab has already charged this cart. Only items added since then are still to be paid.
    const rest = newSaleFromUnsold(cart, kept.lines);
    if (rest.lines.length === 0) return { sale: kept };
    useCartStore.setState(rest);
    const total = formatMoney(kept.totalCents);
    throw new Error(`Outra aba já cobrou ${total} desta venda. Falta cobrar só o resto.`);
  }
  return { sale, order: await orWithdraw(sale, ask(request)) };
}

/**
 * Waits for the server's answer. If the server refuses the sale, deletes it from the device and throws the error. If
 * another page has already shown the sale as completed, the sale stays on the device and the result is undefined.
 */
async function orWithdraw(sale: OfflineSale, answer: Promise<Order | undefined>) {
  try {
    return await answer;
  } catch (refusal) {
    if (await withdrawSale(sale.clientRequestId)) throw refusal;
    return undefined;
  }
}

/**
 * Returns how many milliseconds to wait for the server. Giving up early is safe, because the sale is sent again later
 * and the server recognises its id. If the server didn't answer last time, the wait is shorter.
 */
const maxSilenceMs = () => (isServerSilent() ? 3_000 : shortResponseTimeoutMs);

/**
 * Asks the server to book the sale. Undefined: no clear answer came, so the sale may or may not be booked. Throws if
 * the server refuses.
 */
async function ask(request: SaleRequest): Promise<Order | undefined> {
  if (!navigator.onLine) return undefined;
  try {
    return await book(request, { maxSilenceMs: maxSilenceMs(), once: true });
  } catch (error) {
    if (error instanceof ApiError && !isRefusal(error)) return undefined;
    throw error;
  }
}

/**
 * Sends the sale, with retries, until the server answers or the device has saved the sale. Used if the device is slow
 * to save or can't save at all. Undefined: the device has saved the sale before the server answered.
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
  // A proxy or the login page of a public Wi-Fi may have answered instead of the server.
  if (!order?.id) throw noConnection();
  return order;
}
