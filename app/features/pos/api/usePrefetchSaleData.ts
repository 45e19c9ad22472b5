import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { lastBuyersQuery } from '#core/customers/useCustomerSearch.ts';
import { keepListUpToDate } from '#core/query/keepListUpToDate.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { customerKeys } from '#features/customers/api/keys.ts';
import { teamSellersQuery } from '#features/team/api/sellers.ts';
import { type OutboxStore, useOutboxStore } from '../outbox/useOutboxStore.ts';
import { posCategoriesQuery, posProductsQuery } from './catalog.ts';

/** The screen that was asked for goes first. */
const delayMs = 1_500;

/**
 * Keeps at hand what selling needs, whichever screen is open: the connection may be gone before the counter is opened.
 */
export function usePrefetchSaleData() {
  const canSell = usePermission('sales.create');
  const cache = useQueryClient();
  const [saleId, customerId] = useOutboxStore(useShallow(lastOnAccount));

  useEffect(() => {
    if (!canSell) return;
    const ends = [
      keepListUpToDate(cache, posProductsQuery),
      keepListUpToDate(cache, posCategoriesQuery),
      keepListUpToDate(cache, teamSellersQuery),
      // Without a connection nobody else can buy on credit, and last month's would be of little use.
      keepListUpToDate(cache, lastBuyersQuery),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [canSell, cache]);

  useEffect(() => {
    if (!canSell || !saleId) return;
    // What she had before she spent some of it would be of little use, too.
    const queryKey = customerKeys.detail(customerId ?? '');
    const timer = setTimeout(() => void cache.refetchQueries({ queryKey }), delayMs);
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
