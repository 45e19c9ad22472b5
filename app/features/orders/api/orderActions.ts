import { useMutation } from '@tanstack/react-query';
import type {
  ConditionalCloseInput,
  Order,
  OrderCancelInput,
  OrderChangeInput,
  OrderPaymentsInput,
  OrderReturnInput,
  OrderStatusInput,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { orderKeys } from './keys.ts';

// Most hooks below take the order that the user saw as `seen`, and the fields of the request. Hooks that book money or
// goods ignore a second call while the first one is running.

interface OfOrder {
  id: string;
}

interface OfSeenOrder {
  /** Order as the user saw it. In a sheet with a form, it comes from `useSeenValues`. */
  seen: Order;
}

const seenIn = ({ id }: OfOrder, values: Record<string, unknown>) => ({
  seen: { [apiPath`/orders/${id}`]: values },
});

/** Every response contains the changed order, which replaces the cached one. */
const orderWrite = {
  changes: changedBy.sale,
  record: (order: Order) => [orderKeys.detail(order.id), order] as const,
};

interface StatusChange extends OrderStatusInput {
  seen: Pick<Order, 'id' | 'status'>;
}

export function useSetOrderStatus() {
  return useMutation({
    mutationFn: ({ seen, status, message = null }: StatusChange) =>
      api.post<Order>(
        apiPath`/orders/${seen.id}/status`,
        { status, message },
        seenIn(seen, { status: seen.status }),
      ),
    meta: { ...orderWrite, alsoWhenRefused: true },
  });
}

export function useUpdateOrder() {
  return useMutation({
    mutationFn: ({ seen, ...change }: OfSeenOrder & OrderChangeInput) => {
      const { customerId, deliveryFeeCents } = seen;
      return api.patch<Order>(
        apiPath`/orders/${seen.id}`,
        change,
        seenIn(seen, {
          ...(change.customerId !== undefined && { customerId }),
          ...(change.deliveryFeeCents !== undefined && { deliveryFeeCents }),
        }),
      );
    },
    meta: orderWrite,
  });
}

export interface OrderShippingInput {
  carrier: string | null;
  trackingCode: string | null;
}

export function useUpdateOrderShipping() {
  return useMutation({
    mutationFn: ({ id, ...shipping }: OfOrder & OrderShippingInput) =>
      api.patch<Order>(apiPath`/orders/${id}/shipping`, shipping),
    meta: orderWrite,
  });
}

export function useAddOrderPayments() {
  return useExclusiveMutation({
    mutationFn: ({ seen, ...payments }: OfSeenOrder & OrderPaymentsInput) =>
      api.post<Order>(
        apiPath`/orders/${seen.id}/payments`,
        payments,
        seenIn(seen, { paidCents: seen.paidCents }),
      ),
    meta: orderWrite,
  });
}

export function useCancelOrder() {
  return useExclusiveMutation({
    mutationFn: ({ seen, ...cancellation }: OfSeenOrder & OrderCancelInput) =>
      api.post<Order>(
        apiPath`/orders/${seen.id}/cancel`,
        cancellation,
        seenIn(seen, { status: seen.status, paidCents: seen.paidCents }),
      ),
    meta: orderWrite,
  });
}

export function useReturnOrderItems() {
  return useExclusiveMutation({
    mutationFn: ({ seen, ...returned }: OfSeenOrder & OrderReturnInput) => {
      const returnedIds = new Set(returned.items.map(({ orderItemId }) => orderItemId));
      const items = seen.items.filter(({ id }) => returnedIds.has(id));
      const returnedBefore = items.map(({ id, returnedQty }) => [
        `items.${id}.returnedQty`,
        returnedQty,
      ]);
      return api.post<Order>(
        apiPath`/orders/${seen.id}/returns`,
        returned,
        seenIn(seen, Object.fromEntries(returnedBefore)),
      );
    },
    meta: orderWrite,
  });
}

export function useCloseConditional() {
  return useExclusiveMutation({
    mutationFn: ({ id, ...choice }: OfOrder & ConditionalCloseInput) =>
      api.post<Order>(apiPath`/orders/${id}/conditional/close`, choice),
    meta: orderWrite,
  });
}

/** Changes whether a refund was paid in cash or by Pix. `id` is the id of the refund's entry in the finances. */
export function useSetRefundMethod() {
  const { mutate } = useMutation({
    mutationFn: ({ id, paymentMethod }: OfOrder & { paymentMethod: 'cash' | 'pix' }) =>
      api.patch<unknown>(apiPath`/finance/entries/${id}`, { paymentMethod, accountId: null }),
    meta: { changes: changedBy.finance },
    onSuccess(_, { id, paymentMethod }) {
      const undo = { label: 'Desfazer', onClick: () => mutate({ id, paymentMethod: 'cash' }) };
      if (paymentMethod === 'pix') toast.success('Devolvido por Pix', { action: undo });
      else toast.success('Devolvido em dinheiro');
    },
  });
  return mutate;
}
