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
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';

const gatewaysKey = ['payments', 'gateways'] as const;

const gatewaysQuery = queryOptions({
  queryKey: gatewaysKey,
  queryFn: ({ signal }) => api.get<PaymentGatewayList>('/payments/gateways', {}, { signal }),
  staleTime: 30_000,
});

/** Loads the store's accounts at payment providers. */
export const useGateways = (enabled = true) => useQuery({ ...gatewaysQuery, enabled });

const changeKey = (id: string) => [...gatewaysKey, id] as const;

/** Tells whether a change or test of this account is in progress. Buttons are disabled meanwhile. */
export const useIsGatewayBusy = (id: string) => useIsMutating({ mutationKey: changeKey(id) }) > 0;

/**
 * Returns a function that puts a changed account into the cached list. A list request in progress is cancelled, since
 * its response may be older.
 */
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
 * Connects an account. The credentials are read from the form only when the request is sent: as variables of the
 * mutation, they would stay in React Query's cache.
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

/**
 * Changes an account's credentials. As in `useConnectGateway`, they are read from the form only when the request is
 * sent.
 */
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

/** Settings of an account that can be changed without its credentials. */
export type GatewayTerms = Partial<
  Pick<PaymentGateway, 'methods' | 'pixExpirationMinutes' | 'maxInstallments' | 'isActive'>
>;

export function useChangeGateway(account: Pick<PaymentGateway, 'id' | 'methods'>) {
  const { id } = account;
  const show = useShowGateway();
  return useExclusiveMutation({
    mutationKey: changeKey(id),
    mutationFn(changes: GatewayTerms) {
      const path = apiPath`/payments/gateways/${id}`;
      const { methods } = changes;
      if (!methods) return api.patch<PaymentGateway>(path, changes);
      // The methods are sent as a whole list, so it must include what a colleague has changed in it.
      return saveMerged('/payments/gateways', ({ gateways }: PaymentGatewayList, seen) => {
        const stored = gateways.find((gateway) => gateway.id === id) ?? account;
        const merged = mergeThreeWay<Pick<PaymentGateway, 'methods'>>({ methods }, account, stored);
        return api.patch<PaymentGateway>(path, { methods: merged.methods }, { seen });
      });
    },
    onSuccess: show,
    meta,
  });
}

/** Tests whether the provider still accepts the account's credentials. */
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
