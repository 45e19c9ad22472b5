/*
 * Draws the ranking as a table on wide screens and as compact rows on narrow ones. The rows arrive
 * sorted, with their places and the start of the part without a score already worked out, so
 * nothing is ordered here. Each `Row` then turns missing figures into words: a reason instead of a
 * score, and a short text instead of a margin. The report is passed along for what a single
 * product doesn't know, such as whether costs are visible.
 */
import {
  formatQuantity,
  matrixReasonText,
  type ProfitRanking,
  type ProfitRankingItem,
  percentText,
  piecesLabel,
} from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { Fragment } from 'react';
import { Money } from '#core/money/Money.tsx';
import { useMoney } from '#core/money/useMoney.ts';
import { MatrixClassBadge } from '../shared/matrixClasses.tsx';
import { ColumnHeads, ProductRow, RowFigure } from '../shared/ProductRow.tsx';
import { ScoreMeter } from '../shared/ScoreMeter.tsx';
import type { RankingRow } from './rankingRows.ts';

/**
 * The heads and each row use the same five tracks (product, score, margin, pieces, revenue), which
 * keeps them aligned. A new column needs a track in both sizes, a head and a cell in `Row`.
 */
const columns =
  'lg:grid-cols-[minmax(0,1fr)_4rem_6rem_4.5rem_7.5rem] xl:grid-cols-[minmax(0,1fr)_9rem_7rem_4.5rem_8rem]';

interface RankingListProps {
  /**
   * May be just the first portion of the list, while the counts in `ranking` cover the whole
   * report. The heading of the unscored part therefore shows the full number, even if fewer of
   * those rows follow.
   */
  rows: readonly RankingRow[];
  ranking: ProfitRanking;
}

/**
 * A row with `opensRest` produces two list items, the heading and the product, so the key sits on
 * a `Fragment` around both.
 */
export function RankingList({ rows, ranking }: RankingListProps) {
  return (
    <>
      <ColumnHeads className={cx('mt-4', columns)}>
        <span className="flex gap-3">
          <span className="w-6 text-center">#</span> Produto
        </span>
        <span>Score</span>
        <span>Margem</span>
        <span>Peças</span>
        <span>Receita</span>
      </ColumnHeads>
      <ol className="max-lg:mt-3">
        {rows.map(({ product, place, opensRest }) => (
          <Fragment key={product.productId}>
            {opensRest && (
              <li className="border-line border-t bg-bg px-4 py-2 font-medium text-caption text-ink-2 lg:px-5">
                Ainda sem score ({ranking.counts.withoutScore})
              </li>
            )}
            <li className="border-line border-t">
              <Row product={product} place={place} ranking={ranking} />
            </li>
          </Fragment>
        ))}
      </ol>
    </>
  );
}

interface RowProps extends Pick<RankingRow, 'product' | 'place'> {
  ranking: ProfitRanking;
}

function Row({ product, place, ranking: { costVisible, minOrders } }: RowProps) {
  const money = useMoney();
  const { score, reason, orders, quantity, unit, revenueCents, marginPercent, profitCents } =
    product;
  // Compared with null rather than tested as a number, because a margin of 0 is a real figure and
  // must not be treated as missing. The result is `false` or the finished text, which both the
  // narrow facts and the margin column use.
  const margin = marginPercent !== null && percentText(marginPercent);
  // A score of 0 still gets a number and a meter; only null is replaced by the reason and fades
  // the row. The number is rounded for display, so 59.6 reads 60, while the meter gets the exact
  // value.
  return (
    <ProductRow
      product={{ ...product, categoryName: product.categoryName ?? 'Sem categoria' }}
      mark={<Place place={place} />}
      faded={score === null}
      badge={product.class && <MatrixClassBadge value={product.class} />}
      className={columns}
      narrowFacts={[margin && `Margem ${margin}`, piecesLabel(quantity, unit), money(revenueCents)]}
    >
      {score === null ? (
        <span className="text-right text-caption text-ink-3 max-lg:row-span-2 max-lg:max-w-17">
          {matrixReasonText(reason, orders, minOrders)}
        </span>
      ) : (
        <span className="grid w-11 gap-1 max-lg:row-span-2 lg:w-full xl:grid-cols-[minmax(0,1fr)_2rem] xl:items-center xl:gap-2">
          <span className="sr-only">Score: </span>
          <span
            aria-hidden="true"
            className="text-right font-figures font-semibold text-figure-md tabular-nums xl:order-1"
          >
            {Math.round(score)}
          </span>
          <ScoreMeter value={score} />
        </span>
      )}
      <RowFigure
        label="Margem"
        quiet={!margin}
        note={profitCents === null ? undefined : money(profitCents)}
      >
        {margin || missingMargin(product, costVisible)}
      </RowFigure>
      <RowFigure label="Peças">{formatQuantity(quantity, unit)}</RowFigure>
      <RowFigure label="Receita">
        <Money cents={revenueCents} />
      </RowFigure>
    </ProductRow>
  );
}

/**
 * The order of the checks matters: when costs are hidden, every product without a margin reads
 * "Oculta", even one without orders.
 */
function missingMargin({ orders }: ProfitRankingItem, costVisible: boolean): string {
  if (!costVisible) return 'Oculta';
  // A product without orders has no margin, even if its cost is known.
  return orders === 0 ? '–' : 'Sem custo';
}

/** Shows a product's rank. Null: an empty space. On phones, the rank overlaps the picture. */
function Place({ place }: { place: number | null }) {
  // The null check must come first, since `null <= 3` is true in JavaScript and an empty place
  // would get the dark badge of the top three. The span keeps its size when empty, so product
  // names stay aligned.
  return (
    <span
      className={cx(
        'z-1 grid size-6 shrink-0 place-items-center rounded-full font-semibold text-caption tabular-nums max-lg:-mr-7 max-lg:self-start',
        place !== null &&
          (place <= 3
            ? 'bg-dark-in-card text-accent'
            : 'bg-surface-2 text-ink-2 inset-ring inset-ring-line'),
      )}
    >
      {place}
    </span>
  );
}
