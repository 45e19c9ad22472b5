import { useMutation } from '@tanstack/react-query';
import type { Purchase, PurchaseSaveRequest } from '@torvi/contracts';
import { useRef } from 'react';
import { api } from '#core/api/client.ts';
import { ApiError, isRefusal } from '#core/api/errors.ts';
import { sendAndCheck } from '#core/api/sendAndCheck.ts';
import { apiPath } from '#core/api/url.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { newLocalId } from '#core/browser/newLocalId.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { purchaseKeys } from './keys.ts';

/** For writes that answer with the purchase. Their screen shows the failure. */
const answersPurchase = {
  silent: true,
  changes: changedBy.purchase,
  alsoWhenRefused: true,
  record: (purchase: Purchase) => [purchaseKeys.detail(purchase.id), purchase] as const,
};

const read = (id: string) => api.get<Purchase>(apiPath`/purchases/${id}`);
const change = (id: string, purchase: PurchaseSaveRequest) =>
  api.patch<Purchase>(apiPath`/purchases/${id}`, purchase);

/** Creates one purchase, however often it is tried and whatever is changed in between. */
export function useCreatePurchase() {
  /** The last try, while nobody knows whether it has arrived. */
  const unanswered = useRef<{ purchase: PurchaseSaveRequest; key: string }>(undefined);

  async function send(purchase: PurchaseSaveRequest, key: string) {
    unanswered.current = { purchase, key };
    try {
      return await api.post<Purchase>('/purchases', purchase, { bookingKey: key });
    } catch (failure) {
      if (isRefusal(failure)) unanswered.current = undefined;
      throw failure;
    }
  }

  async function create(purchase: PurchaseSaveRequest) {
    const before = unanswered.current;
    if (!before) return send(purchase, newLocalId());
    if (deepEqual(before.purchase, purchase)) return send(purchase, before.key);

    // The server knows a call again only as it was. What has changed since follows.
    const earlier = await send(before.purchase, before.key).catch((failure) => {
      if (isRefusal(failure)) return undefined;
      throw failure;
    });
    return earlier ? change(earlier.id, purchase) : send(purchase, newLocalId());
  }

  return useMutation({ mutationFn: create, meta: answersPurchase });
}

interface PurchaseChange {
  id: string;
  /** What is to be sent, after a look at what others have changed meanwhile: all lines are sent at once. */
  prepare: (fresh: Purchase) => PurchaseSaveRequest;
}

export function useChangePurchase() {
  return useMutation({
    mutationFn: async ({ id, prepare }: PurchaseChange) => change(id, prepare(await read(id))),
    meta: answersPurchase,
  });
}

/** Orders it: from now on it has to be paid. */
export function useConfirmPurchase() {
  return useMutation({
    mutationFn: (id: string) =>
      sendAndCheck(
        () => api.post<Purchase>(apiPath`/purchases/${id}/confirm`),
        async () => {
          const purchase = await read(id);
          return purchase.status === 'ordered' ? purchase : undefined;
        },
      ),
    meta: answersPurchase,
  });
}

export function useCancelPurchase() {
  return useMutation({
    mutationFn: (id: string) =>
      sendAndCheck(
        () => api.post<Purchase>(apiPath`/purchases/${id}/cancel`, {}),
        async () => {
          const purchase = await read(id);
          return purchase.status === 'canceled' ? purchase : undefined;
        },
      ),
    meta: answersPurchase,
  });
}

export function useDeletePurchase() {
  return useMutation({
    mutationFn: (id: string) =>
      sendAndCheck(
        async () => {
          await api.del(apiPath`/purchases/${id}`);
          return true;
        },
        () =>
          read(id).then(
            () => undefined,
            (failure) => (failure instanceof ApiError && failure.status === 404) || undefined,
          ),
      ),
    meta: { silent: true, changes: changedBy.purchase, alsoWhenRefused: true },
  });
}
