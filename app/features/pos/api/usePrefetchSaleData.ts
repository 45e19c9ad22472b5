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

/** Delay in milliseconds before the refetch, so that the screen the user is opening loads first. */
const delayMs = 1_500;

/**
 * Keeps the data needed for selling up to date while any screen is open, so that the user can still sell if the
 * connection fails before the selling screen is opened.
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
      // Customers who bought recently. Offline, only these customers can be chosen, for example for a sale on credit.
      keepListUpToDate(cache, lastBuyersQuery),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [canSell, cache]);

  useEffect(() => {
    if (!canSell || !saleId) return;
    // The sale has changed the customer's balance, so the cached balance is outdated.
    const queryKey = customerKeys.detail(customerId ?? '');
    const timer = setTimeout(() => void cache.refetchQueries({ queryKey }), delayMs);
    return () => clearTimeout(timer);
  }, [canSell, cache, saleId, customerId]);
}

/** Returns the id of the last sent sale that was charged to a customer account, and the id of its customer. */
function lastOnAccount({ items }: OutboxStore) {
  const sale = items.findLast(
    ({ state, payments }) =>
      state === 'sent' && payments.some(({ method }) => method === 'store_credit'),
  );
  return [sale?.clientRequestId, sale?.input.customerId];
}
