/*
 * Renders one product as a table row: star, name, codes and stock, then cost, price and actions if
 * they apply. When there is no room for a price column, the price moves under the name, so it is
 * shown exactly once at either width. Clicks on the row go to `followRowLink`, while the name is a
 * real link that also works with the keyboard. The order and conditions of the cells must match
 * the titles in `ProductTable`.
 */
import { type ProductListItem, stockStatusOf } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { followRowLink } from '#core/navigation/followRowLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { StockBadge } from '../shared/StockBadge.tsx';
import { stockStatusTones } from '../shared/stockStatus.ts';
import { FavoriteStar } from './FavoriteStar.tsx';
import { ProductPrice } from './ProductPrice.tsx';
import { ProductRowActions } from './ProductRowActions.tsx';
import { productSubtitle } from './productSubtitle.ts';

/**
 * `ProductTable` derives its own props from these, so a prop added here must also be passed to the
 * table, unless the table supplies it itself as it does `isWide`.
 */
export interface ProductTableRowProps {
  product: ProductListItem;
  /** Whether there is room for a price column. */
  isWide: boolean;
  canManage: boolean;
  /**
   * Decides whether the cost cell exists at all, not just whether it is filled.
   */
  canViewCost: boolean;
  /**
   * This and the two callbacks below must keep their identity between renders. The memo compares
   * props by reference, so a new function would render each row again.
   */
  onToggleFavorite: (id: string) => void;
  onDuplicate: (product: ProductListItem) => void;
  onDelete: (product: ProductListItem) => void;
}

// Memoised, because hundreds of rows may be on the page: a row re-renders only when its own product changes.
export const ProductTableRow = memo(function ProductTableRow({
  product,
  isWide,
  canManage,
  canViewCost,
  onToggleFavorite,
  onDuplicate,
  onDelete,
}: ProductTableRowProps) {
  // A cost of null is unknown and shown as a dash, while 0 is a real cost and shown as an amount.
  // That is why the cell compares with null instead of testing for a falsy value.
  const { id, name, code, barcode, costCents, isActive } = product;
  return (
    <tr
      onClick={followRowLink}
      className="group h-15 cursor-pointer border-t border-line transition-colors duration-fast hover:bg-surface-2 [&>td]:px-3 [&>td]:py-2"
    >
      <td>
        <FavoriteStar product={product} canManage={canManage} onToggle={onToggleFavorite} />
      </td>
      <td>
        <span className="flex items-center gap-3">
          <Thumbnail name={name} src={product.thumbUrl} size={44} rounded="lg" />
          <span className="min-w-0 grow">
            <Link
              to={paths.product(id)}
              className={cx('line-clamp-2 font-medium', !isActive && 'text-ink-3')}
            >
              {name}
            </Link>
            <span className="cut block text-caption text-ink-3">{productSubtitle(product)}</span>
            {!isWide && (
              <ProductPrice product={product} className="flex flex-wrap items-baseline gap-x-1" />
            )}
          </span>
        </span>
      </td>
      <td className="font-mono text-micro tracking-normal xl:text-caption">
        <span className="cut block">{code ?? '–'}</span>
        {barcode && <span className="cut block text-ink-3">{barcode}</span>}
      </td>
      <td>
        <Balance product={product} />
      </td>
      {canViewCost && (
        <td className="text-right text-ink-2">
          {costCents === null ? (
            '–'
          ) : (
            <Money cents={costCents} size="sm" className="text-body font-normal" />
          )}
        </td>
      )}
      {isWide && (
        <td className="text-right">
          <ProductPrice
            product={product}
            className="inline-flex flex-wrap items-baseline justify-end gap-x-1"
          />
        </td>
      )}
      {canManage && (
        <td>
          <ProductRowActions
            product={product}
            isWide={isWide}
            onDuplicate={onDuplicate}
            onDelete={onDelete}
          />
        </td>
      )}
    </tr>
  );
});

/**
 * Shows the quantity in stock with its unit, coloured by status.
 */
function Balance({ product }: { product: ProductListItem }) {
  // Without managed stock the number means nothing: such a product may have a stock of 0 and still
  // not be sold out. So it gets a dash and no badge.
  if (!product.manageStock) return <span className="text-ink-3">–</span>;
  // One status sets the colour, the weight and the badge, so they can't disagree. A managed
  // product with 0 in stock, for example, isn't `in_stock`, so its quantity is semibold.
  const status = stockStatusOf(product);
  return (
    <span className={cx('flex flex-wrap items-center gap-x-2', stockStatusTones[status])}>
      <span className={cx('tabular-nums', status !== 'in_stock' && 'font-semibold')}>
        {formatStockQty(product.stock, product.unit)}
      </span>
      <StockBadge status={status} />
    </span>
  );
}
