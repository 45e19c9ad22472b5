/*
 * Lists the choices for the stock list's status filter and sort order. useStockFilters takes the
 * accepted query values and the chip labels from these two arrays, so the `value` strings end up
 * in URLs, and changing one affects links that contain it.
 */
import type { StockFilters } from '../api/keys.ts';

interface Choice<Value> {
  value: Value;
  label: string;
  description?: string;
}

export type StockStatusFilter = NonNullable<StockFilters['filter']>;
export type StockSort = NonNullable<StockFilters['sort']>;

export const stockStatusFilters: readonly Choice<StockStatusFilter>[] = [
  { value: 'all', label: 'Todos' },
  { value: 'in_stock', label: 'Em estoque' },
  { value: 'low', label: 'Estoque baixo', description: 'No mínimo ou abaixo' },
  { value: 'out', label: 'Esgotados', description: 'Saldo zero ou negativo' },
  { value: 'unmanaged', label: 'Sem controle', description: 'Estoque desligado' },
];

export const stockSortOptions: readonly Choice<StockSort>[] = [
  { value: 'name', label: 'Nome (A-Z)' },
  { value: 'stock_asc', label: 'Menor estoque' },
  { value: 'stock_desc', label: 'Maior estoque' },
  { value: 'value_desc', label: 'Maior valor em estoque' },
];
