import {
  formatMoney,
  joined,
  joinList,
  type Order,
  type OrderReversal,
  type PaymentMethodType,
  paymentsInForce,
  sumOf,
} from '@torvi/contracts';

/** What becomes of the money of a canceled order: the drawer, the site and the customer's account, each apart. */
export function reversalText(order: Order): string {
  const { moneyCents, cashCents, siteCents, accountCents } =
    order.reversal ?? likelyReversal(order);
  // What she took on her account may have been paid there since: then it becomes credit.
  const settledCents = Math.min(accountCents, order.owedOnAccountCents ?? accountCents);
  const taken = [
    cashCents > 0 && `${formatMoney(cashCents)} do caixa`,
    moneyCents > cashCents && `${formatMoney(moneyCents - cashCents)} das finanças`,
    settledCents > 0 && `${formatMoney(settledCents)} do fiado`,
  ].filter((text) => text !== false);
  const texts = joined(' ', [
    taken.length > 0 && `Tira ${joinList(taken)}.`,
    siteCents > 0 &&
      `${formatMoney(siteCents)} pagos pelo site só voltam quando você reembolsar a cobrança.`,
    accountCents > settledCents && `Deixa ${formatMoney(accountCents - settledCents)} de crédito.`,
    accountCents < 0 && `Tira o crédito de ${formatMoney(-accountCents)}.`,
  ]);
  return texts || 'Tudo já foi devolvido.';
}

/** For a server that doesn't tell. */
function likelyReversal(order: Order): OrderReversal {
  const payments = paymentsInForce(order);
  const paidBy = (way: PaymentMethodType) =>
    sumOf(
      payments.filter(({ method }) => method === way),
      ({ amountCents }) => amountCents,
    );
  const accountCents = paidBy('store_credit');
  const paidCents = sumOf(payments, ({ amountCents }) => amountCents);
  return {
    moneyCents: paidCents - accountCents,
    cashCents: paidBy('cash'),
    siteCents: 0,
    accountCents,
  };
}
