import {
  type CodeMatch,
  codeKey,
  normalizeSearch,
  type PosProduct,
  variantIdOfCode,
} from '@torvi/contracts';

export interface ProductFilter {
  /** What was typed. */
  q: string;
  /** `all`, `featured` or the id of a category. */
  category: string;
}

interface SearchableProduct {
  name: string;
  /** Its own codes and those of its variants. */
  codes: string[];
}

const searchable = new WeakMap<PosProduct, SearchableProduct>();

/** The products whose name holds what was typed, or that carry it as a code, in their own order. */
export function filterPosProducts(
  products: readonly PosProduct[],
  { q, category }: ProductFilter,
): readonly PosProduct[] {
  // So the counter opens without a search.
  if (q.trim() === '' && category === 'all') return products;
  const text = normalizeSearch(q);
  const code = codeKey(q);
  return products.filter((product) => {
    const { name, codes } = searchableForm(product);
    return isInCategory(product, category) && (name.includes(text) || codes.includes(code));
  });
}

/** The first product that carries the code; its own codes go before those of its variants. */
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
 * Made once for each product, not at every key: thousands of names take too long for that. Products
 * that a refresh leaves as they were keep theirs.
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
