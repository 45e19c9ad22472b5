/*
 * Shows the result of the purchase list: a summary line, then the rows, or a text that explains
 * why there are none. The page owns the query and the filters and passes both in, so the summary,
 * the rows and the empty text describe the same request. `ReadList` receives the skeleton, the
 * empty state and a function that renders the purchases.
 */
import { countLabel, formatMoney } from '@torvi/contracts';
import { Button, EmptyState, ListSkeleton, Skeleton, useIsDesktop } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import { purchaseStatusMeta } from '#core/stock/statuses.tsx';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import type { usePurchaseList } from '../api/purchases.ts';
import { PurchaseList, PurchaseTable } from './PurchaseRows.tsx';
import type { PurchaseFilterState } from './usePurchaseFilters.ts';

interface FoundPurchasesProps {
  list: ReturnType<typeof usePurchaseList>;
  filters: PurchaseFilterState;
  /**
   * If false, the empty state has no button to clear the filters, because there is nothing to
   * clear.
   */
  isNarrowed: boolean;
}

export function FoundPurchases({ list, filters, isNarrowed }: FoundPurchasesProps) {
  // Both components take the same props, so they can be swapped here. The name needs its capital
  // letter, or JSX would read it as an HTML tag.
  const Rows = useIsDesktop() ? PurchaseTable : PurchaseList;
  return (
    <>
      {!list.isLoadingError && <Summary list={list} filters={filters} />}
      <ReadList
        bleed
        list={list}
        what="as compras"
        skeleton={<ListSkeleton rows={5} avatar={false} />}
        empty={
          <EmptyState
            compact
            icon={<MagnifyingGlass />}
            {...emptyTexts(filters)}
            actions={
              isNarrowed && (
                <Button variant="outline" onClick={filters.clearAll}>
                  Limpar filtros
                </Button>
              )
            }
          />
        }
      >
        {(purchases) => <Rows purchases={purchases} today={filters.today} />}
      </ReadList>
    </>
  );
}

/** Shows how many purchases match the filters, and their total cost. */
function Summary({ list, filters }: Pick<FoundPurchasesProps, 'list' | 'filters'>) {
  // The totals are read from the first page and cover the whole result, so loading more pages
  // doesn't change them. Until they arrive, a skeleton takes their place.
  const totals = list.data?.pages[0]?.totals;
  return (
    <p className="text-label text-ink-2 tabular-nums max-lg:px-4">
      {totals ? (
        <>
          {countLabel(totals.count, 'compra', 'compras')}
          {' · '}
          <span className="font-semibold text-ink">{formatMoney(totals.totalCents)}</span>
          {!filters.status && ' · sem as canceladas'}
        </>
      ) : (
        <Skeleton className="my-0.5 h-4 w-52" />
      )}
    </p>
  );
}

/**
 * The search text goes first: with both a search and a status, only the search is named, since it
 * is the likelier reason for an empty list.
 */
function emptyTexts({ search, status }: PurchaseFilterState) {
  if (search) {
    return {
      title: 'Nenhuma compra encontrada',
      description: `Nada com "${search}". Busque pelo número, pela nota ou pelo fornecedor.`,
    };
  }
  return {
    title: status
      ? `Nenhuma compra em "${purchaseStatusMeta[status].plural}"`
      : 'Nenhuma compra neste filtro',
    description: 'Mude o período ou o fornecedor para ver outras.',
  };
}
