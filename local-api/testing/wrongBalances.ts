import { roundQty, sumOf } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { products } from '../products/products.ts';
import { movements } from '../products/stock.ts';

/**
 * Returns the names of products and variants whose stock differs from the sum of their stock movements. Must always be
 * empty.
 */
export function wrongBalances(db: Db): string[] {
  return products.all(db).flatMap((product) => {
    const moved = movements.find(db, { productId: product.id });
    const piecesIn = (rows: readonly { quantity: number }[]) =>
      roundQty(sumOf(rows, ({ quantity }) => quantity));
    const wrong = product.variants.filter(
      ({ id, stock }) => stock !== piecesIn(moved.filter(({ variantId }) => variantId === id)),
    );
    const ofVariants = piecesIn(product.variants.map(({ stock }) => ({ quantity: stock })));
    const isRight =
      product.stock === piecesIn(moved) &&
      (product.variants.length === 0 || product.stock === ofVariants);
    return [
      ...(isRight ? [] : [product.name]),
      ...wrong.map(({ name }) => `${product.name} ${name}`),
    ];
  });
}
