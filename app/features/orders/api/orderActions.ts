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

// Each hook below takes one object with the order's id and the fields of the request. Hooks that book money or goods
// ignore a second call while the first one is running.

interface OfOrder {
  id: string;
}

/** Every response contains the changed order, which replaces the cached one. */
const orderWrite = {
  changes: changedBy.sale,
  record: (order: Order) => [orderKeys.detail(order.id), order] as const,
};

interface StatusChange extends OrderStatusInput {
  /** Order as the screen shows it. */
  order: Pick<Order, 'id' | 'status'>;
}

export function useSetOrderStatus() {
  return useMutation({
    mutationFn: ({ order: { id, status: seenStatus }, status, message = null }: StatusChange) =>
      api.post<Order>(
        apiPath`/orders/${id}/status`,
        { status, message },
        { seen: { [apiPath`/orders/${id}`]: { status: seenStatus } } },
      ),
    meta: { ...orderWrite, alsoWhenRefused: true },
  });
}

export function useUpdateOrder() {
  return useMutation({
    mutationFn: ({ id, ...change }: OfOrder & OrderChangeInput) =>
      api.patch<Order>(apiPath`/orders/${id}`, change),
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
    mutationFn: ({ id, ...payments }: OfOrder & OrderPaymentsInput) =>
      api.post<Order>(apiPath`/orders/${id}/payments`, payments),
    meta: orderWrite,
  });
}

export function useCancelOrder() {
  return useExclusiveMutation({
    mutationFn: ({ id, ...cancellation }: OfOrder & OrderCancelInput) =>
      api.post<Order>(apiPath`/orders/${id}/cancel`, cancellation),
    meta: orderWrite,
  });
}

export function useReturnOrderItems() {
  return useExclusiveMutation({
    mutationFn: ({ id, ...returned }: OfOrder & OrderReturnInput) =>
      api.post<Order>(apiPath`/orders/${id}/returns`, returned),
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
