import { formatQuantity, joined, type PosProduct } from '@torvi/contracts';
import { productPriceTexts } from './productPriceTexts.ts';
import { productStockHint } from './productStockHint.ts';

/** Describes a product for screen readers: "Legging, R$ 79,90, antes R$ 100,00, Resta 1, 2 na venda". */
export function productInWords(product: PosProduct, inCart = 0): string {
  const { price, fullPrice } = productPriceTexts(product);
  return joined(', ', [
    product.name,
    price,
    fullPrice && `antes ${fullPrice}`,
    productStockHint(product)?.text,
    inCart > 0 && `${formatQuantity(inCart)} na venda`,
  ]);
}
