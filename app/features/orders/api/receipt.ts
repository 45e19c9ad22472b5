import { useQuery } from '@tanstack/react-query';
import type { ReceiptData } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { orderKeys } from './keys.ts';

/** Loads the data for a receipt. Without an id, no request is sent. */
export function useReceipt(id: string | undefined) {
  return useQuery({
    queryKey: orderKeys.receipt(id ?? ''),
    queryFn: ({ signal }) =>
      api.get<ReceiptData>(apiPath`/orders/${id ?? ''}/receipt`, {}, { signal }),
    enabled: Boolean(id),
    // Not cached after the page is closed, so that an outdated receipt is never printed.
    gcTime: 0,
  });
}
