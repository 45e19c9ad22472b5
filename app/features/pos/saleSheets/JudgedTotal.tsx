import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useRevalidateCoupon } from './useRevalidateCoupon.ts';

/**
 * Around the figure of the sale's total: has the coupon follow the cart, and is faint until it does. Nothing
 * else is drawn again for that.
 */
export function JudgedTotal({ children }: { children: ReactNode }) {
  const isOpen = useRevalidateCoupon();
  return (
    <span aria-busy={isOpen} className={cx('transition-opacity', isOpen && 'opacity-50')}>
      {children}
    </span>
  );
}
