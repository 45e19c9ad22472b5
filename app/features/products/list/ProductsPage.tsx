import { formatInteger } from '@torvi/contracts';
import { ListSkeleton, lateScreen, lateSheet, PageTabs } from '@torvi/ui';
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

const StockTab = lateScreen(
  async () => (await import('../stock/StockTab.tsx')).StockTab,
  <ListSkeleton rows={8} />,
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
  const [tab, setTab] = useSearchParamState<Tab>('aba', 'itens', ['estoque']);
  const [isCreating, setCreating] = useState(false);
  const [isImporting, setImporting] = useState(false);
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
        <StockTab />
      ) : (
        <ProductItemsTab onQuickCreate={() => setCreating(true)} />
      )}

      {canManage && <QuickCreateProductSheet open={isCreating} onOpenChange={setCreating} />}
      <ImportSheet open={isImporting} onOpenChange={setImporting} />
    </PageScaffold>
  );
}
