import type { Product } from '@torvi/contracts';
import { media } from '../media/media.ts';
import type { Call } from '../server/call.ts';
import { suppliers } from '../suppliers/suppliers.ts';
import { categories } from './categories.ts';
import type { StoredProduct } from './products.ts';

export function productRecord(call: Call, stored: StoredProduct): Product {
  const { companyId, isActive, mediaIds, formerPrices, soldQty, createdAt, deletedAt, ...product } =
    stored;
  const { db } = call;
  const seesCosts = call.can('products.view_cost');
  const images = mediaIds.flatMap((mediaId) => {
    const image = media.get(db, mediaId);
    return image ? [{ id: mediaId, mediaId, url: image.url, thumbUrl: image.thumbUrl }] : [];
  });
  return {
    ...product,
    costCents: seesCosts ? product.costCents : null,
    lastCostCents: seesCosts ? product.lastCostCents : null,
    categoryName: categories.get(db, product.categoryId)?.name ?? null,
    supplierName: suppliers.get(db, product.supplierId)?.name ?? null,
    thumbUrl: images[0]?.thumbUrl ?? null,
    variants: product.variants.map((variant) =>
      seesCosts ? variant : { ...variant, costCents: null },
    ),
    images,
  };
}
