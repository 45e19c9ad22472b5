import { toast } from '@torvi/ui';
import { useCartStore } from '../cart/useCartStore.ts';
import { applyCoupon, couponRequest, pendingCouponRequestJson, validateCoupon } from './coupon.ts';

/** Timeout in milliseconds. Short, because a customer is waiting to pay. */
const maxSilenceMs = 8_000;
/** Delay in milliseconds before the check, so that several quick changes to the cart cause only one request. */
const pauseMs = 250;

/**
 * Checks the coupon again if the cart has changed, so that the customer pays what the server will book. Removes the
 * coupon if it is no longer valid. If the server doesn't answer, rejects and keeps the coupon.
 */
export async function revalidateCoupon(): Promise<void> {
  const sale = useCartStore.getState();
  const question = pendingCouponRequestJson(sale);
  const code = sale.couponCode;
  if (question === null || code === null) return;

  await new Promise((resolve) => setTimeout(resolve, pauseMs));
  if (pendingCouponRequestJson(useCartStore.getState()) !== question) return;

  const request = couponRequest(sale, code);
  const answer = await validateCoupon(request, { maxSilenceMs });
  // If the cart has changed during the request, this answer is outdated, and another check follows.
  if (pendingCouponRequestJson(useCartStore.getState()) !== question) return;

  if (answer.valid) {
    applyCoupon(request, answer);
  } else {
    useCartStore.getState().setCoupon(null);
    toast.warning(`Cupom ${code} retirado da venda`, { description: answer.message });
  }
}
