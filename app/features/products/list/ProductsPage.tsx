import { formatInteger } from '@torvi/contracts';
import { ListSkeleton, PageTabs } from '@torvi/ui';
import { lazy, Suspense, useState } from 'react';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProductCount } from '../api/products.ts';
import { CountFailure } from './CountFailure.tsx';
import { NoProductsYet } from './NoProductsYet.tsx';
import { ProductItemsTab } from './ProductItemsTab.tsx';
import { ProductsActions } from './ProductsActions.tsx';
import { QuickCreateProductSheet } from './QuickCreateProductSheet.tsx';

const StockTab = lazy(async () => ({ default: (await import('../stock/StockTab.tsx')).StockTab }));
const ImportSheet = lazy(async () => ({
  default: (await import('../import/ImportSheet.tsx')).ImportSheet,
}));

type Tab = 'itens' | 'estoque';
const tabs: { value: Tab; label: string }[] = [
  { value: 'itens', label: 'Itens' },
  { value: 'estoque', label: 'Estoque' },
];

export function ProductsPage() {
  const canManage = usePermission('products.manage');
  const count = useProductCount();
  const [tab, setTab] = useSearchParamState<Tab>('aba', 'itens', ['estoque']);
  const [isCreating, setCreating] = useState(false);
  // Undefined until it is first asked for: its code is fetched then.
  const [isImporting, setImporting] = useState<boolean>();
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
      {/* While the count is on its way, the list comes as well: most shops have products. */}
      {count.isLoadingError ? (
        <CountFailure error={count.error} onRetry={count.refetch} />
      ) : isEmpty ? (
        <NoProductsYet onImport={openImport} />
      ) : tab === 'estoque' ? (
        <Suspense fallback={<ListSkeleton rows={8} />}>
          <StockTab />
        </Suspense>
      ) : (
        <ProductItemsTab onQuickCreate={() => setCreating(true)} />
      )}

      {canManage && <QuickCreateProductSheet open={isCreating} onOpenChange={setCreating} />}
      {isImporting !== undefined && (
        <Suspense>
          <ImportSheet open={isImporting} onOpenChange={setImporting} />
        </Suspense>
      )}
    </PageScaffold>
  );
}
