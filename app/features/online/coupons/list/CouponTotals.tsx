import { type Coupon, formatInteger, sumOf } from '@torvi/contracts';
import { Card, Stat } from '@torvi/ui';
import { Money } from '#core/money/Money.tsx';
import { isCouponLive } from '../shared/couponStatus.ts';

/** Shows the number of active coupons, and the uses and discounts of all coupons together. */
export function CouponTotals({ coupons }: { coupons: readonly Coupon[] }) {
  const live = coupons.filter((coupon) => isCouponLive(coupon));
  const sum = (figure: 'redemptionsCount' | 'totalDiscountCents') =>
    sumOf(coupons, (coupon) => coupon[figure]);
  const cell = 'px-3.5 py-3 sm:px-5';
  // Small enough on phones that amounts in the millions fit side by side.
  const figure = 'text-figure-lg narrow:text-body sm:text-figure-stat';
  return (
    <Card className="grid grid-cols-[auto_auto_minmax(0,1fr)] divide-x divide-line sm:grid-cols-3">
      <Stat
        label="Ativos"
        value={<span className={figure}>{formatInteger(live.length)}</span>}
        className={cell}
      />
      <Stat
        label="Usos"
        value={<span className={figure}>{formatInteger(sum('redemptionsCount'))}</span>}
        hint="no total"
        className={cell}
      />
      <Stat
        label="Descontos"
        value={<Money cents={sum('totalDiscountCents')} className={figure} />}
        hint="concedidos"
        className={cell}
      />
    </Card>
  );
}
