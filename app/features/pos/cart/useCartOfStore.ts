import { useLayoutEffect } from 'react';
import { deviceStorage } from '#core/platform/deviceStorage.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { cartKey, useCartStore } from './useCartStore.ts';

/**
 * Opens the cart for the store that is open, and tells when it is. Until then it may hold what another
 * store was selling: a screen shows nothing of it, which is over before it is painted.
 */
export function useCartOfStore(): boolean {
  const { company } = useMe();
  const { id } = company;
  const { defaultPosView } = company.settings.sales;
  const isOpen = useCartStore((cart) => cart.companyId === id);

  useLayoutEffect(() => {
    if (isOpen) return;
    // On a device without a cart the store says how products are laid out; from then on the cashier does.
    const isFirstUse = deviceStorage.get(cartKey) === null;
    const { bindCompany, setView } = useCartStore.getState();
    bindCompany(id);
    if (isFirstUse) setView(defaultPosView);
  }, [isOpen, id, defaultPosView]);

  return isOpen;
}
