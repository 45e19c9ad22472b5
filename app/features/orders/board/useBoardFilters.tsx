/*
 * Keeps the board's tab and filters in the URL and turns them into one list query. The filter
 * table below holds, for each URL value, both what the menu shows and the query fields it stands
 * for. The hook reads the parameters, drops values it does not know, and returns the state
 * together with its setters.
 */
import type { FilterOption } from '@torvi/ui';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import Globe from '~icons/ph/globe';
import Moped from '~icons/ph/moped';
import Package from '~icons/ph/package';
import Storefront from '~icons/ph/storefront';
import type { OrderFilters } from '../api/orders.ts';
import { type BoardTabName, boardTabNames, boardTabs } from './boardTabs.ts';

/** Filters of the board. The keys are the names of the query parameters. */
export const boardFilters = {
  origem: {
    label: 'Origem',
    options: [
      {
        value: 'catalogo',
        label: 'Catálogo online',
        icon: <Globe />,
        query: { source: 'catalog' },
      },
      { value: 'pdv', label: 'PDV', icon: <Storefront />, query: { source: 'pos' } },
    ],
  },
  pagamento: {
    label: 'Pagamento',
    options: [
      { value: 'pago', label: 'Pago', query: { payment: 'paid' } },
      {
        value: 'aguardando',
        label: 'Aguardando pagamento online',
        query: { payment: 'awaiting' },
      },
      { value: 'a-receber', label: 'A receber', query: { payment: 'due' } },
    ],
  },
  entrega: {
    label: 'Entrega',
    options: [
      { value: 'retirada', label: 'Retirada', icon: <Storefront />, query: { delivery: 'pickup' } },
      { value: 'motoboy', label: 'Motoboy', icon: <Moped />, query: { delivery: 'local' } },
      { value: 'correios', label: 'Correios', icon: <Package />, query: { delivery: 'shipping' } },
    ],
  },
} as const satisfies Record<
  string,
  { label: string; options: (FilterOption<string> & { query: OrderFilters })[] }
>;

type FilterName = keyof typeof boardFilters;
export const boardFilterNames = Object.keys(boardFilters) as FilterName[];

export type BoardFilters = ReturnType<typeof useBoardFilters>;

export function useBoardFilters() {
  const [params, change] = useQueryParams();
  const { text, setText, search } = useSearchText();

  const wantedTab = params.get('status');
  // An unknown or missing status falls back to the "all" tab.
  const tab: BoardTabName = boardTabNames.find((name) => name === wantedTab) ?? 'all';
  // A value that matches no option yields an empty array, which flatMap removes, so a mistyped URL
  // neither filters nor counts as filtered.
  const chosen = boardFilterNames.flatMap(
    (name) => boardFilters[name].options.find(({ value }) => value === params.get(name)) ?? [],
  );

  // With ?status=ready&entrega=motoboy and no search, the query becomes sort "recent", delivery
  // "local", view "orders" and status "ready". The tab is spread last, so its fields would win
  // over a filter that set the same ones.
  return {
    tab,
    // The default tab is passed as null instead of being written out as "all".
    setTab: (next: BoardTabName) => change({ status: next === 'all' ? null : next }),
    set: (name: FilterName, value: string | null) => change({ [name]: value }),
    valueOf: (name: FilterName) => params.get(name),
    isFiltered: chosen.length > 0,
    // Nulls the filter parameters in a single change. The tab and the search text are left alone.
    clear: () => change(Object.fromEntries(boardFilterNames.map((name) => [name, null]))),
    text,
    setText,
    search,
    query: {
      sort: 'recent',
      ...(search && { q: search }),
      ...Object.assign({}, ...chosen.map(({ query }) => query)),
      ...boardTabs[tab].query,
    } satisfies OrderFilters,
  };
}
