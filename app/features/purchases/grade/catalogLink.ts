import type { Product, ProductListItem, ProductVariant } from '@torvi/contracts';
import { inProductUnit, splitLine } from '../items/changeLines.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** Product of the store that a purchase line is linked to, with its variant if it has any. */
export interface CatalogLink {
  productId: string;
  productName: string;
  productCode: string | null;
  thumbUrl: string | null;
  productHasVariants: boolean;
  productUnit: string;
  variantId: string | null;
  variantName: string | null;
  variantSku: string | null;
}

export function linkTo(product: ProductListItem | Product, variant?: ProductVariant): CatalogLink {
  return {
    productId: product.id,
    productName: product.name,
    productCode: product.code,
    thumbUrl: ('images' in product && product.images[0]?.thumbUrl) || product.thumbUrl,
    productHasVariants:
      'hasVariants' in product ? product.hasVariants : product.variants.length > 0,
    productUnit: product.unit,
    variantId: variant?.id ?? null,
    variantName: variant?.name ?? null,
    variantSku: variant?.sku ?? null,
  };
}

/**
 * Links a line to a product, and converts the quantity to the product's unit if possible. If a part of the line has
 * already been received, only the rest is linked, as a new line.
 */
export function linkLine(line: PurchaseDraftLine, link: CatalogLink): PurchaseDraftLine[] {
  const { variantSku, ...linked } = link;
  const isSame = line.productId === link.productId && line.variantId === link.variantId;
  if (!isSame && line.receivedQty > 0 && line.receivedQty < line.quantity) {
    const [arrived, rest] = splitLine(line);
    return [arrived, ...linkLine(rest, link)];
  }
  const goods = { ...line, ...linked, productCode: variantSku ?? link.productCode };
  return [inProductUnit(goods, link.productUnit)];
}
