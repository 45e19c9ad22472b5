import { formatMoney, type Order } from '@torvi/contracts';
import { paymentsInForce } from '../../shared/paymentsInForce.ts';
import { reversalText } from './reversalText.ts';

export type MoneyFate = 'refund' | 'credit' | 'keep';

interface MoneyQuestion {
  title: string;
  options: { value: MoneyFate; label: string; description?: string; disabled?: boolean }[];
}

/** What to ask about the money of an order that is canceled: nothing where canceling moves none. */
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
  if (paidCents <= 0 && owedCents > 0) {
    return {
      title: `O que fazer com os ${owed} do fiado?`,
      options: [
        { value: 'refund', label: `Tirar ${owed} do fiado dela` },
        { value: 'keep', label: 'Manter a dívida', description: `Ela continua devendo ${owed}.` },
      ],
    };
  }
  if (paidCents <= 0) {
    return {
      title: 'Ela já tem o valor de volta, como crédito',
      options: [
        { value: 'refund', label: 'Trocar por dinheiro', description: reversalText(order) },
        { value: 'keep', label: 'Deixar o crédito com ela' },
      ],
    };
  }

  const isOnAccount = payments.every(({ method }) => method === 'store_credit');
  const back = { value: 'refund', description: reversalText(order) } as const;
  const credit = {
    value: 'credit',
    label: 'Deixar de crédito para ela',
    description: customerId
      ? `${paid} para abater o fiado ou pagar a próxima compra.${owedCents > 0 ? ` Tira ${owed} do fiado dela.` : ''}`
      : 'Vincule uma cliente ao pedido para deixar o crédito.',
    disabled: !customerId,
  } as const;
  return {
    title: `O que fazer com os ${paid} que ela pagou?`,
    options: [
      // What was paid on her account goes back there: as credit, either way.
      ...(isOnAccount
        ? [{ ...back, label: credit.label }]
        : [{ ...back, label: 'Devolver o dinheiro' }, credit]),
      {
        value: 'keep',
        label: 'Ficar com a loja',
        description: `Ela não recebe nada de volta${owedCents > 0 ? ` e continua devendo ${owed}` : ''}.`,
      },
    ],
  };
}
