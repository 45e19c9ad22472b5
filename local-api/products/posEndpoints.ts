import {
  type CodeMatch,
  codeKey,
  type PosProduct,
  productLookupQuerySchema,
  promotionPriceCents,
  variantIdOfCode,
} from '@torvi/contracts';
import { thumbUrlOf } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { products, type StoredProduct } from './products.ts';

export const posEndpoints = [
  // Sorted by name, so that the product tiles keep their places at the counter.
  endpoint('GET /products/pos', {}, (call): PosProduct[] =>
    products.find(call.db, onSale(call), { order: 'name' }).map(posProductFor(call)),
  ),

  endpoint('GET /products/lookup', { query: productLookupQuerySchema }, (call): CodeMatch => {
    const wanted = codeKey(call.query.code);
    const asked = { ...onSale(call), codeKeys: { lists: wanted } };
    const product = wanted === '' ? undefined : products.first(call.db, asked, { order: 'name' });
    if (!product) throw refuse.notFound('Produto não encontrado.');
    return { product: posProductFor(call)(product), variantId: variantIdOfCode(product, wanted) };
  }),
];

const onSale = ({ storeId }: Call) => ({ companyId: storeId, isListed: true, isActive: true });

/**
 * Returns a function that converts products for the counter. Without costs, because browsers keep the list in their
 * cache, where the next user of the device could read it.
 */
function posProductFor({ db }: Call): (product: StoredProduct) => PosProduct {
  return (product) => ({
    id: product.id,
    name: product.name,
    code: product.code,
    barcode: product.barcode,
    priceCents: product.priceCents,
    promoPriceCents: promotionPriceCents(product),
    unit: product.unit,
    categoryId: product.categoryId,
    isFeatured: product.isFeatured,
    manageStock: product.manageStock,
    stock: product.stock,
    thumbUrl: thumbUrlOf(db, product.mediaIds),
    optionNames: product.options.map(({ name }) => name),
    variants: product.variants.map(({ options, minStock, costCents, ...variant }) => ({
      ...variant,
      values: product.options.flatMap(({ name }) => options[name] ?? []),
    })),
  });
}
