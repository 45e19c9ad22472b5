import {
  type CoverageStatus,
  coverageStatuses,
  coverageStatusMeta,
  entryOf,
  normalizeSearch,
  sumOf,
} from '@torvi/contracts';

/** Filter of the stock list: variants to buy again ("repor"), all variants ("todas"), or those with one status. */
export type CoverageFilter = 'repor' | 'todas' | CoverageStatus;
type Counts = Readonly<Record<CoverageStatus, number>>;

const restockStatuses: readonly CoverageStatus[] = ['ruptura', 'critico', 'atencao'];

/**
 * Names of the filters in URLs, with their alternative spellings. "parados" opens the list of products that don't sell.
 */
const names: Readonly<Record<string, CoverageFilter | 'parados'>> = {
  ruptura: 'ruptura',
  esgotado: 'ruptura',
  esgotados: 'ruptura',
  critico: 'critico',
  criticos: 'critico',
  atencao: 'atencao',
  ok: 'ok',
  excesso: 'excesso',
  repor: 'repor',
  reposicao: 'repor',
  urgentes: 'repor',
  todas: 'todas',
  todos: 'todas',
  parados: 'parados',
  parado: 'parados',
  capital: 'parados',
  capital_parado: 'parados',
};

export const parseStockFilter = (text: string | null) =>
  entryOf(names, normalizeSearch(text ?? ''));

/** Returns the default filter: the variants to buy again, or all variants if there are none. */
export const usualFilter = (counts: Counts): CoverageFilter =>
  countOf(counts, 'repor') > 0 ? 'repor' : 'todas';

export function matchesFilter(status: CoverageStatus, filter: CoverageFilter): boolean {
  if (filter === 'repor') return restockStatuses.includes(status);
  return filter === 'todas' || filter === status;
}

export const countOf = (counts: Counts, filter: CoverageFilter): number =>
  sumOf(
    coverageStatuses.filter((status) => matchesFilter(status, filter)),
    (status) => counts[status],
  );

export function titleOf(filter: CoverageFilter): string {
  if (filter === 'repor') return 'Para repor agora';
  return filter === 'todas' ? 'Todas as variações' : coverageStatusMeta[filter].label;
}
