import type { PosProduct } from '@torvi/contracts';
import { useSearchParams } from 'react-router';
import { usePermission } from '#core/session/usePermission.ts';
import { usePosProducts } from '../../api/catalog.ts';
import type { CartLine } from '../../cart/sale.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import { ProductGrid } from '../../tiles/ProductGrid.tsx';
import type { ProductSearch } from '../useProductSearch.ts';
import { NoProducts } from './NoProducts.tsx';
import { ProductsLoading } from './ProductsLoading.tsx';
import { ResultsStart } from './ResultsStart.tsx';
import { TutorialBanner } from './TutorialBanner.tsx';

interface ProductAreaProps {
  search: ProductSearch;
  /** The result that the keyboard is at; -1 while it is elsewhere. */
  activeIndex: number;
  onPick: (product: PosProduct, element: HTMLElement) => void;
  onCreate: () => void;
}

/** The goods on the counter. */
export function ProductArea({ search, activeIndex, onPick, onCreate }: ProductAreaProps) {
  'use memo';
  const products = usePosProducts();
  const lines = useCartStore((cart) => cart.lines);
  const view = useCartStore((cart) => cart.view);
  const canCreate = usePermission('products.manage');
  const [params, setParams] = useSearchParams();

  return (
    <>
      {params.get('tutorial') === '1' && (
        <TutorialBanner
          step={lines.length > 0 ? 2 : 1}
          onClose={() => setParams({}, { replace: true, preventScrollReset: true })}
        />
      )}
      <ResultsStart filter={search.resultsFilter} />
      {products.isLoading || (products.isPlaceholderData && search.results.length === 0) ? (
        <ProductsLoading />
      ) : search.results.length === 0 ? (
        <NoProducts
          isTextSearch={search.isTextSearch}
          hasProducts={(products.data ?? []).length > 0}
          onCreate={canCreate ? onCreate : undefined}
        />
      ) : (
        <ProductGrid
          products={search.results}
          view={view}
          inCart={quantitiesByProduct(lines)}
          activeIndex={activeIndex}
          onPick={onPick}
          canCreate={canCreate && !search.isTextSearch}
          onQuickCreate={onCreate}
        />
      )}
    </>
  );
}

function quantitiesByProduct(lines: readonly CartLine[]): ReadonlyMap<string, number> {
  const quantities = new Map<string, number>();
  for (const { productId, quantity } of lines) {
    if (productId) quantities.set(productId, (quantities.get(productId) ?? 0) + quantity);
  }
  return quantities;
}
