/*
 * Builds a short description from category, variants and visibility, such as "Sem categoria ·
 * Inativo · Fora do catálogo" for a hidden, inactive product without category or variants.
 */
import { countLabel, joined, type ProductListItem, titleCaseIfAllCaps } from '@torvi/contracts';

type Described = Pick<
  ProductListItem,
  'categoryName' | 'hasVariants' | 'variantsCount' | 'isActive' | 'showInCatalog'
>;

/** Returns the line below a product's name: "Leggings · 15 variações". */
export function productSubtitle(product: Described): string {
  const { categoryName, hasVariants, variantsCount, isActive, showInCatalog } = product;
  // Parts that don't apply are false and leave no separator behind.
  return joined(' · ', [
    categoryName ? titleCaseIfAllCaps(categoryName) : 'Sem categoria',
    hasVariants && countLabel(variantsCount, 'variação', 'variações'),
    !isActive && 'Inativo',
    !showInCatalog && 'Fora do catálogo',
  ]);
}
