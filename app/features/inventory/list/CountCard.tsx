/*
 * Shows one stock count as a card that is a single link to the page of that count. The figures
 * come from the count's `summary`: `CountCard` turns them into a percentage and a progress bar,
 * and hands the same summary to `Differences`. That part words the result as nothing counted, no
 * differences, or a net quantity, with the cost added for users who may see it. `toneOf` colours
 * both amounts by their sign.
 */
import {
  countLabel,
  type DayKey,
  formatQuantity,
  type InventoryCount,
  type InventoryCountSummary,
  joined,
  localDayKey,
  type ProductCategory,
} from '@torvi/contracts';
import { cardClasses, cx, ProgressBar } from '@torvi/ui';
import { useId } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { InventoryCountStatusBadge } from '#core/stock/statuses.tsx';
import { formatDayShort, formatSignedMoney, formatSignedQty } from '#core/stock/texts.ts';
import ArrowRight from '~icons/ph/arrow-right';
import { scopeText } from './countTexts.ts';

interface CountCardProps {
  count: InventoryCount;
  categories: readonly ProductCategory[];
  today: DayKey;
}

export function CountCard({ count, categories, today }: CountCardProps) {
  const { id, number, name, status, createdAt, startedByName, summary } = count;
  const { countedItems, itemsTotal } = summary;
  // The day is worked out in the company's time zone, so everyone in the company sees the same
  // start day, whatever zone their device is in. `company` may be absent, and the zone is then
  // undefined.
  const startedOn = localDayKey(createdAt, useMe().company?.timezone);
  // A count without items would divide by zero, so it shows 0%. Otherwise 45 of 60 items give 75,
  // and because of the rounding 399 of 400 already give 100.
  const percent = itemsTotal === 0 ? 0 : Math.round((countedItems / itemsTotal) * 100);
  // `aria-labelledby` joins these four ids, so a screen reader hears the link's own `aria-label`,
  // then status, progress and differences. The link's own id has to be in the list:
  // `aria-labelledby` wins over `aria-label`, and without it the name of the count would be lost.
  const linkId = useId();
  const stateId = useId();
  const progressId = useId();
  const differencesId = useId();
  return (
    <Link
      id={linkId}
      to={paths.stockCount(id)}
      aria-label={`Abrir ${name}`}
      aria-labelledby={[linkId, stateId, progressId, differencesId].join(' ')}
      className={cx(cardClasses({ interactive: true }), 'flex flex-col gap-3 p-4 sm:p-5')}
    >
      <span className="flex items-start gap-3">
        <span className="min-w-0 grow">
          <span className="cut block text-caption text-ink-2">
            {joined(' · ', [`#${number}`, formatDayShort(startedOn, today), startedByName])}
          </span>
          <span className="line-clamp-2 text-title font-semibold wrap-anywhere">{name}</span>
          <span className="cut block text-label text-ink-2">
            {scopeText(count.scope, categories)}
          </span>
        </span>
        <span id={stateId} className="flex shrink-0">
          <InventoryCountStatusBadge status={status} size="md" />
        </span>
      </span>
      <span className="mt-auto grid gap-1.5">
        <span className="flex justify-between gap-3 text-label">
          <span id={progressId}>
            <b className="font-semibold">{formatQuantity(countedItems)}</b> de{' '}
            {countLabel(itemsTotal, 'item contado', 'itens contados')}
          </span>
          <span className="text-ink-2 tabular-nums">{percent}%</span>
        </span>
        <ProgressBar
          size="sm"
          tone={status === 'applied' ? 'success' : 'primary'}
          value={countedItems}
          max={itemsTotal || 1}
        />
      </span>
      <span className="flex items-end justify-between gap-3 text-label">
        <Differences id={differencesId} summary={summary} />
        {status === 'open' && (
          <span className="flex shrink-0 items-center gap-1.5 font-semibold text-primary-strong">
            Continuar
            <ArrowRight aria-hidden="true" className="size-4" />
          </span>
        )}
      </span>
    </Link>
  );
}

function Differences({ id, summary }: { id: string; summary: InventoryCountSummary }) {
  const { countedItems, itemsWithDifference, netUnits, netCostCents } = summary;
  // Asked before the early return below, because hooks must run in the same order on every render.
  const seesCosts = usePermission('products.view_cost');
  if (itemsWithDifference === 0) {
    return (
      <span id={id} className="text-ink-2">
        {countedItems > 0 ? 'Sem diferenças até agora' : 'Nada contado ainda'}
      </span>
    );
  }
  // `netUnits` can be 0 here although there are differences: +2 on one item and -2 on another
  // cancel out. The zero is still shown, without a colour, while a net cost of zero is left out.
  return (
    <span id={id}>
      {countLabel(itemsWithDifference, 'diferença', 'diferenças')}:{' '}
      <b className={cx('font-semibold whitespace-nowrap', toneOf(netUnits))}>
        {formatSignedQty(netUnits)} un
      </b>
      {seesCosts && netCostCents !== 0 && (
        <span className={cx('whitespace-nowrap', toneOf(netCostCents))}>
          {` (${formatSignedMoney(netCostCents)})`}
        </span>
      )}
    </span>
  );
}

/**
 * Zero gives no class, so the amount keeps the colour of the text around it: -3 is red, 3 is
 * green.
 */
function toneOf(amount: number): string | undefined {
  if (amount === 0) return undefined;
  return amount < 0 ? 'text-danger' : 'text-success';
}
