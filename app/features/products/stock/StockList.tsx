/*
 * Renders stock items as a list of rows, each with a link to the product's stock page and a menu
 * beside it. StockList hands the two action callbacks through to every row untouched, and
 * StockItemMenu decides what the user may do with them. The status of an item picks the colour of
 * its subtitle and of its balance.
 */
import { formatQuantity, joined, type StockItem, unitOf } from '@torvi/contracts';
import { cx, Thumbnail } from '@torvi/ui';
import { memo } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { idOfItem } from '../api/stock.ts';
import { stockStatusTones } from '../shared/stockStatus.ts';
import { type StockItemActions, StockItemMenu } from './StockItemMenu.tsx';
import { stockSubtitle } from './stockLines.ts';

interface StockListProps extends StockItemActions {
  items: readonly StockItem[];
}

/** Lists the stock on phones and tablets. */
export function StockList({ items, ...actions }: StockListProps) {
  // The rowHeight of 67 follows from the layout of StockRow: a thumbnail of 48, 9 px of padding
  // above and below, and a border of 1 px. Change it along with the row.
  return (
    <div className="border-t border-line bg-surface">
      <RowBlocks rows={items} as="ul" rowHeight={67}>
        {(item) => <StockRow key={idOfItem(item)} item={item} {...actions} />}
      </RowBlocks>
    </div>
  );
}

/**
 * Indexed by the item's status, so a new status needs an entry here too.
 */
const subtitleTones = {
  in_stock: 'text-ink-3',
  low: 'text-warning',
  out: 'text-danger',
  unmanaged: 'text-ink-3',
};

// Memoised, because hundreds of rows may be on the page: a row re-renders only when its own item changes.
const StockRow = memo(function StockRow({
  item,
  ...actions
}: StockItemActions & { item: StockItem }) {
  const { name, variantName, thumbUrl, status } = item;
  // The menu is a sibling of the link, not its child, so that pressing the menu button does not
  // open the product. The memo compares props one by one, so it helps only while the parent passes
  // the same callback functions on each render.
  return (
    <li className="flex items-center border-b border-line pr-1">
      <Link
        to={paths.productStock(item.productId)}
        className="flex min-w-0 grow items-center gap-3 py-2.25 pr-2 pl-3 -outline-offset-2 active:bg-surface-2"
      >
        <Thumbnail name={name} src={thumbUrl} size={48} />
        <span className="min-w-0 grow">
          <span className="line-clamp-2 font-medium">{name}</span>
          <span className={cx('cut block text-caption', subtitleTones[status])}>
            {stockSubtitle(item)}
          </span>
        </span>
        <Balance item={item} />
      </Link>
      <StockItemMenu
        item={item}
        label={joined(' ', ['Ações de', name, variantName])}
        {...actions}
      />
    </li>
  );
});

function Balance({ item: { manageStock, stock, status, unit } }: { item: StockItem }) {
  // Stock that is not managed shows a dash, even if the item carries a number in stock.
  if (!manageStock) return <span className="text-ink-3">–</span>;
  return (
    <span className="shrink-0 text-right">
      <span
        className={cx(
          'block font-figures text-figure-md font-semibold tabular-nums',
          stockStatusTones[status],
        )}
      >
        {formatQuantity(stock)}
      </span>{' '}
      <span className="block text-caption text-ink-3">{unitOf(stock, unit)}</span>
    </span>
  );
}
