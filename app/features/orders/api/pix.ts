import { useQuery } from '@tanstack/react-query';
import type { PixCode } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderKeys, pixKeys } from './keys.ts';

const staleTime = 5 * 60_000;

/** Loads a Pix code with which the customer can pay an amount of an order. */
export function useOrderPix(orderId: string | undefined, amountCents: number, enabled: boolean) {
  const { pix } = useMe().company.settings.payment;
  return useQuery({
    queryKey: orderKeys.pix(orderId ?? '', amountCents, pix),
    queryFn: ({ signal }) =>
      api.get<PixCode>(apiPath`/orders/${orderId ?? ''}/pix`, { amountCents }, { signal }),
    staleTime,
    enabled: enabled && Boolean(orderId) && amountCents > 0,
  });
}

/** Loads a Pix code for an amount that doesn't belong to an order, such as a payment of the customer's debt. */
export function usePixQr(amountCents: number, enabled: boolean) {
  const { pix } = useMe().company.settings.payment;
  return useQuery({
    queryKey: pixKeys.qr(amountCents, pix),
    queryFn: ({ signal }) => api.get<PixCode>('/pix/qr', { amountCents }, { signal }),
    staleTime,
    enabled: enabled && amountCents > 0,
  });
}
