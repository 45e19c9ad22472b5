/*
 * Builds the breakdown between subtotal and total as a description list. The amounts come from the
 * `totals` prop, while the cart store tells which discount, coupon and delivery type they belong
 * to, so both must describe the same sale. Clearing a row writes null to the store and leaves the
 * new amounts to whoever computes `totals`.
 */
import { deliveryTypeLabels, formatMoney, percentText, type SaleTotals } from '@torvi/contracts';
import { AnimatedNumber, cx } from '@torvi/ui';
import { useCartStore } from '../../cart/useCartStore.ts';
import { JudgedTotal } from '../../saleSheets/JudgedTotal.tsx';
import { CartTotalsRow } from './CartTotalsRow.tsx';

interface CartTotalsPanelProps {
  totals: SaleTotals;
  /** Whether to show the total. If false, the panel is hidden when there are no discounts or fees. */
  showTotal?: boolean | undefined;
}

/** Shows how the total is calculated. Rows that don't affect the total are left out. */
export function CartTotalsPanel({ totals, showTotal = true }: CartTotalsPanelProps) {
  const discount = useCartStore((cart) => cart.discount);
  const couponCode = useCartStore((cart) => cart.couponCode);
  const couponFreeShipping = useCartStore((cart) => cart.couponFreeShipping);
  const deliveryType = useCartStore((cart) => cart.deliveryType);
  const setDiscount = useCartStore((cart) => cart.setDiscount);
  const setCoupon = useCartStore((cart) => cart.setCoupon);

  const { discountCents, couponDiscountCents, deliveryFeeCents, surchargeCents } = totals;
  // Delivery is judged by its type, not by its fee, so a delivery that costs 0 cents still gets a
  // row, with 'Grátis' as its value.
  const hasDelivery = deliveryType !== 'none';
  // This is false when there is no discount or when it isn't a percentage. The label therefore
  // uses `percent || ''`, because a template string would otherwise print the word "false".
  const percent = discount?.type === 'percent' && ` (${percentText(discount.value, 2)})`;
  // A coupon counts even if it takes off 0 cents, as one for free shipping may do. When nothing
  // applies, the last comparison makes this false, which React renders as nothing.
  const isSubtotal = discountCents > 0 || couponCode || hasDelivery || surchargeCents > 0;
  // This return has to stay below the store hooks, because React needs the same hooks to run in
  // the same order on every render.
  if (!isSubtotal && !showTotal) return null;
  return (
    <dl className={cx('pt-2.5 pb-3', showTotal ? 'px-5' : 'px-4')}>
      {isSubtotal && <CartTotalsRow label="Subtotal" value={formatMoney(totals.subtotalCents)} />}
      {discountCents > 0 && (
        <CartTotalsRow
          label={`Desconto${percent || ''}`}
          value={`− ${formatMoney(discountCents)}`}
          tone="danger"
          onClear={() => setDiscount(null)}
        />
      )}
      {couponCode && (
        <CartTotalsRow
          label={`Cupom ${couponCode}`}
          value={couponFreeShipping ? 'Frete grátis' : `− ${formatMoney(couponDiscountCents)}`}
          tone="danger"
          onClear={() => setCoupon(null)}
        />
      )}
      {hasDelivery && (
        <CartTotalsRow
          label={deliveryTypeLabels[deliveryType]}
          value={deliveryFeeCents > 0 ? formatMoney(deliveryFeeCents) : 'Grátis'}
        />
      )}
      {surchargeCents > 0 && (
        <CartTotalsRow label="Taxa adicional" value={formatMoney(surchargeCents)} />
      )}
      {showTotal && (
        <div className="flex items-baseline justify-between gap-3 pt-1">
          <dt className="text-title font-semibold">Total</dt>
          <dd className="font-figures text-figure-stat font-bold tabular-nums">
            <JudgedTotal>
              <AnimatedNumber
                format="money"
                value={totals.totalCents}
                from={totals.totalCents}
                duration={0.4}
                startOnView={false}
              />
            </JudgedTotal>
          </dd>
        </div>
      )}
    </dl>
  );
}
