import { useWaitingSales } from '../outbox/useOutboxStore.ts';
import { customerAfterPayments } from '../payment/paymentDraft.ts';

/** Returns the balance of the customer account, minus payments on account in sales that aren't sent yet. */
export function useBalance(customer: { id: string; balanceCents: number } | null): number {
  const waiting = useWaitingSales();
  if (!customer) return 0;
  const hers = waiting.filter(({ input }) => input.customerId === customer.id);
  const payments = hers.flatMap(({ input }) => input.payments ?? []);
  return customerAfterPayments(customer, { payments }).balanceCents;
}
