/** Products to analyse: one product, one category or, without an id, the whole shop. */
export interface GridScope {
  productId?: string | undefined;
  categoryId?: string | undefined;
}

export function gridScopeFromParams(params: URLSearchParams): GridScope {
  const productId = params.get('produto');
  const categoryId = params.get('categoria');
  if (productId) return { productId };
  return categoryId ? { categoryId } : {};
}

export const gridPackSizes = [6, 12, 18, 24, 36] as const;
export const usualPackSize = 12;

export const packSizeFromParams = (params: URLSearchParams) =>
  gridPackSizes.find((size) => size === Number(params.get('pacote'))) ?? usualPackSize;
