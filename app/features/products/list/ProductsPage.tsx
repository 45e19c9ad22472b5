/*
 * Shows the product page and lets the product count decide what fills it: a failure with a retry,
 * an invitation to add the first product, or the selected tab. The selected tab lives in the URL,
 * while the open states of both sheets live here, because they are opened from different children.
 * The header and the empty page share one function that opens the import.
 */
import { formatInteger } from '@torvi/contracts';
import { Card, ListSkeleton, lateScreen, lateSheet, PageTabs, Skeleton } from '@torvi/ui';
import { useState } from 'react';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProductCount } from '../api/products.ts';
import { CountFailure } from './CountFailure.tsx';
import { NoProductsYet } from './NoProductsYet.tsx';
import { ProductItemsTab } from './ProductItemsTab.tsx';
import { ProductsActions } from './ProductsActions.tsx';
import { QuickCreateProductSheet } from './QuickCreateProductSheet.tsx';

/**
 * The code of the tab is loaded separately from this page. `StockTabSkeleton` can be used here
 * although it is declared further down, because function declarations are hoisted.
 */
const StockTab = lateScreen(
  async () => (await import('../stock/StockTab.tsx')).StockTab,
  <StockTabSkeleton />,
);
const ImportSheet = lateSheet(async () => (await import('../import/ImportSheet.tsx')).ImportSheet);

type Tab = 'itens' | 'estoque';
const tabs: { value: Tab; label: string }[] = [
  { value: 'itens', label: 'Itens' },
  { value: 'estoque', label: 'Estoque' },
];

export function ProductsPage() {
  const canManage = usePermission('products.manage');
  const count = useProductCount();
  // Kept in the URL as `aba`, so a link can open the stock tab directly; 'itens' is the fallback.
  const [tab, setTab] = useSearchParamState<Tab>('aba', 'itens', ['estoque']);
  const [isCreating, setCreating] = useState(false);
  const [isImporting, setImporting] = useState(false);
  // True only for a loaded count of 0. While the count is undefined, this is false, so the tabs
  // and the list are shown instead of the empty page. The title treats 0 and undefined alike and
  // shows no number for either.
  const isEmpty = count.data === 0;
  const openImport = () => setImporting(true);

  return (
    <PageScaffold
      title={count.data ? `Produtos (${formatInteger(count.data)})` : 'Produtos'}
      width="xl"
      bleed
      actions={<ProductsActions isShopEmpty={isEmpty} onImport={openImport} />}
      header={!isEmpty && <PageTabs value={tab} onValueChange={setTab} tabs={tabs} />}
    >
      {/* The list is shown while the number of products is still loading, because most stores have products. */}
      {count.isLoadingError ? (
        <CountFailure error={count.error} onRetry={count.refetch} />
      ) : isEmpty ? (
        <NoProductsYet onImport={openImport} />
      ) : tab === 'estoque' ? (
        <StockTab />
      ) : (
        <ProductItemsTab onQuickCreate={() => setCreating(true)} />
      )}

      {canManage && <QuickCreateProductSheet open={isCreating} onOpenChange={setCreating} />}
      <ImportSheet open={isImporting} onOpenChange={setImporting} />
    </PageScaffold>
  );
}

/** Shows a skeleton of the stock tab while its code is loading. */
function StockTabSkeleton() {
  return (
    <div className="grid grid-cols-1 gap-3 lg:px-6 lg:py-4">
      <div className="mb-10.5 flex gap-2 px-3 pt-3 lg:p-0">
        <Skeleton className="h-11 grow rounded-lg lg:max-w-104" />
        <Skeleton className="size-11 rounded-lg lg:w-48" />
      </div>
      <Card className="max-lg:rounded-none max-lg:border-x-0">
        <ListSkeleton rows={8} />
      </Card>
    </div>
  );
}
