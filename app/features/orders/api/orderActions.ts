import { useMutation, useQueryClient } from '@tanstack/react-query';
import type {
  ConditionalCloseInput,
  Order,
  OrderCancelInput,
  OrderChangeInput,
  OrderPaymentsInput,
  OrderReturnInput,
  OrderStatusInput,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { isRefusal } from '#core/api/errors.ts';
import { apiPath } from '#core/api/url.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { applyOrderUpdate } from './applyOrderUpdate.ts';
import { orderKeys } from './keys.ts';

// Each takes the id of the order and the fields of its request in one. What books money or pieces runs
// once at a time; the others may run for several orders together.

interface OfOrder {
  id: string;
}

export function useSetOrderStatus() {
  const afterwards = useOrderUpdate();
  return useMutation({
    mutationFn: ({ id, status, message = null }: OfOrder & OrderStatusInput) =>
      api.post<Order>(apiPath`/orders/${id}/status`, { status, message }),
    ...afterwards,
  });
}

export function useUpdateOrder() {
  const afterwards = useOrderUpdate();
  return useMutation({
    mutationFn: ({ id, ...change }: OfOrder & OrderChangeInput) =>
      api.patch<Order>(apiPath`/orders/${id}`, change),
    ...afterwards,
  });
}

export interface OrderShippingInput {
  carrier: string | null;
  trackingCode: string | null;
}

/** The form shows the failure on its fields. */
export function useUpdateOrderShipping() {
  const afterwards = useOrderUpdate();
  return useMutation({
    mutationFn: ({ id, ...shipping }: OfOrder & OrderShippingInput) =>
      api.patch<Order>(apiPath`/orders/${id}/shipping`, shipping),
    meta: { silent: true },
    ...afterwards,
  });
}

export function useAddOrderPayments() {
  const afterwards = useOrderUpdate();
  return useExclusiveMutation({
    mutationFn: ({ id, ...payments }: OfOrder & OrderPaymentsInput) =>
      api.post<Order>(apiPath`/orders/${id}/payments`, payments),
    ...afterwards,
  });
}

export function useCancelOrder() {
  const afterwards = useOrderUpdate();
  return useExclusiveMutation({
    mutationFn: ({ id, ...cancellation }: OfOrder & OrderCancelInput) =>
      api.post<Order>(apiPath`/orders/${id}/cancel`, cancellation),
    ...afterwards,
  });
}

export function useReturnOrderItems() {
  const afterwards = useOrderUpdate();
  return useExclusiveMutation({
    mutationFn: ({ id, ...returned }: OfOrder & OrderReturnInput) =>
      api.post<Order>(apiPath`/orders/${id}/returns`, returned),
    ...afterwards,
  });
}

export function useCloseConditional() {
  const afterwards = useOrderUpdate();
  return useExclusiveMutation({
    mutationFn: ({ id, ...choice }: OfOrder & ConditionalCloseInput) =>
      api.post<Order>(apiPath`/orders/${id}/conditional/close`, choice),
    ...afterwards,
  });
}

function useOrderUpdate() {
  const cache = useQueryClient();
  return {
    onSuccess: (order: Order) => applyOrderUpdate(cache, order),
    /** When the answer got lost, the server may have done what it was asked. */
    onError(error: Error, { id }: OfOrder) {
      if (!isRefusal(error)) void cache.invalidateQueries({ queryKey: orderKeys.detail(id) });
    },
  };
}
