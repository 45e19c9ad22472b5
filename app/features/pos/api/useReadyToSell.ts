import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { lastBuyersQuery } from '#core/customers/useCustomerSearch.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { customerKeys } from '#features/customers/api/keys.ts';
import { teamSellersQuery } from '#features/team/api/sellers.ts';
import { type OutboxStore, useOutboxStore } from '../outbox/useOutboxStore.ts';
import { posCategoriesQuery, posProductsQuery } from './catalog.ts';

const delayMs = 1_500;

/**
 * Fetches once what selling needs, whichever screen is open: the connection may be gone before the
 * counter is opened for the first time.
 */
export function useReadyToSell() {
  const canSell = usePermission('sales.create');
  const cache = useQueryClient();
  const [saleId, customerId] = useOutboxStore(useShallow(lastOnAccount));

  useEffect(() => {
    if (!canSell) return;
    // The screen that was asked for goes first.
    const timer = setTimeout(() => {
      const ifMissing = { staleTime: 'static' } as const;
      void cache.prefetchQuery({ ...posProductsQuery, ...ifMissing });
      void cache.prefetchQuery({ ...posCategoriesQuery, ...ifMissing });
      void cache.prefetchQuery({ ...teamSellersQuery, ...ifMissing });
      // Without a connection nobody else can buy on credit, and last month's would be of little use.
      void cache.prefetchQuery(lastBuyersQuery);
      // Nor would what she had before she spent some of it.
      if (saleId) void cache.refetchQueries({ queryKey: customerKeys.detail(customerId ?? '') });
    }, delayMs);
    return () => clearTimeout(timer);
  }, [canSell, cache, saleId, customerId]);
}

/** The last sale that the server has entered on a customer's account: its id and hers. */
function lastOnAccount({ items }: OutboxStore) {
  const sale = items.findLast(
    ({ state, payments }) =>
      state === 'sent' && payments.some(({ method }) => method === 'store_credit'),
  );
  return [sale?.clientRequestId, sale?.input.customerId];
}
