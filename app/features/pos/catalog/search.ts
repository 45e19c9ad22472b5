import {
  type CodeMatch,
  codeKey,
  normalizeSearch,
  type PosProduct,
  variantIdOfCode,
} from '@torvi/contracts';

export interface ProductFilter {
  /** Search text: part of a name, or a whole code. */
  q: string;
  /** `all`, `featured` or a category id. */
  category: string;
}

interface SearchableProduct {
  name: string;
  /** Codes of the product and of its variants, normalised for comparison. */
  codes: string[];
}

const searchable = new WeakMap<PosProduct, SearchableProduct>();

/**
 * Returns the products of the category whose name contains the text or whose code equals it. The order stays the same.
 */
export function filterPosProducts(
  products: readonly PosProduct[],
  { q, category }: ProductFilter,
): readonly PosProduct[] {
  // Returns early, so that opening the selling screen doesn't have to normalise all product names.
  if (q.trim() === '' && category === 'all') return products;
  const text = normalizeSearch(q);
  const code = codeKey(q);
  return products.filter((product) => {
    const { name, codes } = searchableForm(product);
    return isInCategory(product, category) && (name.includes(text) || codes.includes(code));
  });
}

/**
 * Returns the first product that has this code. `variantId` is null if the code belongs to the product itself or to
 * several of its variants.
 */
export function findProductByCode(
  products: readonly PosProduct[],
  code: string,
): CodeMatch | undefined {
  const wanted = codeKey(code);
  const product = products.find((each) => searchableForm(each).codes.includes(wanted));
  if (wanted === '' || !product) return undefined;
  return { product, variantId: variantIdOfCode(product, code) };
}

function isInCategory(product: PosProduct, category: string): boolean {
  if (category === 'all') return true;
  return category === 'featured' ? product.isFeatured : product.categoryId === category;
}

/**
 * Returns the product's name and codes, normalised for searching. They are cached per product, since normalising
 * thousands of names at every key press would be too slow.
 */
function searchableForm(product: PosProduct): SearchableProduct {
  let form = searchable.get(product);
  if (!form) {
    const { name, barcode, code, variants } = product;
    const codes = [barcode, code, ...variants.flatMap((variant) => [variant.barcode, variant.sku])];
    form = { name: normalizeSearch(name), codes: codes.map(codeKey).filter(Boolean) };
    searchable.set(product, form);
  }
  return form;
}
