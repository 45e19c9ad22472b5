import { useIsMutating, useMutation, useQueryClient } from '@tanstack/react-query';
import { toast } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { isRefusal, shown } from '#core/api/errors.ts';
import { paths } from '#core/navigation/paths.ts';
import { changedBy, refreshAfterWrite } from '#core/query/changedBy.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { posProductsQuery } from '../api/catalog.ts';
import { newSaleId, type PaymentEntry, type Sale, saleIdOf } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { effectOfSame, isNeeded } from '../followUp/followUp.ts';
import { keepFollowUp } from '../followUp/useFollowUpStore.ts';
import type { SubmitOptions } from './buildOrderRequest.ts';
import { type ChangedSale, recordSale } from './recordSale.ts';

/** One sale at a time in the whole app, also when the payment screen was left and opened again. */
const checkout = { mutationKey: ['checkout'] };

const failureToast = 'checkout';

/** Ends the sale in the cart: recorded or kept on the device, then confirmed. */
export function useCheckout() {
  const { company, user } = useMe();
  const cache = useQueryClient();
  const navigate = useNavigate();
  const submitting = useIsMutating(checkout) > 0;
  const [changed, setChanged] = useState<ChangedSale & { saleId: string }>();
  const cart = useCartStore();

  /** Leaves first: a payment screen whose cart is empty must not be seen. */
  async function confirm(path: string, state: object, sale: Sale) {
    await navigate(paths.saleDone(path), { replace: true, state });
    // Whoever emptied the cart meanwhile is serving the next customer.
    const { id, finishSale } = useCartStore.getState();
    if (id === sale.id) finishSale(sale.lines);
  }

  const { mutate, variables } = useMutation({
    ...checkout,
    async mutationFn([payments, options, isSame]: Parameters<typeof submit>) {
      const cart = useCartStore.getState();
      const sale = { ...cart, id: saleIdOf(cart) };
      // A cart that is older than these ids has none yet, and a page that is closed now must not sell it twice.
      useCartStore.setState({ id: sale.id });
      const counter = { companyId: company.id, userId: user.id };
      const recorded = await recordSale(sale, payments, options, counter, isSame);
      if ('changed' in recorded) return setChanged({ ...recorded.changed, saleId: sale.id });
      if ('order' in recorded) {
        const { order, followUp, ways } = recorded;
        // The confirmation shows it in place of its own heading.
        if (isNeeded(followUp)) keepFollowUp(followUp);
        await confirm(order.id, { order }, sale);
        if (!isNeeded(followUp) && (order.wasBooked || ways)) tellBookedBefore(ways);
        refreshAfterWrite(cache, changedBy.sale);
        return;
      }
      await confirm('offline', { receipt: recorded.receipt }, sale);
      if (recorded.before) tellBookedBefore(recorded.before.ways);
    },
    onError(error) {
      toast.error(shown(error), { id: failureToast });
      if (!isRefusal(error)) return;
      // A price, a size, the extra charge or what the customer owes may have changed: who goes back to the counter finds it as it is.
      refreshAfterWrite(cache, ['products', 'me', 'customers']);
      void cache.prefetchQuery(posProductsQuery);
    },
  });

  /** The same as what waits on the device, it takes the place of that. */
  function submit(payments: readonly PaymentEntry[], options: SubmitOptions, isSame = false) {
    const isRunning = cache.isMutating(checkout) > 0;
    if (isRunning || useCartStore.getState().lines.length === 0) return;
    toast.dismiss(failureToast);
    mutate([payments, options, isSame]);
  }

  function answerChanged(isOther: boolean) {
    setChanged(undefined);
    if (!changed || !variables) return;
    const [payments, options] = variables;
    if (isOther) {
      const hadPayments = useCartStore.getState().payments.length > 0;
      useCartStore.setState({ id: newSaleId(), payments: [] });
      if (!hadPayments) return submit(payments, options);
      // They may be those of the sale that was booked.
      return toast.warning('Anote de novo o que foi pago nesta venda.');
    }
    const { compare, saleId } = changed;
    if (!compare) return submit(payments, options, true);
    const now = useCartStore.getState();
    // Another tab has answered before, or serves the next customer.
    if (now.id !== saleId) return;
    const { followUp, rest } = compare(now);
    useCartStore.setState({ ...rest, endedId: saleId });
    if (isNeeded(followUp)) keepFollowUp(followUp);
    // What is left was told with the question, and stands on the screen.
    else if (rest.lines.length === 0) toast('A venda já estava registrada.');
  }

  return {
    submit,
    submitting,
    /** What the question about a sale that was changed since it was booked needs. */
    changedSale: {
      open: changed !== undefined,
      onOpenChange: () => setChanged(undefined),
      title: changed?.question,
      description: changed && effectOfSame(changed.compare?.(cart)),
      onAnswer: answerChanged,
    },
  };
}

/** The cart may have been that of a sale before a power cut, and the customer another one. */
function tellBookedBefore(ways: string | undefined) {
  const title = `A venda já estava registrada${ways ? ` em ${ways}` : ''}.`;
  const description = ways
    ? 'Se ela foi paga de outro jeito, cancele nos detalhes e registre de novo.'
    : 'Se esta é outra venda, registre de novo.';
  toast.warning(title, { description, duration: 10_000 });
}
