import {
  changedSaleQuestion,
  check,
  type Order,
  orderCreateSchema,
  type PaymentMethodType,
  paymentMethodLabels,
  sumOf,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { ApiError, isRefusal, LostAnswer } from '#core/api/errors.ts';
import { isServerSilent, shortSilenceMs } from '#core/api/reach.ts';
import { linesAmong, linesInOrder } from '../cart/lines.ts';
import type { BegunSale, CartLine, Sale, SaleRequest } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { enqueueOfflineSale, waitingSaleOf } from '../outbox/enqueueOfflineSale.ts';
import type { OfflineSale } from '../outbox/useOutboxStore.ts';
import { buildOrderRequest, type PaymentEntry, type SubmitOptions } from './buildOrderRequest.ts';
import { type OfflineReceipt, offlineReceipt } from './offlineReceipt.ts';
import { type PaidSale, unnotedCents } from './unnotedMoney.ts';

/** Who sells, and where. */
export interface Counter {
  companyId: string;
  userId: string;
}

/** Its cart was sold before with other contents: only the seller knows whether this is another sale. */
export interface ChangedSale {
  question: string;
  /** What of the cart was sold then. */
  sold: CartLine[];
  /** What of the money that has come now belongs to it. */
  unnotedCents: number;
  number?: number;
}

/** How a sale was paid when it was recorded before. */
export interface PaidBefore {
  /** The ways of payment, where they are other ones now. */
  ways: string | undefined;
  /** What has come since, for an order that was saved without it. */
  unnotedCents: number;
}

export type RecordedSale =
  | { order: Order; before: PaidBefore }
  /** Safe on this device, perhaps since before. */
  | { receipt: OfflineReceipt; before?: PaidBefore }
  | { changed: ChangedSale };

/**
 * A customer is waiting, and to give up costs nothing: the server knows the sale by its id when it comes again.
 * Once no answer has come, the next customer doesn't wait as long for the same.
 */
const patienceMs = () => (isServerSilent() ? 3_000 : shortSilenceMs);

/**
 * Books a sale on the server or, when that does not answer, keeps it on the device to be sent later.
 * Fails when the sale is neither here nor there, and says why.
 */
export async function recordSale(
  sale: BegunSale,
  payments: readonly PaymentEntry[],
  options: SubmitOptions,
  counter: Counter,
): Promise<RecordedSale> {
  const request = requestOf(sale, payments, options);
  const waiting = await waitingSaleOf(sale.id, request.clientRequestId);
  if (waiting) return asItWaits(waiting, sale, request);

  const order = navigator.onLine ? await book(request, counter) : undefined;
  if (order?.isChanged) return { changed: changedSince(order, sale, request) };
  if (order) return { order, before: paidBefore(order, request) };

  const receipt = offlineReceipt(request, sale, payments, options.totalCents);
  await keepOnDevice(request, sale, receipt, counter);
  return { receipt };
}

/** A power cut has brought back the cart of a sale that isn't sent yet. That one stays as it was paid. */
function asItWaits(
  { clientRequestId, input, totalCents }: OfflineSale,
  sale: BegunSale,
  request: SaleRequest,
): RecordedSale {
  const { payments = [] } = input;
  const paidCents = sumOf(payments, ({ amountCents }) => amountCents);
  const waiting = { status: 'open', totalCents, payments, paidCents } as const;
  if (clientRequestId !== request.clientRequestId) {
    const sold = linesAmong(sale.lines, input.items ?? [], (line, item) =>
      line.productId
        ? line.productId === item.productId && line.variantId === item.variantId
        : !item.productId && line.name === item.name,
    );
    const question = changedSaleQuestion(totalCents);
    return { changed: { question, sold, unnotedCents: unnotedCents(request.payments, waiting) } };
  }
  const receipt = offlineReceipt(input, sale, payments, totalCents);
  return { receipt, before: paidBefore(waiting, request) };
}

function changedSince(order: Order, { lines }: Sale, { payments }: SaleRequest): ChangedSale {
  const { items, totalCents, number } = order;
  return {
    question: changedSaleQuestion(totalCents, number),
    sold: linesInOrder(lines, items),
    unnotedCents: unnotedCents(payments, order),
    number,
  };
}

interface BookedPayment {
  method: PaymentMethodType;
  amountCents: number;
  label?: string | null;
}

/** Booked before a reload, it keeps the payments that it was booked with. */
function paidBefore(booked: PaidSale<BookedPayment>, request: SaleRequest): PaidBefore {
  const { payments } = booked;
  const isOther = payments.some(
    ({ method }) => paidIn(method, payments) !== paidIn(method, request.payments ?? []),
  );
  const names = payments.map(({ method, label }) => label ?? paymentMethodLabels[method]);
  return {
    ways: isOther ? names.join(' e ') : undefined,
    unnotedCents: unnotedCents(request.payments, booked),
  };
}

const paidIn = (way: string, payments: readonly { method: string; amountCents: number }[]) =>
  sumOf(payments, ({ method, amountCents }) => (method === way ? amountCents : 0));

function requestOf(
  sale: BegunSale,
  payments: readonly PaymentEntry[],
  options: SubmitOptions,
): SaleRequest {
  const request = buildOrderRequest(sale, payments, options);
  const checked = check(orderCreateSchema, request);
  // What the server could never accept would wait on the device for ever.
  if (!checked.ok) throw new Error(Object.values(checked.fields)[0]);
  return request;
}

/** Refused as it is. Whoever is signed out, or asks too often, hears nothing of the sale: it may be booked. */
const isJudged = (error: unknown) =>
  isRefusal(error) && !(error instanceof ApiError && [401, 403, 429].includes(error.status));

/** Nothing when the connection took the answer with it. */
async function book(request: SaleRequest, { companyId }: Counter): Promise<Order | undefined> {
  try {
    const order = await api.post<Order>('/orders', request, {
      patienceMs: patienceMs(),
      storeId: companyId,
      once: true,
    });
    // Something on the way may answer in the server's place.
    return order?.id ? order : undefined;
  } catch (error) {
    if (error instanceof LostAnswer) return undefined;
    if (isJudged(error)) {
      // Perhaps for its coupon, which may have been switched off since: it is judged anew.
      useCartStore.setState({ couponJudgedFor: null });
    }
    throw error;
  }
}

async function keepOnDevice(
  request: SaleRequest,
  sale: Sale,
  receipt: OfflineReceipt,
  { companyId, userId }: Counter,
): Promise<void> {
  const { clientRequestId, totalCents, itemsCount, createdAt } = receipt;
  const input = {
    ...request,
    createdOfflineAt: createdAt,
    // By the time it is sent, somebody else may be signed in, and prices may have changed.
    sellerId: request.sellerId ?? userId,
    items: request.items?.map((item, index) => ({
      ...item,
      unitPriceCents: sale.lines[index]?.unitPriceCents,
    })),
  };
  try {
    await enqueueOfflineSale({
      clientRequestId,
      companyId,
      input,
      totalCents,
      itemsCount,
      createdAt,
      cart: { lines: sale.lines, customer: sale.customer, sellerId: input.sellerId },
    });
  } catch (error) {
    const advice = 'A venda não foi salva neste aparelho. Conclua quando a conexão voltar.';
    throw new Error(advice, { cause: error });
  }
}
