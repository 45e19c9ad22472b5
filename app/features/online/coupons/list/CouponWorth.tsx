/*
 * Shows what a coupon is worth: a truck for free shipping, or a figure with OFF below it. The
 * figure is formatted first, because its length decides the text size.
 */
import { type Coupon, formatMoneyShort } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import Truck from '~icons/ph/truck-fill';

/**
 * Has to stay in ascending order, since the first entry that is long enough wins.
 */
const sizes = [
  { upTo: 3, text: 'text-figure-xl' },
  { upTo: 5, text: 'text-figure-stat' },
  { upTo: 6, text: 'text-figure-lg' },
  { upTo: 8, text: 'text-figure-md' },
];

type CouponWorthProps = Pick<Coupon, 'discountType' | 'discountValue'>;

/** Shows the discount on the ticket's stub, in the largest text size that fits. */
export function CouponWorth({ discountType, discountValue }: CouponWorthProps) {
  if (discountType === 'free_shipping') {
    return (
      <>
        <Truck aria-hidden="true" className="size-8" />
        <span className="mt-1 font-semibold text-label leading-4 max-sm:w-min">Frete grátis</span>
      </>
    );
  }

  const isAmount = discountType === 'fixed';
  // The currency sign is removed because it is drawn on its own line. It would also count towards
  // the length.
  const value = isAmount
    ? formatMoneyShort(discountValue).replace(/^R\$\s/, '')
    : `${discountValue}%`;
  // `20%` has 3 characters and gets the largest size, `100%` the second. Beyond 8 characters the
  // smallest text is used, since the figure may not wrap.
  const size = sizes.find(({ upTo }) => value.length <= upTo)?.text ?? 'text-micro tracking-tight';
  return (
    <>
      {isAmount && <span className="font-semibold text-caption">R$</span>}
      <span
        className={cx('max-w-full font-bold font-figures tabular-nums whitespace-nowrap', size)}
      >
        {value}
      </span>
      <span className="font-semibold text-caption tracking-widest">OFF</span>
    </>
  );
}
