/*
 * Renders one table row of the stock, with values that change place as the table narrows. Minimum,
 * price and total cost are each written twice, once in a column of their own and once as small
 * text in another cell, and opposite container breakpoints show one of the two. The amounts are
 * worked out first, with null for a value that must not or cannot be shown, and the cells turn
 * null into a dash or leave the text out.
 */
import {
  computeStockValueCents,
  formatQuantity,
  type StockItem,
  stockStatusLabels,
} from '@torvi/contracts';
import { cx, IconButton, Thumbnail, Tooltip } from '@torvi/ui';
import { memo } from 'react';
import { Link } from 'react-router';
import { Money } from '#core/money/Money.tsx';
import { followRowLink } from '#core/navigation/followRowLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowLineDown from '~icons/ph/arrow-line-down';
import ArrowLineUp from '~icons/ph/arrow-line-up';
import { StockBadge } from '../shared/StockBadge.tsx';
import { stockStatusTones } from '../shared/stockStatus.ts';
import { type StockItemActions, StockItemMenu } from './StockItemMenu.tsx';

interface StockTableRowProps extends StockItemActions {
  item: StockItem;
  /**
   * Must be the same value the table head uses, as it adds or removes a cell.
   */
  canViewCost: boolean;
  /**
   * True if the user has at least one of the two permissions for actions. It does not say which
   * one, so QuickMovements and StockItemMenu check again.
   */
  canAct: boolean;
}

// Memoised, because hundreds of rows may be on the page: a row re-renders only when its own item changes.
export const StockTableRow = memo(function StockTableRow({
  item,
  canViewCost,
  canAct,
  ...actions
}: StockTableRowProps) {
  const { name, variantName, status, manageStock, minStock, priceCents, costCents } = item;
  // Only null means that no minimum is set; a minimum of 0 is formatted like any other number.
  const minimum = manageStock && minStock !== null ? formatQuantity(minStock) : null;
  // Null if the user may not see costs, the stock is not managed or the product has no cost. A
  // cost of 0 is a known cost and gives a total. The stock value below uses the same function with
  // the price in place of the cost.
  const totalCost =
    canViewCost && manageStock && costCents !== null
      ? computeStockValueCents(item, costCents)
      : null;
  // A short item gets the badge and a bold quantity. The other statuses get a plain label, so that
  // the rows needing attention stand out.
  const isShort = status === 'low' || status === 'out';
  // A click on the row is handled by followRowLink, while the name stays a real link for keyboard
  // and screen reader users. Example for a table 70rem wide: the minimum stands below the stock as
  // "mín." and the cost below the stock value, because their columns need 74rem. The price still
  // has its column, and moves below the name under 60rem.
  return (
    <tr
      onClick={followRowLink}
      className="group h-15 cursor-pointer border-t border-line whitespace-nowrap transition-colors duration-fast hover:bg-surface-2 [&>td]:px-2 [&>td]:py-2 [&>td]:first:pl-4"
    >
      <td>
        <span className="flex items-center gap-3">
          <Thumbnail name={name} src={item.thumbUrl} size={44} rounded="lg" />
          <span className="min-w-0 grow">
            <Link
              to={paths.productStock(item.productId)}
              className={cx(
                'font-medium whitespace-normal',
                // If the variant's name stands below, there is room for one line only.
                variantName ? 'line-clamp-1' : 'line-clamp-2',
              )}
            >
              {name}
            </Link>
            <span className="flex gap-x-2 text-caption text-ink-3">
              {variantName && <span className="cut">{variantName}</span>}
              <Money
                cents={priceCents}
                size="sm"
                className="text-caption font-normal @min-[60rem]:hidden"
              />
            </span>
          </span>
        </span>
      </td>
      <td className="text-label text-ink-3">
        {isShort ? <StockBadge status={status} /> : stockStatusLabels[status]}
      </td>
      <td
        className={cx(
          'text-right tabular-nums',
          stockStatusTones[status],
          isShort && 'font-semibold',
        )}
      >
        {manageStock ? formatStockQty(item.stock, item.unit) : '–'}
        {minimum && (
          <span className="block text-caption font-normal text-ink-3 @min-[74rem]:hidden">
            mín. {minimum}
          </span>
        )}
      </td>
      <td className="text-right text-ink-2 tabular-nums @max-[74rem]:hidden">{minimum ?? '–'}</td>
      <td className="text-right text-ink-2 @max-[60rem]:hidden">
        <Amount cents={priceCents} />
      </td>
      <td className="text-right">
        {manageStock ? <Money cents={computeStockValueCents(item, priceCents)} /> : '–'}
        {totalCost !== null && (
          <span className="block text-caption text-ink-3 @min-[74rem]:hidden">
            custo <Money cents={totalCost} size="sm" className="text-caption font-normal" />
          </span>
        )}
      </td>
      {canViewCost && (
        <td className="text-right text-ink-2 @max-[74rem]:hidden">
          {totalCost === null ? '–' : <Amount cents={totalCost} />}
        </td>
      )}
      {canAct && (
        <td>
          <span className="flex justify-end">
            <QuickMovements item={item} {...actions} />
            <StockItemMenu item={item} label={`Mais ações de ${name}`} {...actions} />
          </span>
        </td>
      )}
    </tr>
  );
});

/** Shows buttons for entry and exit, the most frequent stock movements. */
function QuickMovements({ item, onMove }: Pick<StockTableRowProps, 'item' | 'onMove'>) {
  // Needed although the row has checked canAct, which is also true for a user who may edit
  // products but not move stock.
  const canMove = usePermission('stock.manage');
  if (!canMove || !item.manageStock) return null;
  // The buttons are hidden by opacity and not removed, so they keep their place and can take the
  // keyboard focus, which then reveals them. Touch devices have no hover, so there they stay
  // visible. Under 63rem they are gone and the narrow column holds the menu alone.
  return (
    <span className="flex opacity-0 transition-opacity duration-fast group-hover:opacity-100 focus-within:opacity-100 pointer-coarse:opacity-100 @max-[63rem]:hidden">
      <Tooltip content="Entrada">
        <IconButton aria-label={`Entrada de ${item.name}`} onClick={() => onMove(item, 'entry')}>
          <ArrowLineDown />
        </IconButton>
      </Tooltip>
      <Tooltip content="Saída">
        <IconButton aria-label={`Saída de ${item.name}`} onClick={() => onMove(item, 'exit')}>
          <ArrowLineUp />
        </IconButton>
      </Tooltip>
    </span>
  );
}

/**
 * Gives the amounts in the price and cost columns the size and weight of body text, to keep them
 * quieter than the stock value.
 */
const Amount = ({ cents }: { cents: number }) => (
  <Money cents={cents} size="sm" className="text-body font-normal" />
);
