/*
 * Maps each board tab to its label, its list query and the count shown beside it. The tab type and
 * the list of names are derived from this one object, so a new entry extends all three.
 */
import type { OrderCounts } from '@torvi/contracts';
import type { OrderFilters } from '../api/orders.ts';

interface BoardTab {
  label: string;
  query: OrderFilters;
  /** Field of `OrderCounts` with the number of orders in this tab. */
  count: keyof OrderCounts;
}

/**
 * The keys double as values of the "status" URL parameter, so renaming one breaks saved links.
 */
export const boardTabs = {
  all: { label: 'Todos', query: { view: 'orders' }, count: 'active' },
  open: { label: 'Novos', query: { view: 'orders', status: 'open' }, count: 'open' },
  confirmed: {
    label: 'Confirmados',
    query: { view: 'orders', status: 'confirmed' },
    count: 'confirmed',
  },
  in_progress: {
    label: 'Em preparação',
    query: { view: 'orders', status: 'in_progress' },
    count: 'in_progress',
  },
  ready: { label: 'Prontos', query: { view: 'orders', status: 'ready' }, count: 'ready' },
  shipped: { label: 'Enviados', query: { view: 'orders', status: 'shipped' }, count: 'shipped' },
  conditional: {
    label: 'Condicional',
    query: { view: 'conditional', status: 'open' },
    count: 'conditional',
  },
} as const satisfies Record<string, BoardTab>;

export type BoardTabName = keyof typeof boardTabs;
/**
 * Object.keys keeps the order of the entries, which therefore sets the order of the tabs.
 */
export const boardTabNames = Object.keys(boardTabs) as BoardTabName[];
