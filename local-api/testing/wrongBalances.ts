import { roundQty } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';

/** The goods whose stock is not the sum of its movements. There should never be any. */
export function wrongBalances(db: Db): string[] {
  return products.all(db).flatMap((product) => {
    const moved = movements.find(db, { productId: product.id });
    const sumOf = (rows: readonly { quantity: number }[]) =>
      roundQty(rows.reduce((sum, { quantity }) => sum + quantity, 0));
    const wrong = product.variants.filter(
      ({ id, stock }) => stock !== sumOf(moved.filter(({ variantId }) => variantId === id)),
    );
    const ofVariants = sumOf(product.variants.map(({ stock }) => ({ quantity: stock })));
    const isRight =
      product.stock === sumOf(moved) &&
      (product.variants.length === 0 || product.stock === ofVariants);
    return [
      ...(isRight ? [] : [product.name]),
      ...wrong.map(({ name }) => `${product.name} ${name}`),
    ];
  });
}
