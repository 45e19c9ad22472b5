/*
 * Draws the coloured end of a ticket: a truck for free shipping, otherwise the amount or
 * percentage above the word OFF. The colour follows the coupon's status. `Worth` receives the
 * finished text and picks its size from the length.
 */
import { type Coupon, formatMoneyShort } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import Truck from '~icons/ph/truck-fill';
import { couponStatusMeta } from '../shared/couponStatus.ts';

/** The end of the ticket that says what it is worth. */
export function CouponStub({ coupon }: { coupon: Coupon }) {
  // For a fixed discount the value is in cents. Its currency sign is cut from the formatted text,
  // because it stands above the figure in smaller type.
  const { status, discountType, discountValue } = coupon;
  return (
    <div
      className={cx(
        'flex flex-col items-center justify-center px-1.5 text-center transition-colors duration-base',
        couponStatusMeta[status].stub,
      )}
    >
      {discountType === 'free_shipping' ? (
        <>
          <Truck aria-hidden="true" className="size-8" />
          <span className="mt-1 font-semibold text-label leading-4">Frete grátis</span>
        </>
      ) : (
        <>
          {discountType === 'fixed' && <span className="font-semibold text-caption">R$</span>}
          <Worth>
            {discountType === 'fixed'
              ? formatMoneyShort(discountValue).replace(/^R\$\s/, '')
              : `${discountValue}%`}
          </Worth>
          <span className="font-semibold text-caption tracking-widest">OFF</span>
        </>
      )}
    </div>
  );
}

/** As large as the stub has room for. */
function Worth({ children }: { children: string }) {
  const { length } = children;
  // `100%` has 4 characters and still gets the largest size. Texts of 5 or 6 get the middle one
  // and longer ones the smallest, where `wrap-anywhere` lets them break.
  const size = length <= 4 ? 'text-figure-xl' : length <= 6 ? 'text-figure-lg' : 'text-figure-md';
  return (
    <span className={cx('max-w-full font-bold font-figures wrap-anywhere tabular-nums', size)}>
      {children}
    </span>
  );
}
