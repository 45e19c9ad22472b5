import { type CodeMatch, type PosProduct, productLookupQuerySchema } from '@torvi/contracts';
import { media } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { byName } from '../server/lists.ts';
import { refuse } from '../server/refusal.ts';
import { promotionCents } from './prices.ts';
import { products, type StoredProduct } from './products.ts';

/** The catalogue as the counter sells from it. */
export const posEndpoints = [
  endpoint('GET /products/pos', {}, (call): PosProduct[] => {
    const toPosProduct = posProductFor(call);
    return productsOnSale(call).map(toPosProduct);
  }),

  endpoint('GET /products/lookup', { query: productLookupQuerySchema }, (call): CodeMatch => {
    const wanted = call.query.code.trim().toLowerCase();
    const isWanted = (code: string | null) => wanted !== '' && code?.toLowerCase() === wanted;
    for (const product of productsOnSale(call)) {
      const { code, barcode, variants } = product;
      const isOwn = isWanted(barcode) || isWanted(code);
      const variant = variants.find((each) => isWanted(each.barcode) || isWanted(each.sku));
      if (!isOwn && !variant) continue;
      const variantId = isOwn ? null : (variant?.id ?? null);
      return { product: posProductFor(call)(product), variantId };
    }
    throw refuse.notFound('Produto não encontrado.');
  }),
];

/** By name: the tiles keep their places from one sale to the next. */
function productsOnSale({ db, storeId }: Call): StoredProduct[] {
  return products
    .ofStore(db, storeId)
    .filter(({ isActive, deletedAt }) => isActive && deletedAt === null)
    .sort(byName);
}

/** Devices keep the whole list, so costs go only to those who may see them. */
function posProductFor(call: Call): (product: StoredProduct) => PosProduct {
  const seesCosts = call.can('products.view_cost');
  const costOf = ({ costCents }: { costCents: number | null }) => (seesCosts ? costCents : null);
  return (product) => ({
    id: product.id,
    name: product.name,
    code: product.code,
    barcode: product.barcode,
    priceCents: product.priceCents,
    promoPriceCents: promotionCents(product),
    costCents: costOf(product),
    unit: product.unit,
    categoryId: product.categoryId,
    isFeatured: product.isFeatured,
    manageStock: product.manageStock,
    stock: product.stock,
    thumbUrl: media.get(call.db, product.mediaIds[0])?.thumbUrl ?? null,
    variants: product.variants.map(({ options, minStock, ...variant }) => ({
      ...variant,
      costCents: costOf(variant),
    })),
  });
}
