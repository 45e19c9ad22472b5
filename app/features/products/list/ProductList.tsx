/*
 * Renders each product as a row that links to its page, with the star beside the link.
 * `ProductList` passes the shared props on to each `ProductRow` unchanged, which lets the memoised
 * rows skip rendering when the list grows by a page. What a row says about price, stock and
 * category comes from helpers that the desktop table uses too.
 */
import { type ProductListItem, stockStatusOf } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { StockBadge } from '../shared/StockBadge.tsx';
import { FavoriteStar } from './FavoriteStar.tsx';
import { ProductPrice } from './ProductPrice.tsx';
import { productSubtitle } from './productSubtitle.ts';

interface RowProps {
  product: ProductListItem;
  canManage: boolean;
  /**
   * Must stay the same function between renders, or the memo of the rows has no effect.
   */
  onToggleFavorite: (id: string) => void;
}

/** Lists the products on phones and tablets. */
export function ProductList({
  items,
  ...row
}: Omit<RowProps, 'product'> & { items: readonly ProductListItem[] }) {
  return (
    <div className="border-t border-line bg-surface">
      <RowBlocks rows={items} as="ul" rowHeight={82}>
        {(product) => <ProductRow key={product.id} product={product} {...row} />}
      </RowBlocks>
    </div>
  );
}

// Memoised, because hundreds of rows may be on the page: a row re-renders only when its own product changes.
const ProductRow = memo(function ProductRow({ product, canManage, onToggleFavorite }: RowProps) {
  const { id, name, thumbUrl, isActive } = product;
  // The star stands outside the link, because a button inside a link is invalid HTML and a tap on
  // it could open the product. `ProductList.test.tsx` relies on the text block being the link's
  // last child, with one child for each line.
  return (
    <li className="flex items-center border-b border-line pr-1">
      <Link
        to={paths.product(id)}
        className="flex min-w-0 grow items-center gap-3 py-2.25 pl-3 -outline-offset-2 active:bg-surface-2"
      >
        <Thumbnail name={name} src={thumbUrl} size={54} />
        <span className="min-w-0 grow">
          <span className={cx('line-clamp-2 font-medium', !isActive && 'text-ink-3')}>{name}</span>
          <span className="cut block text-caption text-ink-3">{productSubtitle(product)}</span>
          <span className="mt-px flex flex-wrap items-center gap-x-2">
            <ProductPrice product={product} />
            <StockBadge status={stockStatusOf(product)} />
          </span>
        </span>
      </Link>
      <FavoriteStar product={product} canManage={canManage} onToggle={onToggleFavorite} />
    </li>
  );
});
