/*
 * Takes its figures from the coupon it receives and the time zone from the session, and makes no
 * request of its own.
 */
import { type Coupon, formatDate, formatInteger } from '@torvi/contracts';
import { Card, Stat } from '@torvi/ui';
import { Money } from '#core/money/Money.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Shows how much discount the coupon has given and how often it was used. */
export function CouponFigures({ coupon }: { coupon: Coupon }) {
  // The day depends on the time zone: 01:00 UTC on 1 February is still 31 January in São Paulo.
  const { timezone } = useMe().company;
  const { redemptionsCount, maxRedemptions, totalDiscountCents, createdAt } = coupon;
  // Null means that there is no limit, and just the count is shown. With a limit of 100 and 3
  // uses, the text is "3 de 100".
  return (
    <Card className="grid grid-cols-2 sm:grid-cols-[1.25fr_1fr_1fr]">
      <Stat
        label="Descontos"
        value={<Money cents={totalDiscountCents} className="text-figure-stat" />}
        className="px-4 py-3.5 max-sm:col-span-full max-sm:border-line max-sm:border-b sm:px-5"
      />
      <Stat
        label="Usos"
        value={
          <span className="text-figure-lg">
            {formatInteger(redemptionsCount)}
            {maxRedemptions !== null && (
              <span className="font-normal font-sans text-ink-3 text-label">
                {` de ${formatInteger(maxRedemptions)}`}
              </span>
            )}
          </span>
        }
        className="px-4 py-3.5 sm:border-line sm:border-l sm:px-5"
      />
      <Stat
        label="Criado em"
        value={<span className="text-figure-lg">{formatDate(createdAt, timezone)}</span>}
        className="border-line border-l px-4 py-3.5 sm:px-5"
      />
    </Card>
  );
}
