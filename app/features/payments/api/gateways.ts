import { queryOptions, useIsMutating, useQuery, useQueryClient } from '@tanstack/react-query';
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
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';

const gatewaysKey = ['payments', 'gateways'] as const;

const gatewaysQuery = queryOptions({
  queryKey: gatewaysKey,
  queryFn: ({ signal }) => api.get<PaymentGatewayList>('/payments/gateways', {}, { signal }),
  staleTime: 30_000,
});

/** The store's accounts at payment providers. */
export const useGateways = (enabled = true) => useQuery({ ...gatewaysQuery, enabled });

const changeKey = (id: string) => [...gatewaysKey, id] as const;

/** Whether something is being done with an account: one thing at a time. */
export const useIsGatewayBusy = (id: string) => useIsMutating({ mutationKey: changeKey(id) }) > 0;

/** Shows an account as the server has answered it, which a slower list must not undo. */
function useShowGateway() {
  const client = useQueryClient();
  const { queryKey } = gatewaysQuery;
  return async function show(gateway: PaymentGateway) {
    await client.cancelQueries({ queryKey });
    client.setQueryData(
      queryKey,
      (list) =>
        list && {
          ...list,
          gateways: list.gateways.map((each) => (each.id === gateway.id ? gateway : each)),
        },
    );
  };
}

const meta = { changes: changedBy.gateways, alsoWhenRefused: true } as const;

/**
 * Connects an account. Nothing may keep the credential in it for longer than the form does: what a mutation is given
 * stays in its cache for a while, so it asks for the account only as it sends it.
 */
export function useConnectGateway(
  run: Confirmed,
  accountFor: (way: 'provider' | 'simulator') => GatewayCreateRequest,
) {
  return useExclusiveMutation({
    mutationFn: (way: 'provider' | 'simulator') =>
      run(() => api.post<GatewayConnectResult>('/payments/gateways', accountFor(way))),
    meta,
  });
}

type Credentials = Pick<GatewayChangeRequest, 'credentials' | 'publicKey' | 'webhookSecret'>;

/** Changes what an account proves itself with. Asks for it as `useConnectGateway` does. */
export function useChangeCredentials(id: string, { run, credentials }: CredentialChange) {
  const show = useShowGateway();
  return useExclusiveMutation({
    mutationKey: changeKey(id),
    mutationFn: () =>
      run(() => api.patch<PaymentGateway>(apiPath`/payments/gateways/${id}`, credentials())),
    onSuccess: show,
    meta,
  });
}

interface CredentialChange {
  run: Confirmed;
  credentials: () => Credentials;
}

/** What an account receives, and whether it does. */
export type GatewayTerms = Partial<
  Pick<PaymentGateway, 'methods' | 'pixExpirationMinutes' | 'maxInstallments' | 'isActive'>
>;

export function useChangeGateway(id: string) {
  const show = useShowGateway();
  return useExclusiveMutation({
    mutationKey: changeKey(id),
    mutationFn: (changes: GatewayTerms) =>
      api.patch<PaymentGateway>(apiPath`/payments/gateways/${id}`, changes),
    onSuccess: show,
    meta,
  });
}

/** Asks the provider whether it still knows the credential. */
export function useTestGateway(id: string) {
  const show = useShowGateway();
  return useExclusiveMutation({
    mutationKey: changeKey(id),
    mutationFn: () => api.post<GatewayTestResult>(apiPath`/payments/gateways/${id}/test`),
    onSuccess: ({ gateway }) => show(gateway),
    meta,
  });
}

export function useDisconnectGateway(id: string, run: Confirmed) {
  return useExclusiveMutation({
    mutationKey: changeKey(id),
    mutationFn: () =>
      run(() => api.del<{ canceledCharges: number }>(apiPath`/payments/gateways/${id}`)),
    meta,
  });
}
