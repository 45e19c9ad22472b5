import { useWaitingSales } from '../outbox/useOutboxStore.ts';
import { customerAfterPayments } from '../payment/paymentDraft.ts';

/** What is on a customer's account, less what she took with sales that wait on this device. */
export function useBalance(customer: { id: string; balanceCents: number } | null): number {
  const waiting = useWaitingSales();
  if (!customer) return 0;
  const hers = waiting.filter(({ input }) => input.customerId === customer.id);
  const payments = hers.flatMap(({ input }) => input.payments ?? []);
  return customerAfterPayments(customer, { payments }).balanceCents;
}
