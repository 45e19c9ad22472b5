/*
 * Draws one column per size, with its share printed above and its name below. The highest share
 * sets the scale for all columns, so heights compare sizes with each other and not with 100 %. The
 * index of the column under the pointer is the only state: entering a column sets it, leaving the
 * chart clears it, and the tooltip is built from the row at that index. Because the chart is
 * exposed as a single image, its label carries all the shares as text.
 */
import { formatQuantity, percentText, type SizeGridValue } from '@torvi/contracts';
import { chartTheme } from '@torvi/ui';
import { useState } from 'react';
import { ChartTooltip } from '#features/statistics/shared/ChartTooltip.tsx';

/** Shows a column chart with each size's share of the pieces sold. */
export function SizeShareChart({ rows }: { rows: readonly SizeGridValue[] }) {
  // Holds an index and not the row itself, since the tooltip also needs it for its place. With
  // four columns, index 0 puts the tooltip at 12.5 % of the width and shifts it back by 12.5 % of
  // its own, index 3 does both with 87.5 %. It therefore never sticks out at the sides unless it
  // is wider than the chart.
  const [pointed, setPointed] = useState<number>();
  // The 1 prevents a division by zero when no size has a share, and keeps `Math.max` from
  // returning -Infinity for empty rows. With shares of 40 and 20, the columns are 85 % and 42.5 %
  // high. Sizes that tie for the highest share all get the strong colour.
  const highest = Math.max(1, ...rows.map(({ sharePercent }) => sharePercent));
  // Is also undefined if newer rows are fewer and the index no longer exists. The tooltip then
  // disappears.
  const asked = pointed === undefined ? undefined : rows[pointed];
  const shares = rows.map(({ value, sharePercent }) => `${value} ${percentText(sharePercent)}`);
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be in reach of the keyboard
    <div tabIndex={0} className="flex h-50 grow overflow-x-auto sm:h-60">
      <div
        role="img"
        aria-label={`Participação nas vendas por tamanho: ${shares.join(', ')}`}
        // Each size gets enough width for its name. A chart with many sizes scrolls sideways.
        style={{ minWidth: `${rows.length * 2.75}rem` }}
        className="relative flex grow gap-1"
        onPointerLeave={() => setPointed(undefined)}
      >
        {rows.map(({ value, sharePercent }, index) => (
          <div
            key={value}
            onPointerEnter={() => setPointed(index)}
            className="flex min-w-0 grow basis-0 flex-col items-center text-caption tabular-nums"
          >
            <div className="flex w-full grow flex-col items-center justify-end">
              <b className="mb-1 font-semibold">{percentText(sharePercent)}</b>
              <div
                className="w-3/4 max-w-14 origin-bottom rounded-t-[6px] motion-safe:transition-[scale] motion-safe:duration-500 motion-safe:starting:scale-y-0"
                style={{
                  // At most 85 %, to leave room for the number above the highest column.
                  height: `${(sharePercent / highest) * 85}%`,
                  background:
                    sharePercent === highest ? chartTheme.primary : chartTheme.primarySoft,
                }}
              />
            </div>
            <p className="cut w-full border-t border-line pt-1.5 text-center text-ink-2">{value}</p>
          </div>
        ))}
        {asked && pointed !== undefined && (
          <ChartTooltip
            title={`Tamanho ${asked.value}`}
            rows={[
              { value: percentText(asked.sharePercent), label: 'das vendas' },
              {
                value: formatQuantity(asked.soldQty),
                label: asked.soldQty === 1 ? 'peça vendida' : 'peças vendidas',
              },
              ...(asked.stock === null
                ? []
                : [{ value: formatQuantity(asked.stock), label: 'em estoque' }]),
            ]}
            className="top-0"
            style={{
              left: `${((pointed + 0.5) / rows.length) * 100}%`,
              translate: `${((pointed + 0.5) / rows.length) * -100}%`,
            }}
          />
        )}
      </div>
    </div>
  );
}
