import type { Product, ProductListItem, ProductVariant } from '@torvi/contracts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** The product of the shop that a line of an invoice stands for, with its variant if it has any. */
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
    productHasVariants: variant !== undefined,
    productUnit: product.unit,
    variantId: variant?.id ?? null,
    variantName: variant?.name ?? null,
    variantSku: variant?.sku ?? null,
  };
}

/** What the invoice says of the line stays as it is, its unit and amounts too. */
export function linkLine(line: PurchaseDraftLine, link: CatalogLink): PurchaseDraftLine {
  const { variantSku, ...linked } = link;
  return { ...line, ...linked, productCode: variantSku ?? link.productCode };
}
