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

// Most hooks below take the order as the user saw it, and the fields of the request. Hooks that book money or goods
// ignore a second call while the first one is running.

interface OfOrder {
  id: string;
}

interface OfShownOrder {
  /** Order as the user saw it. In a sheet with a form, it comes from `useSeenValues`. */
  order: Order;
}

/** Names these values of the order in `seen`. */
const seenOf = ({ id }: OfOrder, values: Record<string, unknown>) => ({
  seen: { [apiPath`/orders/${id}`]: values },
});

/** Every response contains the changed order, which replaces the cached one. */
const orderWrite = {
  changes: changedBy.sale,
  record: (order: Order) => [orderKeys.detail(order.id), order] as const,
};

interface StatusChange extends OrderStatusInput {
  order: Pick<Order, 'id' | 'status'>;
}

export function useSetOrderStatus() {
  return useMutation({
    mutationFn: ({ order, status, message = null }: StatusChange) =>
      api.post<Order>(
        apiPath`/orders/${order.id}/status`,
        { status, message },
        seenOf(order, { status: order.status }),
      ),
    meta: { ...orderWrite, alsoWhenRefused: true },
  });
}

export function useUpdateOrder() {
  return useMutation({
    mutationFn: ({ order, ...change }: OfShownOrder & OrderChangeInput) => {
      const { customerId, deliveryFeeCents } = order;
      return api.patch<Order>(
        apiPath`/orders/${order.id}`,
        change,
        seenOf(order, {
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
    mutationFn: ({ order, ...payments }: OfShownOrder & OrderPaymentsInput) =>
      api.post<Order>(
        apiPath`/orders/${order.id}/payments`,
        payments,
        seenOf(order, { paidCents: order.paidCents }),
      ),
    meta: { ...orderWrite, alsoWhenRefused: true },
  });
}

export function useCancelOrder() {
  return useExclusiveMutation({
    mutationFn: ({ order, ...cancellation }: OfShownOrder & OrderCancelInput) => {
      // A piece that a colleague has taken back meanwhile changes what is left to refund.
      const { status, paidCents, refundedCents } = order;
      return api.post<Order>(
        apiPath`/orders/${order.id}/cancel`,
        cancellation,
        seenOf(order, { status, paidCents, refundedCents }),
      );
    },
    meta: orderWrite,
  });
}

export function useReturnOrderItems() {
  return useExclusiveMutation({
    mutationFn: ({ order, ...returned }: OfShownOrder & OrderReturnInput) => {
      const returnedIds = new Set(returned.items.map(({ orderItemId }) => orderItemId));
      const items = order.items.filter(({ id }) => returnedIds.has(id));
      const returnedBefore = items.map(({ id, returnedQty }) => [
        `items.${id}.returnedQty`,
        returnedQty,
      ]);
      return api.post<Order>(
        apiPath`/orders/${order.id}/returns`,
        returned,
        seenOf(order, Object.fromEntries(returnedBefore)),
      );
    },
    meta: orderWrite,
  });
}

export function useCloseConditional() {
  return useExclusiveMutation({
    mutationFn: ({ id, ...choice }: OfOrder & ConditionalCloseInput) =>
      api.post<Order>(apiPath`/orders/${id}/conditional/close`, choice),
    meta: { ...orderWrite, alsoWhenRefused: true },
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
