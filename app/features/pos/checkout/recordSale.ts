import { check, formatMoney, type Order, orderCreateSchema } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { ApiError, isRefusal, noConnection } from '#core/api/errors.ts';
import { isServerSilent, shortSilenceMs } from '#core/api/reach.ts';
import { unlessSilent } from '#core/browser/unlessSilent.ts';
import { withoutSold } from '../cart/lines.ts';
import type { PaymentEntry, Sale, SaleRequest } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { openSale, withdrawSale } from '../outbox/openSales.ts';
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
  const kept = await unlessSilent(openSale(sale).catch(() => undefined));
  if (kept && kept.state !== 'charging') {
    // Another tab has charged the same cart. What was added since is not paid for.
    const rest = withoutSold(cart, kept.lines);
    if (rest.lines.length === 0) return { sale: kept };
    useCartStore.setState(rest);
    const total = formatMoney(kept.totalCents);
    throw new Error(`Outra aba já cobrou ${total} desta venda. Falta cobrar só o resto.`);
  }

  try {
    return { sale, order: await book(request, kept !== undefined) };
  } catch (refusal) {
    if (await withdrawSale(sale.clientRequestId)) throw refusal;
    return { sale };
  }
}

/**
 * A customer is waiting, and to give up costs nothing: the server knows the sale by its id when it comes again.
 * Once no answer has come, the next customer doesn't wait as long for the same.
 */
const patienceMs = () => (isServerSilent() ? 3_000 : shortSilenceMs);

/**
 * Fails when the server refuses it. Nothing when nobody knows what became of it: it may be booked. What the device
 * doesn't keep is sent like every other write, until it is answered.
 */
async function book(request: SaleRequest, isKept: boolean): Promise<Order | undefined> {
  if (isKept && !navigator.onLine) return undefined;
  try {
    const options = isKept ? { patienceMs: patienceMs(), once: true } : {};
    const order = await api.post<Order>('/orders', request, options);
    // Something on the way may answer in the server's place.
    if (!order?.id) throw noConnection();
    return order;
  } catch (error) {
    if (isKept && error instanceof ApiError && !isRefusal(error)) return undefined;
    throw error;
  }
}
