import { isAtLeastPartlyPaid, type PosProduct, roundQty } from '@torvi/contracts';
import type { OfflineSale } from '../outbox/useOutboxStore.ts';

/** Reduces the stock by the quantities of sales that are saved on this device, but not sent to the server yet. */
export function subtractWaitingSales(
  products: PosProduct[],
  waiting: readonly Pick<OfflineSale, 'input'>[],
): PosProduct[] {
  const taken = new Map<string, number>();
  for (const { input } of waiting) {
    const { items = [], complete, conditional } = input;
    // An unpaid order reduces the stock only later, when the store confirms it or receives a first payment.
    if (complete === false && !conditional && !isAtLeastPartlyPaid(input)) continue;
    for (const { productId, variantId, quantity } of items) {
      const id = variantId ?? productId;
      if (id) taken.set(id, (taken.get(id) ?? 0) + quantity);
    }
  }
  if (taken.size === 0) return products;

  const left = <Goods extends { id: string; stock: number }>(goods: Goods): Goods => {
    const quantity = taken.get(goods.id);
    return quantity ? { ...goods, stock: roundQty(goods.stock - quantity) } : goods;
  };
  return products.map((product) => {
    const isTaken = product.variants.some(({ id }) => taken.has(id));
    return left(isTaken ? { ...product, variants: product.variants.map(left) } : product);
  });
}
