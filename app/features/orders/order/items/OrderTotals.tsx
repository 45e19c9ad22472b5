import { countLabel, type Order, paymentsInForce, sumOf } from '@torvi/contracts';
import { Button, cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Money } from '#core/money/Money.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { freightActionLabel, freightRows } from './freightRows.ts';

/** Reason that is stored with the discount for paying online by Pix. */
const pixDiscountReason = 'Desconto no Pix';

export interface OrderTotalsProps {
  order: Order;
  due: number;
  /** Undefined: the delivery fee can't be changed, or the user has no permission to change it. */
  onAgreeFreight: (() => void) | undefined;
}

/** Shows how the total of an order is calculated, and what has been paid, refunded or is still due. */
export function OrderTotals({ order, due, onAgreeFreight }: OrderTotalsProps) {
  const { surchargeLabel } = useMe().company.settings.sales;
  const { discountCents, couponDiscountCents, surchargeCents, paidCents, changeCents } = order;
  const onFiado = paymentsInForce(order).filter(
    ({ method, isByCredit }) => method === 'store_credit' && !isByCredit,
  );
  const fiadoCents = sumOf(onFiado, ({ amountCents }) => amountCents);
  const owedCents = order.owedOnAccountCents ?? fiadoCents;
  const { refundedCents = 0, refundedCashCents = 0 } = order;
  const refunds = [
    { label: 'Dinheiro devolvido', cents: refundedCashCents },
    {
      label: fiadoCents > 0 ? 'Devolvido' : 'Devolvido como crédito',
      cents: refundedCents - refundedCashCents,
    },
  ];
  return (
    <dl className="ml-auto grid max-w-90 grid-cols-1 gap-2 pt-3.5">
      <TotalsRow label={`Subtotal (${countLabel(order.items.length, 'item', 'itens')})`}>
        <Money cents={order.subtotalCents} />
      </TotalsRow>
      {discountCents > 0 && <Discount order={order} />}
      {couponDiscountCents > 0 && (
        <TotalsRow tone="discount" label={`Cupom ${order.couponCode ?? ''}`.trim()}>
          <MinusMoney cents={couponDiscountCents} />
        </TotalsRow>
      )}
      {surchargeCents > 0 && (
        <TotalsRow label={surchargeLabel || 'Taxa de serviço'}>
          <Money cents={surchargeCents} />
        </TotalsRow>
      )}
      {freightRows(order).map(({ label, hint, value, kind }, index, { length }) => (
        <TotalsRow
          key={label}
          label={label}
          hint={
            onAgreeFreight && index === length - 1 ? (
              <Button variant="link" className="text-label" onClick={onAgreeFreight}>
                {freightActionLabel(order)}
              </Button>
            ) : (
              hint
            )
          }
          tone={kind === 'minus' ? 'discount' : kind === 'quiet' ? 'muted' : undefined}
        >
          {typeof value === 'string' ? (
            value
          ) : kind === 'minus' ? (
            <MinusMoney cents={value} />
          ) : (
            <Money cents={value} />
          )}
        </TotalsRow>
      ))}
      <TotalsRow strong label="Total">
        <Money cents={order.totalCents} size="lg" />
      </TotalsRow>
      {paidCents > fiadoCents && (
        <TotalsRow tone="success" label="Pago">
          <Money cents={paidCents - fiadoCents} />
        </TotalsRow>
      )}
      {fiadoCents > 0 && (
        <TotalsRow label="Fiado">
          <Money cents={fiadoCents} />
        </TotalsRow>
      )}
      {refunds.map(
        ({ label, cents }) =>
          cents > 0 && (
            <TotalsRow key={label} label={label}>
              <MinusMoney cents={cents} />
            </TotalsRow>
          ),
      )}
      {fiadoCents > 0 && owedCents !== fiadoCents && (
        <TotalsRow label="Ainda no fiado">
          <Money cents={owedCents} />
        </TotalsRow>
      )}
      {due > 0 && (
        <TotalsRow
          tone="warning"
          label="Falta pagar"
          hint={due < order.totalCents - paidCents && 'Devoluções já descontadas'}
        >
          <Money cents={due} />
        </TotalsRow>
      )}
      {changeCents > 0 && (
        <TotalsRow label="Troco">
          <Money cents={changeCents} />
        </TotalsRow>
      )}
    </dl>
  );
}

function Discount({ order: { discountCents, discountReason } }: { order: Order }) {
  const isForPix = discountReason === pixDiscountReason;
  const reason = discountReason && !isForPix ? ` (${discountReason})` : '';
  return (
    <TotalsRow
      tone="discount"
      label={isForPix ? pixDiscountReason : `Desconto${reason}`}
      hint={isForPix && 'Pagamento pelo site, sobre os produtos'}
    >
      <MinusMoney cents={discountCents} />
    </TotalsRow>
  );
}

const toneClasses = {
  discount: 'text-danger',
  warning: 'font-semibold text-warning',
  success: 'text-success',
  muted: 'text-ink-3',
};

interface TotalsRowProps {
  label: string;
  hint?: ReactNode;
  /** True: highlights the row as the total of the rows above. */
  strong?: boolean | undefined;
  tone?: keyof typeof toneClasses | undefined;
  children: ReactNode;
}

function TotalsRow({ label, hint, strong, tone, children }: TotalsRowProps) {
  return (
    <div
      className={cx(
        'flex items-baseline justify-between gap-4',
        strong ? 'border-t border-line pt-2.5 text-title font-semibold' : 'text-label',
        tone ? toneClasses[tone] : !strong && 'text-ink-2',
      )}
    >
      <dt className="min-w-0 wrap-anywhere">
        {label}
        {hint && <span className="block text-caption font-normal text-ink-3">{hint}</span>}
      </dt>
      <dd className={cx('shrink-0', !strong && !tone && 'text-ink')}>{children}</dd>
    </div>
  );
}

function MinusMoney({ cents }: { cents: number }) {
  return (
    <>
      <span className="sr-only">menos </span>
      <span aria-hidden="true">−</span>
      <Money cents={cents} />
    </>
  );
}
