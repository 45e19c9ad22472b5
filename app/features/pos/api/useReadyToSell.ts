import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { lastBuyersQuery } from '#core/customers/useCustomerSearch.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { teamSellersQuery } from '#features/team/api/sellers.ts';
import { posCategoriesQuery, posProductsQuery } from './catalog.ts';

const delayMs = 1_500;

/**
 * Fetches once what selling needs, whichever screen is open: the connection may be gone before the
 * counter is opened for the first time.
 */
export function useReadyToSell() {
  const canSell = usePermission('sales.create');
  const cache = useQueryClient();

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
    }, delayMs);
    return () => clearTimeout(timer);
  }, [canSell, cache]);
}
