import { formatMoney, type Order, paymentsInForce } from '@torvi/contracts';
import { reversalText } from './reversalText.ts';

export type CancellationRefund = 'refund' | 'credit' | 'keep';

interface MoneyQuestion {
  title: string;
  options: { value: CancellationRefund; label: string; description?: string; disabled?: boolean }[];
}

const keepsCredit = 'Deixar como crédito na loja';

/**
 * Returns the question about refunds that the user answers when canceling an order. Undefined: there is nothing to
 * refund.
 */
export function moneyQuestionOf(order: Order): MoneyQuestion | undefined {
  const { customerId, reversal, refundedCents = 0 } = order;
  const payments = paymentsInForce(order);
  if (payments.length === 0 || (reversal && Object.values(reversal).every((cents) => !cents))) {
    return undefined;
  }

  const keptCents = order.paidCents - refundedCents;
  const owedCents = Math.min(order.owedOnAccountCents ?? 0, keptCents);
  const paidCents = keptCents - owedCents;
  const owed = formatMoney(owedCents);
  const paid = formatMoney(paidCents);
  const stillOwed = `Os ${owed} continuam no fiado.`;
  if (paidCents <= 0 && owedCents > 0) {
    return {
      title: `O que fazer com os ${owed} do fiado?`,
      options: [
        { value: 'refund', label: `Tirar ${owed} do fiado` },
        { value: 'keep', label: 'Manter a dívida', description: stillOwed },
      ],
    };
  }
  if (paidCents <= 0) {
    return {
      title: 'O valor já foi devolvido como crédito',
      options: [
        { value: 'refund', label: 'Trocar por dinheiro', description: reversalText(order) },
        { value: 'keep', label: keepsCredit },
      ],
    };
  }

  const isOnAccount = payments.every(({ method }) => method === 'store_credit');
  const back = { value: 'refund', description: reversalText(order) } as const;
  const credit = {
    value: 'credit',
    label: keepsCredit,
    description: customerId
      ? `${paid} para pagar o fiado ou a próxima compra.${owedCents > 0 ? ` Tira ${owed} do fiado.` : ''}`
      : 'Vincule um cliente para deixar o crédito.',
    disabled: !customerId,
  } as const;
  return {
    title: `O que fazer com os ${paid} já pagos?`,
    options: [
      // If everything was paid with credit from the customer account, the refund goes back to this account. Refund and
      // credit are then the same, so only one of the two options is shown.
      ...(isOnAccount
        ? [{ ...back, label: credit.label }]
        : [{ ...back, label: 'Devolver o dinheiro' }, credit]),
      {
        value: 'keep',
        label: 'A loja fica com o dinheiro',
        description: owedCents > 0 ? `Nada é devolvido. ${stillOwed}` : 'Nada é devolvido.',
      },
    ],
  };
}
