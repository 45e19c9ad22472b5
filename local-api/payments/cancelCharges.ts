import { changeOrder } from '../orders/changeOrder.ts';
import { charges, orderOfCharge, type StoredCharge } from './charges.ts';
import { followCharge, type PaymentHouse, paymentHand } from './followCharge.ts';
import { provider } from './provider.ts';

/** Takes back what customers were asked to pay. What they have paid meanwhile is booked. Counts what is gone. */
export function cancelCharges(
  house: PaymentHouse,
  open: readonly StoredCharge[],
  failureReason: string,
): number {
  return open.filter((charge) => {
    if (!provider.cancel(house.db, charge.providerChargeId)) {
      followCharge(house, charge);
      return false;
    }
    const canceledAt = new Date().toISOString();
    charges.change(house.db, charge.id, { status: 'canceled', canceledAt, failureReason });
    changeOrder(paymentHand(house), orderOfCharge(house.db, charge), { pendingCharge: null });
    return true;
  }).length;
}

/** The charges of an order that can still be paid. */
export const openChargesOf = ({ db }: PaymentHouse, orderId: string) =>
  charges.find(db, { orderId }).filter(({ status }) => status === 'pending');
