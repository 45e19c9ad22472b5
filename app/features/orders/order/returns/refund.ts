import {
  capitalize,
  formatMoney,
  joined,
  type Order,
  type RefundMode,
  returnedPartOf,
  returnRefundCents,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { amountDue } from '../../shared/orderFacts.ts';
import type { ReturnedQuantities } from './returned.ts';

/** Returns the price of the returned pieces after discounts, whether or not the customer has paid it. */
const chargedCentsOf = (order: Order, returned: ReturnedQuantities): number =>
  returnRefundCents(
    order,
    order.items.map((item) => returnedPartOf(item, returned[item.id] ?? 0)),
  );

/** Returns the part of the returned pieces' price that reduces what is still due for the order. */
const offDueCentsOf = (order: Order, returned: ReturnedQuantities): number =>
  Math.min(amountDue(order), chargedCentsOf(order, returned));

/**
 * Returns the refund for returned pieces. Their price first reduces what is still due for the order, and only the rest
 * is refunded. Never more than the customer has paid.
 */
export function refundCentsOf(order: Order, returned: ReturnedQuantities): number {
  const keptCents = Math.max(0, order.paidCents - (order.refundedCents ?? 0));
  return Math.min(keptCents, Math.max(0, chargedCentsOf(order, returned) - amountDue(order)));
}

/**
 * Divides a refund into the part that reduces the customer's debt and the part that is left for her. A refund as credit
 * reduces her whole debt. A cash refund only reduces the debt for this order.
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

/** Returns what a refund does, as the label of a button: "Abater R$ 50,00 do fiado". Empty: nothing is refunded. */
export function refundLabel(order: Order, refund: RefundMode, refundCents: number): string {
  const { offAccountCents, leftCents } = refundParts(order, refund, refundCents);
  const off = withNonBreakingSpaces(formatMoney(offAccountCents));
  const left = withNonBreakingSpaces(formatMoney(leftCents));
  const leftText =
    refund === 'credit' ? `deixar ${left} de crédito` : `devolver ${left} em dinheiro`;
  const texts = [offAccountCents > 0 && `abater ${off} do fiado`, leftCents > 0 && leftText];
  return capitalize(joined(' e ', texts));
}

export interface RefundOutcome {
  label: string;
  cents: number;
}

/**
 * Returns what happens to the price of returned pieces: it first reduces what the customer owes, and the rest becomes
 * credit or cash.
 */
export function outcomesOf(
  order: Order,
  refund: RefundMode,
  returned: ReturnedQuantities,
): RefundOutcome[] {
  const refundCents = refundCentsOf(order, returned);
  const { offAccountCents, leftCents } = refundParts(order, refund, refundCents);
  const outcomes = [
    { label: 'Abatido do que falta pagar', cents: offDueCentsOf(order, returned) },
    { label: 'Abatido do fiado', cents: offAccountCents },
    {
      label: refund === 'credit' ? 'Crédito para a cliente' : 'Valor a devolver',
      cents: leftCents,
    },
  ];
  return outcomes.filter(({ cents }) => cents > 0);
}

/** Returns the options for a refund: credit or cash. Their descriptions tell the user if there is nothing to refund. */
export function refundOptions(order: Order, returned: ReturnedQuantities = {}) {
  const { customerId, customerName, debtCents = 0 } = order;
  const onlyReducesDue = offDueCentsOf(order, returned) > 0 && refundCentsOf(order, returned) === 0;
  const nothingBack = onlyReducesDue && 'Nada a devolver: o valor é abatido do que falta pagar.';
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
