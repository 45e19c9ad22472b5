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
  /** How much of each product is in the cart, by its id. */
  inCart: ReadonlyMap<string, number>;
  onPick: (product: PosProduct, element: HTMLElement) => void;
  /** The result that the keyboard is at; -1 for none. It is kept in view. */
  activeIndex: number;
  onQuickCreate?: (() => void) | undefined;
  canCreate: boolean;
}

/** What can be sold, as pictures or as a list. */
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
