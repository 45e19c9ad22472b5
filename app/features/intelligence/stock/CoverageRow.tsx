import {
  countLabel,
  coverageStatusMeta,
  type DayKey,
  formatQuantity,
  type StockCoverageItem,
} from '@torvi/contracts';
import { Badge, Checkbox, cx, Thumbnail } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { isSuggested } from '#features/stock/shared/suggestions.ts';
import { coverageStatusStyles } from '../shared/coverageStatuses.ts';
import { RowFigure } from '../shared/ProductRow.tsx';
import { coverageText, salesRateText, stockoutText, variantText } from './coverageTexts.ts';
import type { Ticks } from './useTicks.ts';

export const coverageColumns = 'grid-cols-[minmax(0,1fr)_10rem_7.5rem_6rem_7.5rem]';

interface CoverageRowProps {
  item: StockCoverageItem;
  /** Null for members who may not buy. */
  ticks: Ticks | null;
  today: DayKey;
  /** There is room for columns. */
  isWide: boolean;
}

/** How long a thing lasts, and how many to buy. */
export function CoverageRow({ item, ticks, today, isWide }: CoverageRowProps) {
  const isTicked = isSuggested(item) && (ticks?.hasAll([item]) ?? false);
  const { productId, name, variantName, imageUrl, status, soldQty, dailyAvg } = item;
  return (
    <li
      className={cx(
        'relative grid items-center gap-x-4 border-line border-t px-4 py-2.5 transition-colors duration-fast first:border-t-0 sm:px-5',
        isWide ? `min-h-15 ${coverageColumns}` : 'grid-cols-[minmax(0,1fr)_auto]',
        isTicked && 'bg-primary-soft',
      )}
    >
      <span className="flex min-w-0 items-center gap-3">
        {ticks && isSuggested(item) ? (
          <Checkbox
            checked={isTicked}
            onCheckedChange={() => ticks.toggle([item])}
            aria-label={`Incluir ${item.label} na compra`}
            // Without them it sits on the picture's corner.
            className={cx(!isWide && 'absolute top-1.5 left-2.5 z-1')}
          />
        ) : (
          ticks && isWide && <span className="size-5 shrink-0" />
        )}
        <Link
          to={paths.productStock(productId)}
          className="flex min-w-0 grow items-center gap-3 rounded-lg"
        >
          <Thumbnail
            name={name}
            src={imageUrl}
            size={isWide ? 40 : 48}
            rounded="lg"
            className={cx(isTicked && !imageUrl && 'bg-surface')}
          />
          <span className="min-w-0 grow text-caption text-ink-3">
            <span className="line-clamp-2 font-medium text-body text-ink">{name}</span>
            {isWide && <StatusBadge status={status} />}{' '}
            {variantName && `${variantText(variantName)} · `}
            <FactLine
              facts={[
                `${countLabel(soldQty, 'vendida', 'vendidas')} em 30 dias`,
                isWide && salesRateText(dailyAvg),
              ]}
            />
            {!isWide && <NarrowCoverage item={item} today={today} />}
          </span>
        </Link>
      </span>
      {isWide ? (
        <WideCells item={item} today={today} />
      ) : (
        isSuggested(item) && (
          <span className="text-right tabular-nums">
            <span className="block font-figures font-semibold text-figure-md">
              +{formatQuantity(item.suggestedQty, item.unit)}
            </span>
            <span className="block text-caption text-ink-3">comprar</span>
          </span>
        )
      )}
    </li>
  );
}

type CellProps = Pick<CoverageRowProps, 'item' | 'today'>;

const isUrgent = ({ status }: StockCoverageItem) => status === 'ruptura' || status === 'critico';

const StatusBadge = ({ status }: Pick<StockCoverageItem, 'status'>) => (
  <Badge size="sm" tone={coverageStatusStyles[status].tone}>
    {coverageStatusMeta[status].label}
  </Badge>
);

function NarrowCoverage({ item, today }: CellProps) {
  const { status, stock, unit, onOrderQty } = item;
  return (
    <>
      <span className="block">
        <span className={cx('font-medium', isUrgent(item) && 'text-danger')}>
          {stockoutText(item, today) ?? coverageText(item)}
        </span>
        {' · '}
        <FactLine
          facts={[
            `${formatQuantity(stock, unit)} em estoque`,
            onOrderQty > 0 && `${formatQuantity(onOrderQty, unit)} a caminho`,
          ]}
        />
      </span>
      <span className="mt-1 flex items-center gap-2">
        <StatusBadge status={status} />
        <CoverageBar item={item} />
      </span>
    </>
  );
}

function WideCells({ item, today }: CellProps) {
  const { stock, unit, onOrderQty, suggestedQty } = item;
  return (
    <>
      <span className="text-label">
        <span className="mb-1 block">{coverageText(item)}</span>
        <CoverageBar item={item} />
      </span>
      <span className={cx('text-label', isUrgent(item) && 'font-semibold text-danger')}>
        {stockoutText(item, today) ?? 'Sem previsão'}
      </span>
      <RowFigure
        label="Estoque"
        note={onOrderQty > 0 ? `${formatQuantity(onOrderQty, unit)} a caminho` : 'em estoque'}
      >
        {formatQuantity(stock, unit)}
      </RowFigure>
      {isSuggested(item) ? (
        <RowFigure label="Compra sugerida" note="sugestão">
          Comprar {formatQuantity(suggestedQty, unit)}
        </RowFigure>
      ) : (
        <span className="text-right text-ink-3 text-label">Sem compra</span>
      )}
    </>
  );
}

/** Full from 90 days on. */
function CoverageBar({ item: { status, coverageDays } }: { item: StockCoverageItem }) {
  const percent = coverageDays === null ? 100 : Math.min(100, (coverageDays / 90) * 100);
  return (
    <span aria-hidden="true" className="block h-1.5 grow overflow-clip rounded-full bg-surface-3">
      {status !== 'ruptura' && (
        <span
          className="block h-full rounded-full"
          style={{
            width: `${Math.max(3, percent)}%`,
            background: coverageStatusStyles[status].color,
          }}
        />
      )}
    </span>
  );
}
