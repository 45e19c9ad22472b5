/*
 * Shows what the current search finds: the product grid, or in its place an error, a loading state
 * or an empty state. Text, category and highlight come from the shared `ProductSearch` store, and
 * the products from `usePosProducts`; both meet in `filterPosProducts`. Picks and new products are
 * reported to the caller, while the search in all categories is written straight back to the
 * store. `ResultsStart` sits above the results and scrolls back to them when the filter object is
 * replaced.
 */
import type { PosProduct } from '@torvi/contracts';
import { late, Skeleton, useIsDesktop } from '@torvi/ui';
import { useDeferredValue, useEffect, useLayoutEffect, useRef } from 'react';
import { useSearchParams } from 'react-router';
import { useStore } from 'zustand';
import { LoadError } from '#core/page/LoadError.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { usePosProducts } from '../../api/catalog.ts';
import type { CartLine } from '../../cart/sale.ts';
import { useCartStore } from '../../cart/useCartStore.ts';
import { filterPosProducts } from '../../catalog/search.ts';
import { ProductGrid } from '../../tiles/ProductGrid.tsx';
import { viewClasses } from '../../tiles/viewClasses.ts';
import { type ProductSearch, searchFor } from '../productSearch.ts';
import { NoProducts } from './NoProducts.tsx';

const TutorialBanner = late(async () => (await import('./TutorialBanner.tsx')).TutorialBanner);

/**
 * One shared array instead of a new `[]` per render, so that `products` keeps its identity while
 * there is no data.
 */
const none: never[] = [];
/**
 * Holds no `q`, so `searchFor(search, inAll)` changes the category and keeps the typed text.
 */
const inAll = { category: 'all' };

interface ProductAreaProps {
  search: ProductSearch;
  onPick: (product: PosProduct, element: HTMLElement) => void;
  onCreate: () => void;
}

export function ProductArea({ search, onPick, onCreate }: ProductAreaProps) {
  'use memo';
  const isDesktop = useIsDesktop();
  // Deferred, so that typing never waits for the search or for drawing the results.
  const { q, category, activeIndex, hasFocus } = useDeferredValue(useStore(search));
  const list = usePosProducts();
  const products = list.data ?? none;
  // `ResultsStart` compares this object by identity. It relies on the memoization requested by
  // 'use memo': a new object at each render would also scroll back when only the highlight or the
  // cart changes.
  const filter = { q, category };
  const results = filterPosProducts(products, filter);
  const isTextSearch = q.trim() !== '';
  // Example: "caneca" finds nothing in the chosen category but one product in all of them, so the
  // button for searching everywhere is offered. If 'all' is already chosen, the second search is
  // just as empty and this stays false.
  const isInOtherCategory =
    results.length === 0 && isTextSearch && filterPosProducts(products, { q, ...inAll }).length > 0;
  const lines = useCartStore((cart) => cart.lines);
  const view = useCartStore((cart) => cart.view);
  const canCreate = usePermission('products.manage');
  const [params, setParams] = useSearchParams();

  // The order of the cases matters. Placeholder data without a match counts as loading, because
  // the real list is still on its way and "no products" could be wrong.
  return (
    <>
      {params.get('tutorial') === '1' && (
        <TutorialBanner
          step={lines.length > 0 ? 2 : 1}
          onClose={() => setParams({}, { replace: true, preventScrollReset: true })}
        />
      )}
      <ResultsStart filter={filter} />
      {list.isLoadingError ? (
        <LoadError
          title="Não foi possível carregar os produtos"
          error={list.error}
          onRetry={list.refetch}
        />
      ) : list.isLoading || (list.isPlaceholderData && results.length === 0) ? (
        <ProductsLoading />
      ) : results.length === 0 ? (
        <NoProducts
          isTextSearch={isTextSearch}
          hasProducts={products.length > 0}
          onSearchAll={isInOtherCategory ? () => searchFor(search, inAll) : undefined}
          onCreate={canCreate ? onCreate : undefined}
        />
      ) : (
        <ProductGrid
          products={results}
          view={view}
          inCart={quantitiesByProduct(lines)}
          activeIndex={isDesktop && hasFocus ? activeIndex : -1}
          onPick={onPick}
          canCreate={canCreate && !isTextSearch}
          onQuickCreate={onCreate}
        />
      )}
    </>
  );
}

/** Scrolls back to the first result when the search text or category changes. */
function ResultsStart({ filter }: { filter: object }) {
  const start = useRef<HTMLDivElement>(null);
  // Starts with the first filter, so that mounting doesn't scroll.
  const shown = useRef(filter);
  // Set by a scroll listener, because reading the scroll position at every key press would force a new layout.
  const isScrolled = useRef(false);

  useEffect(() => {
    const note = ({ target }: Event) => {
      // Only scrolling of something that contains the results counts, not that of a list elsewhere
      // on the page.
      if (target instanceof Node && target.contains(start.current)) isScrolled.current = true;
    };
    // Scroll events of elements don't bubble, so the window hears them only in the capture phase.
    addEventListener('scroll', note, { capture: true, passive: true });
    return () => removeEventListener('scroll', note, { capture: true });
  }, []);

  // A layout effect runs before the browser paints, so new results don't appear at the old scroll
  // position first.
  useLayoutEffect(() => {
    if (shown.current !== filter && isScrolled.current) {
      start.current?.scrollIntoView();
      isScrolled.current = false;
    }
    shown.current = filter;
  }, [filter]);

  // The large scroll margin makes sure that the header above the results is in view too.
  return <div ref={start} className="scroll-mt-96" />;
}

const places = Array.from({ length: 12 }, (_, place) => place);

function ProductsLoading() {
  return (
    <div role="status" aria-label="Carregando produtos" className={`${viewClasses.grid} gap-y-4`}>
      {places.map((place) => (
        <div key={place} className="space-y-2">
          <Skeleton className="aspect-square rounded-xl" />
          <Skeleton className="h-3.5 w-4/5" />
          <Skeleton className="h-4 w-3/5" />
        </div>
      ))}
    </div>
  );
}

/**
 * Adds up the lines of the same product: 2 of size M and 1 of size G give 3 on its tile. Lines
 * without a product id have no tile and are skipped.
 */
function quantitiesByProduct(lines: readonly CartLine[]): ReadonlyMap<string, number> {
  const quantities = new Map<string, number>();
  for (const { productId, quantity } of lines) {
    if (productId) quantities.set(productId, (quantities.get(productId) ?? 0) + quantity);
  }
  return quantities;
}
