import { toast } from '@torvi/ui';
import { useCartStore } from '../cart/useCartStore.ts';
import { applyCoupon, couponRequest, pendingCouponCheck, validateCoupon } from './coupon.ts';

/** A customer is waiting to pay. */
const patienceMs = 8_000;
/** Taps and typed digits follow each other faster: only the cart they lead to is judged. */
const pauseMs = 250;

/**
 * Has the coupon judged again when the cart has changed since, so that the customer pays what the server
 * will book. Fails without an answer, and then the coupon stays as it is.
 */
export async function revalidateCoupon(): Promise<void> {
  const sale = useCartStore.getState();
  const question = pendingCouponCheck(sale);
  const code = sale.couponCode;
  if (question === null || code === null) return;

  await new Promise((resolve) => setTimeout(resolve, pauseMs));
  if (pendingCouponCheck(useCartStore.getState()) !== question) return;

  const request = couponRequest(sale, code);
  const answer = await validateCoupon(request, { patienceMs });
  // A cart that has changed meanwhile has another question.
  if (pendingCouponCheck(useCartStore.getState()) !== question) return;

  if (answer.valid) {
    applyCoupon(request, answer);
  } else {
    useCartStore.getState().setCoupon(null);
    toast.warning(`Cupom ${code} retirado da venda`, { description: answer.message });
  }
}
