import type { PosProduct } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import Plus from '~icons/ph/plus';
import type { PosView } from '../cart/cartOnDevice.ts';
import { NearRows } from './NearRows.tsx';
import { ProductRow } from './ProductRow.tsx';
import { ProductTile } from './ProductTile.tsx';
import { viewClasses } from './viewClasses.ts';

interface ProductGridProps {
  products: readonly PosProduct[];
  view: PosView;
  /** Quantities in the cart, by product id. */
  inCart: ReadonlyMap<string, number>;
  onPick: (product: PosProduct, element: HTMLElement) => void;
  /** Position of the product that is highlighted with the keyboard, and kept in view. -1: none. */
  activeIndex: number;
  onQuickCreate?: (() => void) | undefined;
  canCreate: boolean;
}

/** Shows products as tiles or as a list, optionally followed by a button to register a new one. */
export function ProductGrid({
  products,
  view,
  inCart,
  onPick,
  activeIndex,
  onQuickCreate,
  canCreate,
}: ProductGridProps) {
  'use memo';
  const Product = view === 'grid' ? ProductTile : ProductRow;
  const offersNew = canCreate && onQuickCreate !== undefined;

  return (
    <NearRows
      key={view}
      className={viewClasses[view]}
      count={products.length + (offersNew ? 1 : 0)}
      activeIndex={activeIndex}
    >
      {(from, to) => (
        <>
          {products.slice(from, to).map((product, index) => (
            <Product
              key={product.id}
              product={product}
              qty={inCart.get(product.id) ?? 0}
              isActive={from + index === activeIndex}
              onPick={onPick}
            />
          ))}
          {offersNew && to > products.length && <NewProduct view={view} onClick={onQuickCreate} />}
        </>
      )}
    </NearRows>
  );
}

function NewProduct({ view, onClick }: { view: PosView; onClick: () => void }) {
  const isTile = view === 'grid';
  return (
    <button
      type="button"
      onClick={onClick}
      className={cx(
        'text-label text-ink-2 hover:text-ink [&_svg]:size-6',
        isTile ? 'flex flex-col items-start gap-1.5' : 'flex h-17 items-center gap-3 px-3',
      )}
    >
      <span
        className={cx(
          'grid place-items-center border-[1.5px] border-dashed border-control text-ink-3',
          isTile ? 'aspect-square w-full rounded-xl' : 'size-11 rounded-lg',
        )}
      >
        <Plus aria-hidden="true" />
      </span>
      Cadastrar produto
    </button>
  );
}
