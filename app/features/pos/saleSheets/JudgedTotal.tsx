import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useRevalidateCoupon } from './useRevalidateCoupon.ts';

/**
 * Checks the coupon again when the cart changes, and fades the total until the server answers. A separate component, so
 * that only the total re-renders.
 */
export function JudgedTotal({ children }: { children: ReactNode }) {
  const isOpen = useRevalidateCoupon();
  return (
    <span aria-busy={isOpen} className={cx('transition-opacity', isOpen && 'opacity-50')}>
      {children}
    </span>
  );
}
