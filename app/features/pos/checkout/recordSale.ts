import {
  changedSaleQuestion,
  check,
  type Order,
  orderCreateSchema,
  type PaymentMethodType,
  sumOf,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { ApiError, isRefusal, LostAnswer } from '#core/api/errors.ts';
import { isServerSilent, shortSilenceMs } from '#core/api/reach.ts';
import {
  type BegunSale,
  cartSnapshot,
  type PaymentEntry,
  type Sale,
  type SaleRequest,
} from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import {
  type Difference,
  differenceOf,
  type FollowUp,
  followUpOf,
  unnotedCents,
  waysOf,
} from '../followUp/followUp.ts';
import { enqueueOfflineSale, waitingSaleOf } from '../outbox/enqueueOfflineSale.ts';
import type { OfflineSale } from '../outbox/useOutboxStore.ts';
import { buildOrderRequest, type SubmitOptions } from './buildOrderRequest.ts';
import { type OfflineReceipt, offlineReceipt } from './offlineReceipt.ts';

/** Who sells, and where. */
export interface Counter {
  companyId: string;
  userId: string;
}

/** Its cart was sold before with other contents: only the seller knows whether this is another sale. */
export interface ChangedSale {
  question: string;
  /** Tells a cart from the order that was booked. A sale that still waits on the device has none: it can be changed. */
  compare?: (cart: Sale) => Difference;
}

export type RecordedSale =
  /** With what is left to do in it when it was booked before, and the ways it was paid where they are other ones now. */
  | { order: Order; followUp: FollowUp; ways: string | undefined }
  /** Safe on this device, perhaps since before. */
  | { receipt: OfflineReceipt; before?: { ways: string | undefined } }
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
  isSame = false,
): Promise<RecordedSale> {
  const request = requestOf(sale, payments, options);
  const receipt = offlineReceipt(request, sale, payments, options.totalCents);
  const waiting = await waitingSaleOf(sale.id, request.clientRequestId);
  if (waiting) {
    const known = waiting.clientRequestId === request.clientRequestId;
    if (!known && !isSame)
      return { changed: { question: changedSaleQuestion(waiting.totalCents) } };
    if (known && !isPaidMore(waiting, request)) return asItWaits(waiting, sale, request);
    await keepOnDevice(request, sale, receipt, counter, waiting);
    return { receipt };
  }

  const order = navigator.onLine ? await book(request, counter) : undefined;
  if (order?.isChanged) {
    const question = changedSaleQuestion(order.totalCents, order.number);
    const compare = (cart: Sale) => differenceOf(counter.companyId, cart, order, request);
    return { changed: { question, compare } };
  }
  if (order) {
    const followUp = followUpOf(counter.companyId, order, request);
    return { order, followUp, ways: otherWays(order.payments, request) };
  }
  await keepOnDevice(request, sale, receipt, counter);
  return { receipt };
}

/** An order that was saved without its deposit gets it, as long as it waits here. */
function isPaidMore({ input, totalCents }: OfflineSale, { payments }: SaleRequest): boolean {
  const before = input.payments ?? [];
  const paidCents = sumOf(before, ({ amountCents }) => amountCents);
  return unnotedCents(payments, { status: 'open', totalCents, paidCents, payments: before }) > 0;
}

/** A power cut has brought back the cart of a sale that isn't sent yet. That one stays as it was paid. */
function asItWaits(
  { input, totalCents }: OfflineSale,
  sale: BegunSale,
  request: SaleRequest,
): RecordedSale {
  const { payments = [] } = input;
  const receipt = offlineReceipt(input, sale, payments, totalCents);
  return { receipt, before: { ways: otherWays(payments, request) } };
}

interface BookedPayment {
  method: PaymentMethodType;
  amountCents: number;
  label?: string | null;
}

/** Booked before a reload, a sale keeps the payments that it was booked with: these, where they are other ones now. */
function otherWays(booked: readonly BookedPayment[], { payments = [] }: SaleRequest) {
  const isOther = booked.some(({ method }) => paidIn(method, booked) !== paidIn(method, payments));
  return isOther ? waysOf(booked) : undefined;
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
  replaced?: OfflineSale,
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
    const cart = { ...cartSnapshot(sale), lines: sale.lines, sellerId: input.sellerId };
    await enqueueOfflineSale(
      { clientRequestId, companyId, input, totalCents, itemsCount, createdAt, cart },
      replaced,
    );
  } catch (error) {
    const advice = 'A venda não foi salva neste aparelho. Conclua quando a conexão voltar.';
    throw new Error(advice, { cause: error });
  }
}
