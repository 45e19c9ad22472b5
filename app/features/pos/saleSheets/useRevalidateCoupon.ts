import { useQuery } from '@tanstack/react-query';
import { useCartStore } from '../cart/useCartStore.ts';
import { pendingCouponCheck } from './coupon.ts';
import { revalidateCoupon } from './revalidateCoupon.ts';

/**
 * Keeps the coupon's amount true while a screen shows the total. True while the answer is awaited: until
 * then the total may still change, and nothing should be charged.
 */
export function useRevalidateCoupon(): boolean {
  const question = useCartStore(pendingCouponCheck);
  const { isFetching } = useQuery({
    queryKey: ['coupons', 'revalidate', question],
    queryFn: () => revalidateCoupon().then(() => null),
    enabled: question !== null,
    retry: false,
    gcTime: 0,
  });
  return isFetching;
}
