import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { isRefusal, takeErrorMessage } from '#core/api/errors.ts';
import { addNavigationBlocker } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { pageOwnerKey } from '#core/platform/pageOwner.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderKeys } from '#features/orders/api/keys.ts';
import { posProductsQuery } from '../api/catalog.ts';
import type { PaymentEntry } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SaleHandover } from '../done/completedSale.ts';
import { runWithChargeLock } from '../outbox/chargingSales.ts';
import type { SubmitOptions } from './buildOrderRequest.ts';
import { recordSale } from './recordSale.ts';

/** Mutation key that allows only one checkout at a time, even if the payment screen is closed and opened again. */
const checkout = { mutationKey: ['checkout'] };

const failureToast = 'checkout';

/** Returns `submit`, which records the sale, opens the confirmation page and empties the cart. */
export function useCheckout() {
  const { company, user } = useMe();
  const cache = useQueryClient();
  const navigate = useNavigate();
  const submitting = useIsMutating(checkout) > 0;

  // Blocks the way back to the selling screen during the request: the cart there would look as if nothing were sold
  // yet. Doesn't use `submitting`, which is still false if the user presses the back button before the next render.
  useEffect(() => {
    const release = addNavigationBlocker(({ pathname }) => {
      const isBack = pathname === paths.sell || pathname === paths.cart;
      return isBack && cache.isMutating(checkout) > 0 ? Promise.resolve(false) : undefined;
    });
    return () => void release();
  }, [cache]);

  async function charge(payments: readonly PaymentEntry[], options: SubmitOptions) {
    const cart = useCartStore.getState();
    const counter = { companyId: company.id, userId: user.id };
    await runWithChargeLock(cart.id, async () => {
      const { sale, order } = await recordSale(cart, payments, options, counter);
      // Leaves the payment screen before the cart is emptied, so that it never shows an empty cart.
      const state: SaleHandover = { owner: pageOwnerKey(), receipt: sale, order };
      await navigate(paths.saleDone(order?.id ?? 'offline'), { replace: true, state });
      useCartStore.getState().finishSale(sale);
      // The server has just returned this order, so it needs no refetch.
      if (order) refreshAfterWrite(cache, changedBy.sale, { isFresh: orderKeys.sold(order.id) });
    });
  }

  const { mutate } = useMutation({
    ...checkout,
    mutationFn: (sale: Parameters<typeof charge>) => charge(...sale),
    onError(error) {
      toast.error(takeErrorMessage(error), { id: failureToast });
      if (!isRefusal(error)) return;
      // The sale may have been refused because prices, variants, the surcharge, the coupon or the customer's balance
      // have changed, so all of them are read again.
      useCartStore.setState({ couponJudgedFor: null });
      refreshAfterWrite(cache, ['products', 'me', 'customers']);
      void cache.prefetchQuery(posProductsQuery);
    },
  });

  function submit(...sale: Parameters<typeof charge>) {
    const isRunning = cache.isMutating(checkout) > 0;
    if (isRunning || useCartStore.getState().lines.length === 0) return;
    toast.dismiss(failureToast);
    mutate(sale);
  }

  return { submit, submitting };
}
