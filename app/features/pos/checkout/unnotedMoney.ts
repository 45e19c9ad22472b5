import { formatMoney, formatOrderNumber, sumOf } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { amountDue } from '#features/orders/shared/orderFacts.ts';

interface Payment {
  amountCents: number;
}

/** A sale that is recorded, with the payments that it had then. */
export type PaidSale<Paid extends Payment> = Parameters<typeof amountDue>[0] & {
  payments: readonly Paid[];
};

/** An order that comes again keeps the payments that it was booked with: this much has come since, and is due. */
export function unnotedCents(payments: readonly Payment[] = [], booked: PaidSale<Payment>): number {
  const amountOf = ({ amountCents }: Payment) => amountCents;
  const sinceCents = sumOf(payments, amountOf) - sumOf(booked.payments, amountOf);
  return Math.max(0, Math.min(sinceCents, amountDue(booked)));
}

/** Stays until it is closed: the money is in the drawer, and in no book. One that waits on the device has no number. */
export function tellUnnoted(cents: number, number?: number) {
  if (cents === 0) return;
  const where =
    number === undefined
      ? 'O pedido já estava salvo neste aparelho sem esse pagamento. Depois do envio, registre-o no pedido.'
      : `O pedido ${formatOrderNumber(number)} já estava salvo sem esse pagamento. Registre-o no pedido.`;
  toast.warning(`Falta anotar ${formatMoney(cents)}`, {
    id: `unnoted-${number}`,
    description: where,
    duration: Number.POSITIVE_INFINITY,
  });
}
