import { formatQuantity, goodsName } from '@torvi/contracts';
import type { Db } from '../../database/database.ts';
import { products } from '../../products/products.ts';
import type { StoredMovement } from '../../products/stock.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import { sumOfPayments } from '../payments/paymentState.ts';
import { demandCreditFor } from '../payments/payments.ts';
import { demandFullPayment } from './demandFullPayment.ts';
import { type Draft, isSale } from './draft.ts';
import type { PricedSale } from './priceSale.ts';
import { demandWithinLimit, mayDiscount } from './soldItem.ts';

/**
 * Refuses orders that break the store's rules, such as an invalid coupon or too high a discount. Not for offline sales,
 * which have already happened.
 */
export function demandSellable(call: Call, draft: Draft, { totals, coupon }: PricedSale) {
  const { sent, customer, sales } = draft;
  if (sent.conditional && !customer) {
    throw refuse.unprocessable('Escolha a cliente da condicional.');
  }
  if (isSale(draft) && sales.requireCustomer && !customer) {
    throw refuse.unprocessable('Esta loja pede cliente em toda venda.');
  }
  if (coupon?.ok === false) throw refuse.unprocessable(coupon.message);
  if (totals.discountCents > 0) {
    call.demand(mayDiscount);
    demandWithinLimit(call, sales, totals.subtotalCents, totals.discountCents);
  }

  const { totalCents } = totals;
  const paidCents = sumOfPayments(sent.payments);
  if (isSale(draft)) demandFullPayment(call, draft, { paidCents, totalCents });
  if (sent.conditional && paidCents > 0) {
    throw refuse.unprocessable('A condicional é paga quando é fechada.');
  }
  if (paidCents > totalCents) throw refuse.unprocessable('Os pagamentos passam do total.');
  demandCreditFor(call, customer?.id ?? null, sent.payments);
}

/** Refuses a sale if its stock movements have made the stock negative. Called only for stores that don't allow this. */
export function demandInStock(db: Db, taken: readonly StoredMovement[]) {
  const short = taken.find(({ balanceAfter }) => balanceAfter < 0);
  if (!short) return;
  const { productId, variantId, variantName } = short;
  const product = products.get(db, productId);
  const name = `“${goodsName({ name: product?.name ?? '', variantName })}”`;
  // Several items may be of the same product, so the message tells the stock before the first of them.
  const first = taken.find((each) => each.productId === productId && each.variantId === variantId);
  const left = first ? first.balanceAfter - first.quantity : 0;
  throw refuse.unprocessable(
    left > 0
      ? `Só há ${formatQuantity(left, product?.unit)} de ${name} no estoque.`
      : `${name} está sem estoque.`,
  );
}
