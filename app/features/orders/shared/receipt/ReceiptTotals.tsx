/*
 * Prints the sums of an order, then its payments, and last what was refunded, given as change or
 * is still due. The sums come from `keptSums` and the due amount from `requestedCents`; nothing is
 * added up here. Subtotal and total are always shown, while other amounts get a row only if they
 * are above zero. Nearly all rows go through `Row`, which puts the label and the formatted amount
 * side by side.
 */
import {
  awaitsFreight,
  formatMoney,
  type Order,
  type OrderPayment,
  paymentName,
  paymentsInForce,
} from '@torvi/contracts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { keptSums } from '../keptSums.ts';
import { requestedCents } from '../orderFacts.ts';

export function ReceiptTotals({ order }: { order: Order }) {
  const { surchargeLabel } = useMe().company.settings.sales;
  // The discounts on items are only information: as their label says, they are already applied, so
  // they mustn't be subtracted from the subtotal again.
  const { subtotalCents, itemsDiscountCents, byDiscountCents, byCouponCents, totalCents } =
    keptSums(order);
  const { refundedCents = 0 } = order;
  // Also decides whether the last row appears. While the freight is still to be agreed, "A
  // combinar" stands in place of a delivery fee.
  const due = requestedCents(order);
  return (
    <div className="totals">
      <Row label="Subtotal" cents={subtotalCents} />
      {itemsDiscountCents > 0 && (
        <Row
          label="Descontos nos itens (já aplicados)"
          cents={itemsDiscountCents}
          isDeducted
          className="small"
        />
      )}
      {byDiscountCents > 0 && (
        <Row
          label={order.discountReason ? `Desconto (${order.discountReason})` : 'Desconto'}
          cents={byDiscountCents}
          isDeducted
        />
      )}
      {byCouponCents > 0 && (
        <Row label={`Cupom ${order.couponCode ?? ''}`} cents={byCouponCents} isDeducted />
      )}
      {order.surchargeCents > 0 && (
        <Row label={surchargeLabel || 'Taxa de serviço'} cents={order.surchargeCents} />
      )}
      {awaitsFreight(order) ? (
        <p className="row">
          <span>Entrega</span>
          <span>A combinar</span>
        </p>
      ) : (
        order.deliveryFeeCents > 0 && <Row label="Entrega" cents={order.deliveryFeeCents} />
      )}
      <Row label="TOTAL" cents={totalCents} className="total" />
      {paymentsInForce(order).map((payment) => (
        <PaymentRows key={payment.id} payment={payment} />
      ))}
      {refundedCents > 0 && <Row label="Devolvido" cents={refundedCents} />}
      {order.changeCents > 0 && <Row label="Troco" cents={order.changeCents} className="strong" />}
      {due > 0 && <Row label="Falta pagar" cents={due} className="strong" />}
    </div>
  );
}

/**
 * A payment takes one or two rows. Cash of 100_00 received for 80_00 adds a "Recebido" row; an
 * exact or unrecorded amount doesn't. The change isn't shown here but once for the whole order.
 */
function PaymentRows({ payment }: { payment: OrderPayment }) {
  const { method, installments, amountCents, receivedCents } = payment;
  // Three instalments add " (3x)" to the name, a single one adds nothing.
  const times = installments > 1 ? ` (${installments}x)` : '';
  return (
    <>
      <Row label={paymentName(payment) + times} cents={amountCents} />
      {method === 'cash' && receivedCents !== null && receivedCents > amountCents && (
        <Row label="Recebido" cents={receivedCents} className="small" />
      )}
    </>
  );
}

interface RowProps {
  label: string;
  cents: number;
  /**
   * Puts a minus before the amount. The caller passes the discount as a positive number, since a
   * negative one would get a second sign.
   */
  isDeducted?: boolean | undefined;
  className?: string | undefined;
}

/**
 * `className` defaults to an empty text, because the template would otherwise write "undefined" as
 * a class.
 */
function Row({ label, cents, isDeducted, className = '' }: RowProps) {
  return (
    <p className={`row ${className}`}>
      <span>{label}</span>
      <span>
        {isDeducted && '-'}
        {formatMoney(cents)}
      </span>
    </p>
  );
}
