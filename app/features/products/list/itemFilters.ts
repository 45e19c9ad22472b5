import type { ProductFilters } from '../api/keys.ts';

type Sort = NonNullable<ProductFilters['sort']>;

export const productSortOptions = [
  { value: 'name', label: 'Nome (A-Z)' },
  { value: 'best_sellers', label: 'Mais vendidos' },
  { value: 'recent', label: 'Mais recentes' },
  { value: 'price_asc', label: 'Menor preço' },
  { value: 'price_desc', label: 'Maior preço' },
] as const satisfies readonly { value: Sort; label: string }[];

export type ProductSort = (typeof productSortOptions)[number]['value'];

/**
 * Filters for products with missing data, by their name in the URL. Only links on other screens turn them on; the
 * product list can only remove them.
 */
export const missingDataFilters = {
  'sem-custo': {
    missing: 'cost',
    label: 'Sem custo',
    hint: 'Sem o custo, a margem e a matriz de produtos ficam incompletas.',
    emptyTitle: 'Todos os produtos têm custo',
    emptyText: 'Nenhum produto ativo está sem custo no cadastro ou nas variações.',
  },
  'sem-foto': {
    missing: 'photo',
    label: 'Sem foto',
    hint: 'Peça com foto vende mais no catálogo.',
    emptyTitle: 'Todos os produtos do catálogo têm foto',
    emptyText: 'Nenhum produto visível no catálogo está sem foto.',
  },
} as const;

export type MissingDataKey = keyof typeof missingDataFilters;
export type MissingDataFilter = (typeof missingDataFilters)[MissingDataKey];
