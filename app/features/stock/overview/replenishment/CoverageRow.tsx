/*
 * Draws one row of the replenishment list: how long the stock lasts, and at the right either a
 * suggestion or, once the item is picked, a stepper. The row holds no selection of its own. It
 * reads and changes the list it gets from its parent, so that the rows and the buy bar agree. With
 * a null list the checkbox and stepper are gone and the suggestion stays. On small screens the
 * sales pace is left out, the status is kept for screen readers only, and the checkbox is
 * positioned over the row.
 */
import {
  type CoverageStatus,
  coverageStatusMeta,
  type DayKey,
  formatNumber,
  formatQuantity,
  joined,
  type StockCoverageItem,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { Checkbox, cx, QuantityStepper, Thumbnail, useIsDesktop } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { formatStockQty } from '#core/quantity/quantities.ts';
import { ProductName } from '#core/stock/ProductName.tsx';
import { formatCoverageDays, formatDayShort } from '#core/stock/texts.ts';
import type { BuyList } from '../../shared/useBuyList.ts';

/**
 * The Record type makes the compiler demand a colour for each new status. The first two share one
 * colour and differ only in their text.
 */
const textColors: Record<CoverageStatus, string> = {
  ruptura: 'text-danger',
  critico: 'text-danger',
  atencao: 'text-warning',
  ok: 'text-success',
  excesso: 'text-info',
};

interface CoverageRowProps {
  item: StockCoverageItem;
  /** Null: the user may not create purchases. */
  list: BuyList | null;
  today: DayKey;
}

/** Shows how long the stock of an item will last, and how many pieces to buy. */
export function CoverageRow({ item, list, today }: CoverageRowProps) {
  const isDesktop = useIsDesktop();
  // Without a list nothing counts as picked, so the row falls back to the suggestion.
  const isPicked = list?.has(item) ?? false;
  const { label, name, variantName, imageUrl, status } = item;
  // Renamed because the item has its own `label`, which names the product for screen readers.
  const { label: statusLabel, description } = coverageStatusMeta[status];

  // For an item that has run out, the word replaces the number of days, whatever `coverageDays`
  // holds.
  const lasting = status === 'ruptura' ? 'Esgotado' : formatCoverageDays(item.coverageDays);
  // Left out when no date is known, and for items that have already run out, since "acaba" speaks
  // of something still to come.
  const ends =
    item.stockoutDate &&
    status !== 'ruptura' &&
    withNonBreakingSpaces(`acaba ${formatDayShort(item.stockoutDate, today)}`);
  const coverage = <span className={cx('font-semibold', textColors[status])}>{lasting}</span>;

  // Checkbox and stepper are kept outside the link, so that using them doesn't open the product.
  // Stepper values are rounded and kept at 1 or more: 2.4 becomes 2, and 0 becomes 1. So counting
  // down never removes an item; in the row, that takes the checkbox.
  return (
    <li
      className={cx(
        'relative flex items-center gap-3 border-t border-line px-4 py-2.5 transition-colors duration-fast first:border-t-0 max-lg:min-h-20 sm:px-5',
        isPicked && 'bg-primary-soft',
      )}
    >
      {list && (
        <Checkbox
          checked={isPicked}
          onCheckedChange={() => list.toggle(item)}
          aria-label={isPicked ? `Tirar ${label} da compra` : `Pôr ${label} na compra`}
          className={cx(!isDesktop && 'absolute top-[calc(50%-2.125rem)] left-2.5 z-1')}
        />
      )}
      <Thumbnail
        name={name}
        src={imageUrl}
        size={isDesktop ? 40 : 48}
        rounded="lg"
        className={cx(isPicked && !imageUrl && 'bg-surface')}
      />
      <Link
        to={paths.productStock(item.productId)}
        className="grid min-w-0 grow grid-cols-1 content-center items-center gap-x-4 self-stretch lg:grid-cols-[minmax(0,1.35fr)_minmax(0,1fr)]"
      >
        <span className="min-w-0">
          {/* Not truncated, because two sizes may differ only at the end of the name. */}
          <span className="block wrap-anywhere font-medium">
            <ProductName name={name} variant={variantName} />
          </span>
          {isDesktop && <span className="block text-caption text-ink-2">{paceText(item)}</span>}
        </span>
        {isDesktop ? (
          <span className="min-w-0 text-label">
            {coverage}
            <span className="block text-caption text-ink-2" title={description}>
              {joined(' · ', [statusLabel, ends])}
            </span>
          </span>
        ) : (
          <span className="text-caption text-ink-2">
            <span className="sr-only">{statusLabel}: </span>
            {coverage}
            {ends && ` · ${ends}`}
          </span>
        )}
      </Link>
      <span className="flex shrink-0 justify-end lg:w-24">
        {list && isPicked ? (
          <QuantityStepper
            min={1}
            label={`Quantidade de ${label}`}
            value={list.quantityOf(item)}
            onChange={(quantity) => list.setQuantity(item, Math.max(1, Math.round(quantity)))}
          />
        ) : (
          <Suggestion item={item} />
        )}
      </span>
    </li>
  );
}

function Suggestion({ item: { suggestedQty, stock, unit } }: Pick<CoverageRowProps, 'item'>) {
  // With nothing to buy, the space shows the current stock with its unit. Otherwise a suggestion
  // of 8 appears as "+8".
  if (suggestedQty <= 0) {
    return (
      <span className="text-right text-label text-ink-2 tabular-nums">
        {formatStockQty(stock, unit)}
      </span>
    );
  }
  return (
    <span className="text-right tabular-nums">
      <span className="block font-figures text-figure-md font-semibold">
        +{formatQuantity(suggestedQty)}
      </span>
      <span className="block text-caption text-ink-2">sugerido</span>
    </span>
  );
}

/** Describes stock, sales and expected deliveries: "tem 3 · vende 0,6/dia · 6 a caminho". */
function paceText({ stock, missingQty = 0, dailyAvg, onOrderQty }: StockCoverageItem): string {
  // Amounts of zero become false and drop out, and an absent `missingQty` counts as zero. Stock 3,
  // 1 missing, 0.6 a day and nothing on order give "tem 3 · falta 1 para pedidos · vende 0,6/dia".
  return joined(' · ', [
    `tem ${formatQuantity(stock)}`,
    missingQty > 0 &&
      `${missingQty === 1 ? 'falta' : 'faltam'} ${formatQuantity(missingQty)} para pedidos`,
    `vende ${formatNumber(dailyAvg, 2)}/dia`,
    onOrderQty > 0 && `${formatQuantity(onOrderQty)} a caminho`,
  ]);
}
