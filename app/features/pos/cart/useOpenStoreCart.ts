import { useLayoutEffect } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { useCartStore } from './useCartStore.ts';

/**
 * Opens the cart of the current store. Returns true once the cart is ready.
 *
 * Until then, screens must not show the cart: it may belong to another store, or be an already sold cart that was
 * restored after a power cut.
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
    // The restored cart may hold items that were removed before the sale, so all lines are cleared, not only the sold
    // ones.
    if (isSold) useCartStore.getState().clear();
  }, [isSold]);
  useLayoutEffect(() => {
    if (!isOpen || !isFollowing) useCartStore.getState().bindCompany(id, defaultPosView);
  }, [isOpen, isFollowing, id, defaultPosView]);

  return isOpen && !isSold;
}
