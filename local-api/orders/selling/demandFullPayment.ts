import { formatMoney } from '@torvi/contracts';
import { products } from '../../products/products.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import type { StoredOrderItem } from '../StoredOrder.ts';
import type { Draft } from './draft.ts';
import { priceSale } from './priceSale.ts';

/**
 * Refuses a sale if the payments don't equal its total. Usually a price has changed while the product was in the cart,
 * so the message names that product.
 */
export function demandFullPayment(
  call: Call,
  draft: Draft,
  { paidCents, totalCents }: { paidCents: number; totalCents: number },
) {
  if (paidCents === totalCents) return;
  const amounts = `Os pagamentos somam ${formatMoney(paidCents)}, e a venda custa ${formatMoney(totalCents)}.`;
  const repriced = repricedItems(call, draft, paidCents);
  if (repriced.length === 0) {
    throw refuse.unprocessable(`${amounts} Confira o carrinho e cobre de novo.`);
  }
  const names = [...new Set(repriced.map(({ name }) => `“${name}”`))].join(', ');
  throw refuse.unprocessable(`O preço de ${names} mudou. ${amounts} O total já foi atualizado.`);
}

/**
 * Returns the items whose former prices explain the amount paid: all items with a former price, or a single one. Empty:
 * former prices don't explain it.
 */
function repricedItems(call: Call, draft: Draft, paidCents: number): StoredOrderItem[] {
  const candidates = draft.items.flatMap((item, index) => {
    const isFromCatalogue = draft.sent.items[index]?.unitPriceCents === null;
    const product = isFromCatalogue && products.get(call.db, item.productId);
    const formerCents = product ? product.formerPrices[item.variantId ?? ''] : undefined;
    return formerCents === undefined ? [] : [{ ...item, unitPriceCents: formerCents }];
  });
  const guesses = [candidates, ...candidates.map((item) => [item])];
  const explains = (guess: readonly StoredOrderItem[]) => {
    const items = draft.items.map((item) => guess.find(({ id }) => id === item.id) ?? item);
    return priceSale(call, { ...draft, items }).totals.totalCents === paidCents;
  };
  return guesses.find(explains) ?? [];
}
