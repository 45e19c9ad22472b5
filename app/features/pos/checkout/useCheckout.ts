import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { isRefusal, takeErrorMessage } from '#core/api/errors.ts';
import { addNavigationBlocker } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderKeys } from '#features/orders/api/keys.ts';
import { posProductsQuery } from '../api/catalog.ts';
import type { PaymentEntry } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { runWithChargeLock } from '../outbox/chargingSales.ts';
import type { SubmitOptions } from './buildOrderRequest.ts';
import { recordSale } from './recordSale.ts';

/** One sale at a time in the whole app, also when the payment screen was left and opened again. */
const checkout = { mutationKey: ['checkout'] };

const failureToast = 'checkout';

/** Ends the sale in the cart: recorded or kept on the device, then confirmed. */
export function useCheckout() {
  const { company, user } = useMe();
  const cache = useQueryClient();
  const navigate = useNavigate();
  const submitting = useIsMutating(checkout) > 0;

  // At the counter these goods would look as if they were still to be sold.
  useEffect(() => {
    if (!submitting) return;
    const release = addNavigationBlocker(({ pathname }) =>
      pathname === paths.sell || pathname === paths.cart ? Promise.resolve(false) : undefined,
    );
    return () => void release();
  }, [submitting]);

  async function charge(payments: readonly PaymentEntry[], options: SubmitOptions) {
    const cart = useCartStore.getState();
    const counter = { companyId: company.id, userId: user.id };
    await runWithChargeLock(cart.id, async () => {
      const { sale, order } = await recordSale(cart, payments, options, counter);
      // Leaves first: a payment screen whose cart is empty must not be seen.
      const state = { receipt: sale, order };
      await navigate(paths.saleDone(order?.id ?? 'offline'), { replace: true, state });
      useCartStore.getState().finishSale(sale);
      // The confirmation has it already.
      if (order) refreshAfterWrite(cache, changedBy.sale, { isFresh: orderKeys.sold(order.id) });
    });
  }

  const { mutate } = useMutation({
    ...checkout,
    mutationFn: (sale: Parameters<typeof charge>) => charge(...sale),
    onError(error) {
      toast.error(takeErrorMessage(error), { id: failureToast });
      if (!isRefusal(error)) return;
      // A price, a size, the extra charge, a coupon or what the customer owes may have changed: who goes back to the counter finds it as it is.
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
