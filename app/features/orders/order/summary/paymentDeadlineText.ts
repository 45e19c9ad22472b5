import {
  awaitsFreight,
  formatDate,
  formatTime,
  type Order,
  outlastsDeadline,
  paymentConfirmableUntil,
} from '@torvi/contracts';
import { formatDuration } from '../../shared/formatDuration.ts';

/** Explains until when the customer can pay online, and what happens to the order if she doesn't. */
export function paymentDeadlineText(order: Order, now: number, timezone: string): string {
  const { paymentExpiresAt, paidCents, charges } = order;
  if (awaitsFreight(order)) {
    return 'A cliente escolheu pagar pelo site. O prazo só começa quando você informar o frete.';
  }
  const isPartlyPaid = paidCents > 0;
  if (!paymentExpiresAt) {
    const what = isPartlyPaid ? 'O resto' : 'O pedido';
    return `${what} pode ser pago pelo site, sem prazo. Quando o pagamento cair, o pedido se confirma sozinho.`;
  }
  const leftMs = Date.parse(paymentExpiresAt) - now;
  if (leftMs > 0) {
    const until = `${formatTime(paymentExpiresAt, timezone)} (${formatDuration(leftMs)})`;
    return isPartlyPaid
      ? `O resto pode ser pago pelo site até ${until}. Quando o pagamento cair, o pedido se confirma sozinho.`
      : `A cliente tem até ${until} para pagar pelo site. Quando o pagamento cair, o pedido se confirma sozinho; se não cair, ele é cancelado e o estoque volta.`;
  }

  const ended = 'O prazo para pagar pelo site acabou';
  const boleto = charges.findLast((charge) => outlastsDeadline(charge, now));
  if (boleto) {
    const { status, expiresAt } = boleto;
    if (status === 'pending' && expiresAt && Date.parse(expiresAt) > now) {
      return `${ended}, mas o pedido ainda espera pelo boleto, que vence em ${formatDate(expiresAt, timezone)}.`;
    }
    const until = formatDate(new Date(paymentConfirmableUntil(boleto)).toISOString(), timezone);
    return `${ended}, mas o boleto pode ter sido pago: o banco leva até 3 dias úteis para avisar. O pedido espera até ${until}.`;
  }
  return isPartlyPaid
    ? `${ended}. Como uma parte já foi paga, o pedido não é cancelado sozinho: receba o resto ou cancele.`
    : `${ended}. O pedido é cancelado sozinho em instantes e o estoque volta.`;
}
