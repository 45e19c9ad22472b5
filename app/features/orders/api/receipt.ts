import { useQuery } from '@tanstack/react-query';
import type { ReceiptData } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { orderKeys } from './keys.ts';

/** Without an id nothing is asked. */
export function useReceipt(id: string | undefined) {
  return useQuery({
    queryKey: orderKeys.receipt(id ?? ''),
    queryFn: ({ signal }) =>
      api.get<ReceiptData>(apiPath`/orders/${id ?? ''}/receipt`, {}, { signal }),
    enabled: Boolean(id),
    // What goes on paper is never an earlier state of the sale.
    gcTime: 0,
  });
}
