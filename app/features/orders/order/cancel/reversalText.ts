import { formatMoney, type Order, type OrderReversal, sumOf } from '@torvi/contracts';
import { paymentsInForce } from '../../shared/paymentsInForce.ts';

/** What becomes of the money of a canceled order: the drawer, the site and the customer's account, each apart. */
export function reversalText(order: Order): string {
  const { moneyCents, siteCents, accountCents } = order.reversal ?? likelyReversal(order);
  const texts = [
    moneyCents > 0 && `Tira ${formatMoney(moneyCents)} do caixa e das finanças.`,
    siteCents > 0 &&
      `${formatMoney(siteCents)} pagos pelo site só voltam quando você reembolsar a cobrança.`,
    accountCents > 0 && `Abate ${formatMoney(accountCents)} do fiado da cliente.`,
    accountCents < 0 && `Tira o crédito de ${formatMoney(-accountCents)} da conta da cliente.`,
  ].filter(Boolean);
  return texts.join(' ') || 'A cliente já recebeu tudo de volta.';
}

/** For a server that doesn't tell. */
function likelyReversal(order: Order): OrderReversal {
  const payments = paymentsInForce(order);
  const onAccount = payments.filter(({ method }) => method === 'store_credit');
  const accountCents = sumOf(onAccount, ({ amountCents }) => amountCents);
  const paidCents = sumOf(payments, ({ amountCents }) => amountCents);
  return { moneyCents: paidCents - accountCents, siteCents: 0, accountCents };
}
