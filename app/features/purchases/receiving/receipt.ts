import {
  countLabel,
  type PurchaseItem,
  type PurchaseReceiveResult,
  roundHalfUp,
  roundQty,
} from '@torvi/contracts';

/** How much will have arrived in all, by item. */
export type Arrived = Readonly<Record<string, number>>;

/** It can't enter the stock before its line is mended. */
export const isBlocked = ({ needsLink, unitMismatch }: PurchaseItem) => needsLink || unitMismatch;

export const allArrived = (items: readonly PurchaseItem[]): Arrived =>
  Object.fromEntries(items.map(({ id, quantity }) => [id, quantity]));

/**
 * How much of an item will have arrived: never more than was bought, nor less than is there already. Another
 * device may have received some of it while the sheet is open.
 */
export function arrivedOf(item: PurchaseItem, arrived: Arrived): number {
  const { id, quantity, receivedQty } = item;
  if (isBlocked(item)) return receivedQty;
  return roundQty(Math.max(receivedQty, Math.min(quantity, arrived[id] ?? receivedQty)));
}

/** What a receipt will do. */
export function planReceipt(items: readonly PurchaseItem[], arrived: Arrived) {
  let entering = 0;
  let enteringCents = 0;
  let missing = 0;
  for (const item of items) {
    const whole = arrivedOf(item, arrived);
    const quantity = roundQty(whole - item.receivedQty);
    entering += quantity;
    enteringCents += quantity * item.landedUnitCostCents;
    missing += Math.max(0, item.quantity - whole);
  }
  return {
    entering: roundQty(entering),
    enteringCents: roundHalfUp(enteringCents),
    missing: roundQty(missing),
  };
}

/** What to say of a receipt that was to bring `expected` pieces, or none and only close the purchase. */
export function receiptNews(
  { purchase, received, payablesCreated }: PurchaseReceiveResult,
  expected: number,
): { isNews: boolean; title: string; description?: string | undefined } {
  const pieces = roundQty(received.reduce((sum, { quantity }) => sum + quantity, 0));
  const arrived = countLabel(pieces, 'peça recebida', 'peças recebidas');
  if (pieces < expected) {
    return {
      isNews: false,
      title: pieces === 0 ? 'Nenhuma peça nova entrou' : `Só ${arrived}`,
      description: 'A compra mudou em outra tela. Confira o que já foi recebido.',
    };
  }
  const entered = new Set(received.map(({ itemId }) => itemId));
  const uncounted = purchase.items.filter(({ id, entersStock }) => entered.has(id) && !entersStock);
  const names = [...new Set(uncounted.map(({ productName }) => productName))];
  const which =
    names.length > 2 ? countLabel(names.length, 'produto', 'produtos') : names.join(' e ');
  const payables = countLabel(payablesCreated, 'conta a pagar lançada', 'contas a pagar lançadas');
  const details = [
    which && `Sem controle de estoque: ${which}.`,
    payablesCreated > 0 && `${payables} em Finanças.`,
  ].filter(Boolean);
  const done = which ? arrived : `${arrived}. Estoque e custo médio atualizados.`;
  return {
    isNews: true,
    title: pieces > 0 ? done : 'Recebimento encerrado.',
    description: details.join(' ') || undefined,
  };
}
