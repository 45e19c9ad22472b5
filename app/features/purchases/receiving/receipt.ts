import {
  countLabel,
  goodsLabel,
  isFeminine,
  joined,
  type Measure,
  type Purchase,
  type PurchaseItem,
  type PurchaseReceiveResult,
  roundHalfUp,
  roundQty,
  sumByUnit,
  sumOf,
} from '@torvi/contracts';

/**
 * Total quantities that have arrived, including what is being received now, by the id of the item. Absent: the whole
 * item has arrived.
 */
export type ArrivedQuantities = Readonly<Record<string, number>>;

/** Tells whether an item can't be received before its product, variant or unit is corrected. */
export const isBlocked = ({ needsLink, unitMismatch }: PurchaseItem) => needsLink || unitMismatch;

export const zeroArrivalQuantities = (items: readonly PurchaseItem[]): ArrivedQuantities =>
  Object.fromEntries(items.map(({ id }) => [id, 0]));

/**
 * Returns the total quantity of an item that has arrived. Never more than was bought, and never less than is already
 * booked: another device may have received some of it while the sheet is open.
 */
export function arrivedOf(item: PurchaseItem, arrived: ArrivedQuantities): number {
  const { id, quantity, receivedQty } = item;
  if (isBlocked(item)) return receivedQty;
  return roundQty(Math.max(receivedQty, Math.min(quantity, arrived[id] ?? quantity)));
}

/**
 * Calculates which goods a receipt adds, what they cost, and what is still missing. If the whole purchase arrives at
 * once, the cost is exactly its total, without rounding differences.
 */
export function planReceipt(
  { items, totalCents }: Pick<Purchase, 'items' | 'totalCents'>,
  arrived: ArrivedQuantities,
) {
  const isWhole = items.every(
    (item) => item.receivedQty === 0 && arrivedOf(item, arrived) === item.quantity,
  );
  const entering: Measure[] = [];
  const missing: Measure[] = [];
  let enteringCents = 0;
  for (const item of items) {
    const whole = arrivedOf(item, arrived);
    const quantity = roundQty(whole - item.receivedQty);
    entering.push({ quantity, unit: item.unit });
    enteringCents += quantity * item.landedUnitCostCents;
    missing.push({ quantity: Math.max(0, item.quantity - whole), unit: item.unit });
  }
  return {
    entering: sumByUnit(entering),
    enteringCents: isWhole ? totalCents : roundHalfUp(enteringCents),
    missing: sumByUnit(missing),
  };
}

/**
 * Tells whether the verb for these goods is singular: "Falta 1 peça" and "Falta 1,5 kg", but "Faltam 24 peças e 2 kg".
 */
export const isSingular = (goods: readonly Measure[]) =>
  goods.length === 1 && goods.every(({ quantity }) => quantity < 2);

/** Formats received goods: "3 peças recebidas", "24 peças e 2 kg recebidos". */
function receivedText(goods: readonly Measure[]): string {
  const gender = goods.every(({ unit }) => isFeminine(unit)) ? 'a' : 'o';
  return `${goodsLabel(goods)} recebid${gender}${isSingular(goods) ? '' : 's'}`;
}

const total = (goods: readonly Measure[]) => roundQty(sumOf(goods, ({ quantity }) => quantity));

/**
 * Returns the message after goods were received. `isNews` is false if the server has booked fewer goods than
 * `expected`, because the purchase was changed on another device. `expected` is empty if the user closes the purchase
 * although goods are missing.
 */
export function receiptMessage(
  { purchase, received, payablesCreated }: PurchaseReceiveResult,
  expected: readonly Measure[],
): { isNews: boolean; title: string; description?: string | undefined } {
  const unitOfItem = new Map(purchase.items.map(({ id, unit }) => [id, unit]));
  const goods = sumByUnit(
    received.map(({ itemId, quantity }) => ({ quantity, unit: unitOfItem.get(itemId) ?? 'un' })),
  );
  const arrived = receivedText(goods);
  if (total(goods) < total(expected)) {
    return {
      isNews: false,
      title: goods.length === 0 ? 'Nenhuma peça nova entrou' : `Só ${arrived}`,
      description: 'A compra mudou em outra tela. Confira o que já foi recebido.',
    };
  }
  const entered = new Set(received.map(({ itemId }) => itemId));
  const uncounted = purchase.items.filter(({ id, entersStock }) => entered.has(id) && !entersStock);
  const names = [...new Set(uncounted.map(({ productName }) => productName))];
  const which =
    names.length > 2 ? countLabel(names.length, 'produto', 'produtos') : names.join(' e ');
  const payables = countLabel(payablesCreated, 'conta a pagar lançada', 'contas a pagar lançadas');
  const details = joined(' ', [
    which && `Sem controle de estoque: ${which}.`,
    payablesCreated > 0 && `${payables} em Finanças.`,
  ]);
  const hasArrived = goods.length > 0;
  return {
    isNews: true,
    title: hasArrived ? arrived : 'Recebimento encerrado',
    description: details || (hasArrived ? 'Estoque e custo médio atualizados.' : undefined),
  };
}
