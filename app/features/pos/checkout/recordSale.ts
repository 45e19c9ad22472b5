import { check, formatMoney, type Order, orderCreateSchema } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { ApiError, isRefusal } from '#core/api/errors.ts';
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
 * when it is refused, or neither here nor there, and says why.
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
  const sale = { ...receipt, companyId: counter.companyId, input };
  const keeping = openSale(sale).catch(() => undefined);
  const kept = await unlessSilent(keeping);
  if (kept && !kept.isOpen) {
    // Another tab has charged the same cart. What was added since is not paid for.
    const rest = withoutSold(cart, kept.lines);
    if (rest.lines.length === 0) return { sale: kept };
    useCartStore.setState(rest);
    const total = formatMoney(kept.totalCents);
    throw new Error(`Outra aba já cobrou ${total} desta venda. Falta cobrar só o resto.`);
  }

  try {
    const order = navigator.onLine ? await book(request) : undefined;
    if (order) return { sale, order };
  } catch (refusal) {
    if (await withdrawSale(sale.clientRequestId)) throw refusal;
  }
  if (await unlessSilent(keeping)) return { sale };
  await withdrawSale(sale.clientRequestId);
  throw new Error('A venda não foi salva neste aparelho. Conclua quando a conexão voltar.');
}

/**
 * A customer is waiting, and to give up costs nothing: the server knows the sale by its id when it comes again.
 * Once no answer has come, the next customer doesn't wait as long for the same.
 */
const patienceMs = () => (isServerSilent() ? 3_000 : shortSilenceMs);

/** Fails when the server refuses it. Nothing when nobody knows what became of it: it may be booked. */
async function book(request: SaleRequest): Promise<Order | undefined> {
  try {
    const order = await api.post<Order>('/orders', request, {
      patienceMs: patienceMs(),
      once: true,
    });
    // Something on the way may answer in the server's place.
    return order?.id ? order : undefined;
  } catch (error) {
    if (error instanceof ApiError && !isRefusal(error)) return undefined;
    throw error;
  }
}
