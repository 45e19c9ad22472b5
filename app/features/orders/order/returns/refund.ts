import { type Order, piecesBack, type RefundMode, returnRefundCents } from '@torvi/contracts';
import { amountDue } from '../../shared/orderFacts.ts';
import type { ReturnedQuantities } from './returned.ts';

/** Returns what the customer was charged for pieces that came back, whether or not she has paid it. */
const chargedCentsOf = (order: Order, returned: ReturnedQuantities): number =>
  returnRefundCents(
    order,
    order.items.map((item) => piecesBack(item, returned[item.id] ?? 0)),
  );

/**
 * What the customer gets for the pieces that came back. What she still owes for the sale is settled first, and never
 * more goes back than the shop has of her money.
 */
export function refundCentsOf(order: Order, returned: ReturnedQuantities): number {
  const keptCents = Math.max(0, order.paidCents - (order.refundedCents ?? 0));
  return Math.min(keptCents, Math.max(0, chargedCentsOf(order, returned) - amountDue(order)));
}

/**
 * What she has not paid on her account yet is taken off there, whatever way she wants it back: credit settles all
 * that she owes, cash only goes back for what she has paid of this sale.
 */
export function refundParts(
  { owedOnAccountCents: owedForIt = 0, debtCents = owedForIt }: Order,
  refund: RefundMode,
  refundCents: number,
) {
  const settledCents = { credit: debtCents, cash: owedForIt, none: 0 }[refund];
  const offAccountCents = Math.min(refundCents, settledCents);
  return { offAccountCents, leftCents: refundCents - offAccountCents };
}

export interface RefundOutcome {
  label: string;
  cents: number;
}

/** Returns what becomes of the money: it reduces what she owes first, and the rest is credit or cash. */
export function outcomesOf(
  order: Order,
  refund: RefundMode,
  returned: ReturnedQuantities,
): RefundOutcome[] {
  const offDueCents = Math.min(amountDue(order), chargedCentsOf(order, returned));
  const refundCents = refundCentsOf(order, returned);
  const { offAccountCents, leftCents } = refundParts(order, refund, refundCents);
  const outcomes = [
    { label: 'Abatido do que falta pagar', cents: offDueCents },
    { label: 'Abatido do fiado', cents: offAccountCents },
    {
      label: refund === 'credit' ? 'Crédito para a cliente' : 'Valor a devolver',
      cents: leftCents,
    },
  ];
  return outcomes.filter(({ cents }) => cents > 0);
}

/** How a customer may get back what she has paid too much. Returned pieces may also just reduce what she has to pay. */
export function refundOptions(order: Order, returned: ReturnedQuantities = {}) {
  const { customerId, customerName, debtCents = 0 } = order;
  const onlyReducesDue =
    Math.min(amountDue(order), chargedCentsOf(order, returned)) > 0 &&
    refundCentsOf(order, returned) === 0;
  const nothingBack = onlyReducesDue && 'Nada a devolver: abate do que falta pagar.';
  const use =
    debtCents > 0
      ? `Abate o que ${customerName} deve no fiado. O que sobrar fica como crédito.`
      : `Fica como crédito para ${customerName} usar na próxima compra.`;
  return [
    {
      value: 'credit' as const,
      label: 'Vale-troca (crédito na conta)',
      description: customerId
        ? nothingBack || use
        : 'Vincule um cliente à venda para gerar vale-troca.',
      disabled: !customerId,
    },
    {
      value: 'cash' as const,
      label: 'Devolver em dinheiro',
      description: nothingBack || 'Registra a saída nas finanças.',
    },
  ];
}
