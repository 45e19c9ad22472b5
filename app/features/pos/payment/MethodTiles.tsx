import { moveWithArrows, tabStop, useIsDesktop } from '@torvi/ui';
import CheckCircle from '~icons/ph/check-circle-fill';
import { PaymentMethodTile } from './PaymentMethodTile.tsx';
import type { Payment } from './usePayment.ts';

export function MethodTiles({ payment }: { payment: Payment }) {
  const { mode, methods, method, draft, amounts, customer, pick } = payment;
  const isDesktop = useIsDesktop();
  const hasPayments = draft.payments.length > 0;

  if (payment.overpaid) return null;
  if (amounts.remainingCents === 0) {
    return (
      <p className="flex items-center gap-2 px-1 font-medium text-success">
        <CheckCircle aria-hidden="true" className="size-5 shrink-0" />
        Pagamento completo. É só concluir.
      </p>
    );
  }

  const reachable = tabStop(
    methods.map(({ id }) => ({ value: id })),
    method?.id,
  );
  return (
    <section className="grid grid-cols-1 gap-3">
      <h2 className="px-1 text-title font-semibold lg:px-0">
        {titleOf(mode === 'pedido', hasPayments)}
      </h2>
      <div
        role="radiogroup"
        aria-label="Forma de pagamento"
        // Arrow keys only move the focus. If they also chose the method, choosing cash would move the focus to its
        // amount field.
        onKeyDown={moveWithArrows}
        className="grid grid-cols-2 gap-1.5 lg:grid-cols-3 lg:gap-2"
      >
        {methods.map((each, position) => (
          <PaymentMethodTile
            key={each.id}
            method={each}
            creditCents={customer?.balanceCents}
            position={position}
            selected={each.id === method?.id}
            showShortcut={isDesktop}
            tabStop={each.id === reachable}
            onPick={() => {
              pick(each);
              // The cash field gets the focus when it first appears. If cash is clicked again, the field needs the
              // focus back.
              if (isDesktop && each === method) payment.receivedField.current?.focus();
            }}
          />
        ))}
      </div>
    </section>
  );
}

function titleOf(isOrder: boolean, hasPayments: boolean): string {
  if (isOrder) return 'Pagamento antecipado (opcional)';
  return hasPayments ? 'Forma para o restante' : 'Forma de pagamento';
}
