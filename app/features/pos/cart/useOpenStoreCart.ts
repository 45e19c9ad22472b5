import { useLayoutEffect } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { useCartStore } from './useCartStore.ts';

/**
 * Opens the cart for the store that is open, and tells when it is. Until then it may hold what another store was
 * selling, or what a power cut brought back after it was sold: a screen shows nothing of it, which is over before it
 * is painted.
 */
export function useOpenStoreCart(): boolean {
  const { company } = useMe();
  const { id } = company;
  const { defaultPosView } = company.settings.sales;
  const isOpen = useCartStore((cart) => cart.companyId === id);
  const isFollowing = useCartStore((cart) => cart.storeView === defaultPosView);
  const cartId = useCartStore((cart) => cart.id);
  const isSold = useOutboxStore(({ items }) =>
    items.some(({ clientRequestId, state }) => clientRequestId === cartId && state !== 'charging'),
  );

  useLayoutEffect(() => {
    // It may have had more in it at the time: none of that is left to be sold.
    if (isSold) useCartStore.getState().clear();
  }, [isSold]);
  useLayoutEffect(() => {
    if (!isOpen || !isFollowing) useCartStore.getState().bindCompany(id, defaultPosView);
  }, [isOpen, isFollowing, id, defaultPosView]);

  return isOpen && !isSold;
}
