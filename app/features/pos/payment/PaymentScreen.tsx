import { useQueryClient } from '@tanstack/react-query';
import { isBrought } from '@torvi/contracts';
import {
  announceToScreenReader,
  BottomSpacer,
  Button,
  Card,
  Spoken,
  toast,
  useIsDesktop,
  useScannedCode,
} from '@torvi/ui';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { Navigate, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import Warning from '~icons/ph/warning-circle-fill';
import { posProductsQuery } from '../api/catalog.ts';
import type { CartCustomer } from '../cart/sale.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import { useOpenStoreCart } from '../cart/useOpenStoreCart.ts';
import { findProductByCode } from '../catalog/search.ts';
import { CustomerPicker } from '../customerPicker/CustomerPicker.tsx';
import { UnknownCodes } from '../feedback/UnknownCodes.tsx';
import { hideStockWarning } from '../feedback/warnStockShortfall.ts';
import { CartTotalsPanel } from '../sell/cartPanel/CartTotalsPanel.tsx';
import { keepForNextSale } from '../sell/useScannedCodes.ts';
import { useNoScrollbarGutter } from '../shared/useNoScrollbarGutter.ts';
import { AddedPayments } from './AddedPayments.tsx';
import { ConditionalDueCard } from './ConditionalDueCard.tsx';
import { DepositQuestion } from './DepositQuestion.tsx';
import { MethodCard } from './MethodCard.tsx';
import { MethodTiles } from './MethodTiles.tsx';
import { PaymentBar } from './PaymentBar.tsx';
import { PaymentHeader } from './PaymentHeader.tsx';
import { PaymentSummaryCard } from './PaymentSummaryCard.tsx';
import { modeTexts, paymentModeOf } from './paymentMode.ts';
import { SaleCustomerRow } from './SaleCustomerRow.tsx';
import { SaleItemsSummary } from './SaleItemsSummary.tsx';
import { usePayment } from './usePayment.ts';
import { usePaymentKeys } from './usePaymentKeys.ts';

/** Lets the user charge the cart, save it as an order, or lend the items on trial (*condicional*). */
export function PaymentScreen() {
  return useOpenStoreCart() && <PaymentOfCart />;
}

function PaymentOfCart() {
  const [params] = useSearchParams();
  const mode = paymentModeOf(params.get('modo'));
  const payment = usePayment(mode);
  const isDesktop = useIsDesktop();
  const splitField = useRef<HTMLInputElement>(null);
  const setCustomer = useCartStore((cart) => cart.setCustomer);
  const { amounts, methods, customer } = payment;
  const isLending = mode === 'condicional';
  const openPicker = () => payment.setPickerOpen(true);
  const [chosen, setChosen] = useState<CartCustomer | null>();
  // Without the space for a scrollbar, the header spans the whole window.
  useNoScrollbarGutter();
  useEffect(hideStockWarning, []);

  const cache = useQueryClient();
  useScannedCode(
    (code, canStay) => {
      const products = cache.getQueryData(posProductsQuery.queryKey) ?? [];
      if (canStay && !findProductByCode(products, code)) return false;
      // The current sale is already being charged, so this product belongs to the next one.
      if (payment.isSubmitting) keepForNextSale(code, useCartStore.getState().id);
      const answer = payment.isSubmitting
        ? 'O produto fica para a próxima venda.'
        : 'Para incluir mais um produto, volte à venda.';
      toast(answer, { id: 'scanned-at-payment' });
      return true;
    },
    // Called before the first key of a possible barcode. If a barcode follows, the returned function undoes the choice
    // of a payment method by one of its digits.
    () => {
      const { draft } = payment;
      return () => payment.restore(draft);
    },
  );
  usePaymentKeys((position) => {
    const method = methods[position];
    if (!method || amounts.remainingCents === 0 || isLending) return false;
    flushSync(() => payment.pick(method));
    announceToScreenReader(method.label);
    // The user types an amount next. Without the focus in its field, the digits would choose other payment methods.
    (payment.receivedField.current ?? splitField.current)?.focus();
    return true;
  });

  if (payment.isOver) return <Navigate to={paths.sell} replace />;

  const customerRow = <SaleCustomerRow customer={customer} mode={mode} onChange={openPicker} />;
  const items = (
    <>
      <SaleItemsSummary defaultOpen={isDesktop} />
      <CartTotalsPanel totals={payment.totals} showTotal={false} />
    </>
  );

  return (
    <>
      <PaymentHeader mode={mode} totalCents={amounts.totalCents} />
      <main
        data-low-header=""
        className="mx-auto grid grid-cols-1 items-start lg:max-w-288 lg:grid-cols-[24rem_minmax(0,1fr)] lg:gap-5 lg:px-6 lg:pt-5"
      >
        <div className="grid grid-cols-1 lg:gap-3.5">
          <PaymentSummaryCard
            label={modeTexts[mode].totalLabel}
            total={amounts.totalCents}
            paid={amounts.paidCents}
            remaining={amounts.remainingCents}
            change={amounts.changeCents}
          />
          <div className="grid grid-cols-1 gap-3 p-3 pb-0 lg:gap-3.5 lg:p-0">
            {/* The discount may be too high now, if lines were removed after it was given. */}
            <Obstacle title="Desconto da venda" reason={payment.discountRefusal} />
            <Obstacle title="Falta estoque" reason={payment.shortfall} />
            <Obstacle
              title="Pago a mais"
              reason={
                payment.overpaid && `${payment.overpaid} Devolva a diferença e anote o valor certo.`
              }
            />
            <Obstacle title="Fiado" reason={payment.addedRefusal} />
            <UnknownCodes className="rounded-xl" />
            {isDesktop ? (
              <>
                <Card>{customerRow}</Card>
                <Card>{items}</Card>
              </>
            ) : (
              <Card className="divide-y divide-line">
                {customerRow}
                {items}
              </Card>
            )}
          </div>
        </div>
        <div className="grid grid-cols-1 gap-3 p-3 lg:gap-3.5 lg:p-0">
          {isLending ? (
            <ConditionalDueCard day={payment.dueDay} onChange={payment.setDueDay} />
          ) : (
            <>
              <AddedPayments payments={payment.draft.payments} onRemove={payment.remove} />
              <MethodTiles payment={payment} />
              {mode === 'venda' && <SaveAsOrder disabled={payment.isSubmitting} />}
              <MethodCard payment={payment} splitField={splitField} onPickCustomer={openPicker} />
            </>
          )}
        </div>
      </main>
      <BottomSpacer />
      <PaymentBar payment={payment} />
      <DepositQuestion {...payment.deposit} customerName={customer?.name} />
      <CustomerPicker
        open={payment.isPickerOpen}
        onOpenChange={payment.closePicker}
        selected={customer}
        onSelect={(picked) => {
          setCustomer(picked);
          setChosen(picked);
        }}
      />
      <Spoken>{chosen ? `Cliente: ${chosen.name}` : chosen === null && 'Sem cliente'}</Spoken>
    </>
  );
}

/**
 * Offers to save a sale with a delivery as an order. A sale counts as delivered, but an order stays listed until it is.
 */
function SaveAsOrder({ disabled }: { disabled: boolean }) {
  const deliveryType = useCartStore((cart) => cart.deliveryType);
  const [, setParams] = useSearchParams();
  if (!isBrought(deliveryType)) return null;
  return (
    <p className="flex items-center justify-between gap-2 px-1 text-label font-medium lg:px-0">
      Ainda vai sair da loja?
      <Button
        variant="link"
        disabled={disabled}
        // Changes only the query parameter, so that the chosen payment method is kept.
        onClick={() => setParams({ modo: 'pedido' }, { replace: true })}
      >
        Salvar como pedido
      </Button>
    </p>
  );
}

/**
 * Shows a problem for which the server would refuse the sale, so that the cashier can solve it before the customer
 * pays.
 */
function Obstacle({ title, reason }: { title: string; reason: string | undefined }) {
  return (
    reason && (
      <div role="alert" className="flex gap-2 rounded-xl bg-danger-soft p-3.5 text-danger">
        <Warning aria-hidden="true" className="mt-px size-5 shrink-0" />
        <div>
          <p className="font-semibold">{title}</p>
          <p>{reason}</p>
        </div>
      </div>
    )
  );
}
