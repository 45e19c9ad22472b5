import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  GatewayChangeRequest,
  GatewayConnectResult,
  GatewayCreateRequest,
  GatewayTestResult,
  PaymentGateway,
  PaymentGatewayList,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { chargeKeys } from '#features/orders/api/keys.ts';

const gatewaysQuery = queryOptions({
  queryKey: chargeKeys.gateways,
  queryFn: ({ signal }) => api.get<PaymentGatewayList>('/payments/gateways', {}, { signal }),
  staleTime: 30_000,
});

/** The store's accounts at payment providers. */
export const useGateways = (enabled = true) => useQuery({ ...gatewaysQuery, enabled });

type Confirmed = <Result>(action: () => Promise<Result>) => Promise<Result>;

/** Shows an account as the server has answered it, which a slower list must not undo. */
function useShowGateway() {
  const client = useQueryClient();
  return async function show(gateway: PaymentGateway) {
    await client.cancelQueries({ queryKey: chargeKeys.gateways });
    client.setQueryData(
      gatewaysQuery.queryKey,
      (list) =>
        list && {
          ...list,
          gateways: list.gateways.map((each) => (each.id === gateway.id ? gateway : each)),
        },
    );
  };
}

/**
 * Connects an account. `run` is that of the page's `useReauth`. The form tells its failure. What it sent is
 * forgotten at once, since it holds the credential.
 */
export function useConnectGateway(run: Confirmed) {
  return useMutation({
    mutationFn: (account: GatewayCreateRequest) =>
      run(() => api.post<GatewayConnectResult>('/payments/gateways', account)),
    gcTime: 0,
    meta: { silent: true, changes: changedBy.gateways },
  });
}

/** Changes an account. The password is only asked for where the server wants it. */
export function useChangeGateway(run: Confirmed, { silent = false } = {}) {
  const show = useShowGateway();
  return useMutation({
    mutationFn: ({ id, ...changes }: GatewayChangeRequest & { id: string }) =>
      run(() => api.patch<PaymentGateway>(apiPath`/payments/gateways/${id}`, changes)),
    onSuccess: show,
    gcTime: 0,
    meta: { silent },
  });
}

/** Asks the provider whether it still knows the credential. */
export function useTestGateway() {
  const show = useShowGateway();
  return useMutation({
    mutationFn: (id: string) => api.post<GatewayTestResult>(apiPath`/payments/gateways/${id}/test`),
    onSuccess: ({ gateway }) => show(gateway),
  });
}

export function useDisconnectGateway(run: Confirmed) {
  return useMutation({
    mutationFn: (id: string) =>
      run(() => api.del<{ canceledCharges: number }>(apiPath`/payments/gateways/${id}`)),
    meta: { changes: changedBy.gateways },
  });
}
