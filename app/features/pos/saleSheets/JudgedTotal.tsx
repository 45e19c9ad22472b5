import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useRevalidateCoupon } from './useRevalidateCoupon.ts';

/**
 * Checks the coupon again when the cart changes, and shows the total faded until the answer arrives. Only this
 * component re-renders for that.
 */
export function JudgedTotal({ children }: { children: ReactNode }) {
  const isOpen = useRevalidateCoupon();
  return (
    <span aria-busy={isOpen} className={cx('transition-opacity', isOpen && 'opacity-50')}>
      {children}
    </span>
  );
}
