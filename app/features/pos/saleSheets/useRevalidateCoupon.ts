import { useQuery } from '@tanstack/react-query';
import { useCartStore } from '../cart/useCartStore.ts';
import { pendingCouponRequestJson } from './coupon.ts';
import { revalidateCoupon } from './revalidateCoupon.ts';

/**
 * Checks the coupon again whenever the cart changes. Returns true while waiting for the answer: the total may still
 * change, so nothing should be charged yet.
 */
export function useRevalidateCoupon(): boolean {
  const question = useCartStore(pendingCouponRequestJson);
  const { isFetching } = useQuery({
    queryKey: ['coupons', 'revalidate', question],
    queryFn: () => revalidateCoupon().then(() => null),
    enabled: question !== null,
    retry: false,
    gcTime: 0,
  });
  return isFetching;
}
