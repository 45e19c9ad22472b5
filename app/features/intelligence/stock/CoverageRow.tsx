import {
  countLabel,
  coverageStatusMeta,
  type DayKey,
  formatQuantity,
  type StockCoverageItem,
  variantText,
} from '@torvi/contracts';
import { Badge, Checkbox, cx, Thumbnail } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { isSuggested } from '#features/stock/shared/suggestions.ts';
import type { BuyList } from '#features/stock/shared/useBuyList.ts';
import { coverageStatusStyles } from '../shared/coverageStatuses.ts';
import { RowFigure } from '../shared/ProductRow.tsx';
import { coverageText, salesRateText, stockoutText } from './coverageTexts.ts';

export const coverageColumns = 'grid-cols-[minmax(0,1fr)_9.5rem_7.5rem_6rem_7.5rem]';

interface CoverageRowProps {
  item: StockCoverageItem;
  /** Variants selected for a purchase. Null: no checkbox is shown. */
  list: BuyList | null;
  today: DayKey;
  /** Whether the screen is wide enough for columns. */
  isWide: boolean;
}

/** Shows how long the stock of a variant will last, and how many pieces to buy. */
export function CoverageRow({ item, list, today, isWide }: CoverageRowProps) {
  const isTicked = list?.has(item) ?? false;
  const { productId, name, variantName, imageUrl, status, soldQty, dailyAvg } = item;
  const variant = variantText(variantName);
  const sold = `${countLabel(soldQty, 'vendida', 'vendidas')} em 30 dias`;
  return (
    <li
      className={cx(
        'grid items-center gap-x-4 border-line border-t px-4 transition-colors duration-fast first:border-t-0 sm:px-5',
        isWide ? `min-h-15 py-2 ${coverageColumns}` : 'py-2.5',
        isTicked && 'bg-primary-soft',
      )}
    >
      <span className="flex min-w-0 items-center gap-3">
        {list && isSuggested(item) ? (
          <Checkbox
            checked={isTicked}
            onCheckedChange={() => list.toggle(item)}
            aria-label={`Incluir ${item.label} na compra`}
          />
        ) : (
          list && <span className="size-5 shrink-0" />
        )}
        <Link
          to={paths.productStock(productId)}
          className="flex min-w-0 grow items-center gap-3 rounded-lg"
        >
          <Thumbnail
            name={name}
            src={imageUrl}
            size={40}
            rounded="lg"
            className={cx(isTicked && !imageUrl && 'bg-surface')}
          />
          <span className="min-w-0 grow text-caption text-ink-3">
            <span className="flex justify-between gap-3">
              <span className="min-w-0">
                <span className="line-clamp-2 font-medium text-body text-ink">{name}</span>
                <span className="flex items-center gap-1.5">
                  <Badge size="sm" tone={coverageStatusStyles[status].tone}>
                    {coverageStatusMeta[status].label}
                  </Badge>
                  <FactLine facts={[variant, ...(isWide ? [sold, salesRateText(dailyAvg)] : [])]} />
                </span>
              </span>
              {!isWide && isSuggested(item) && (
                <span className="shrink-0 text-right tabular-nums">
                  <b className={toBuyClasses}>+{formatQuantity(item.suggestedQty, item.unit)}</b>
                  <span className="block">comprar</span>
                </span>
              )}
            </span>
            {!isWide && (
              <>
                {sold}
                <NarrowCoverage item={item} today={today} />
              </>
            )}
          </span>
        </Link>
      </span>
      {isWide && <WideCells item={item} today={today} />}
    </li>
  );
}

/** Classes for the quantity to buy, the most prominent figure of each row. */
const toBuyClasses = 'font-figures text-ink font-semibold text-figure-lg';

type CellProps = Pick<CoverageRowProps, 'item' | 'today'>;

function NarrowCoverage({ item, today }: CellProps) {
  const { stock, unit, onOrderQty } = item;
  return (
    <>
      <FactLine
        facts={[
          stockoutText(item, today) ?? coverageText(item),
          `${formatQuantity(stock, unit)} em estoque`,
          onOrderQty > 0 && `${formatQuantity(onOrderQty, unit)} a caminho`,
        ]}
      />
      <CoverageBar item={item} />
    </>
  );
}

function WideCells({ item, today }: CellProps) {
  const { status, stock, unit, onOrderQty, suggestedQty } = item;
  const isGone = status === 'ruptura';
  return (
    <>
      <span className={cx('text-label', isGone && 'text-ink-3')}>
        {coverageText(item)}
        <CoverageBar item={item} />
      </span>
      <span className={cx('text-label', isGone && 'text-ink-3')}>
        {stockoutText(item, today) ?? 'Sem previsão'}
      </span>
      <RowFigure
        quiet
        label="Estoque"
        note={onOrderQty > 0 ? `${formatQuantity(onOrderQty, unit)} a caminho` : 'em estoque'}
      >
        {formatQuantity(stock, unit)}
      </RowFigure>
      {isSuggested(item) ? (
        <span className="text-right text-caption text-ink-3 tabular-nums">
          <span className="block text-ink">
            Comprar <b className={toBuyClasses}>{formatQuantity(suggestedQty, unit)}</b>
          </span>
          sugestão
        </span>
      ) : (
        <span className="text-right text-ink-3 text-label">Sem compra</span>
      )}
    </>
  );
}

/** Shows how long the stock will last as a bar, which is full from 90 days on. Sold-out variants have no bar. */
function CoverageBar({ item: { status, coverageDays } }: { item: StockCoverageItem }) {
  if (status === 'ruptura') return null;
  const percent = coverageDays === null ? 100 : Math.min(100, (coverageDays / 90) * 100);
  return (
    <span aria-hidden="true" className="mt-1 block h-1.5 overflow-clip rounded-full bg-surface-3">
      <span
        className="block h-full rounded-full"
        style={{
          width: `${Math.max(3, percent)}%`,
          background: coverageStatusStyles[status].color,
        }}
      />
    </span>
  );
}
