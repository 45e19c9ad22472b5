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

/**
 * Describes what canceling an order changes in the cash register, finances, online payments and the customer account.
 */
export function reversalText(order: Order): string {
  const { moneyCents, cashCents, siteCents, accountCents } =
    order.reversal ?? likelyReversal(order);
  // Canceling removes unpaid fiado from the customer's debt. If she has already paid the fiado, she gets credit
  // instead.
  const settledCents = Math.min(accountCents, order.owedOnAccountCents ?? accountCents);
  const taken = [
    cashCents > 0 && `${formatMoney(cashCents)} do caixa`,
    moneyCents > cashCents && `${formatMoney(moneyCents - cashCents)} das finanças`,
    settledCents > 0 && `${formatMoney(settledCents)} do fiado`,
  ].filter((text) => text !== false);
  const texts = joined(' ', [
    taken.length > 0 && `Tira ${joinList(taken)}.`,
    siteCents > 0 &&
      `Os ${formatMoney(siteCents)} pagos pelo site só voltam para a cliente quando você reembolsar a cobrança.`,
    accountCents > settledCents &&
      `Lança ${formatMoney(accountCents - settledCents)} de crédito na conta da cliente.`,
    accountCents < 0 && `Tira o crédito de ${formatMoney(-accountCents)}.`,
  ]);
  return texts || 'Tudo já foi devolvido.';
}

/** Estimates the refunds from the payments, for servers that don't send `reversal`. */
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
