import { countLabel, formatQuantity, type SizeGridCrossTable } from '@torvi/contracts';
import { Card, CardHeader, cx } from '@torvi/ui';
import {
  chartEmptyColor,
  heatScaleColors,
  heatStep,
} from '#features/statistics/shared/chartColors.ts';
import { ColorDot } from './ColorDot.tsx';

/** Shows how many pieces were sold in each combination of colour and size, and which combinations are sold out. */
export function ColorSizeTable({ table }: { table: SizeGridCrossTable }) {
  const { colorOption, sizeOption, colors, sizes, cells } = table;
  const sizeName = sizeOption.toLowerCase();
  const highest = Math.max(0, ...cells.map(({ soldQty }) => soldQty));
  return (
    <Card className="min-w-0">
      <CardHeader
        title={`${colorOption} × ${sizeName}`}
        subtitle="Peças vendidas em cada combinação. Quanto mais forte a cor, mais vendeu."
      />
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be in reach of the keyboard */}
      <div tabIndex={0} className="mt-3 overflow-x-auto px-4 sm:px-5">
        <table
          // Wide enough for the word "esgotado" in each cell.
          style={{ minWidth: `${7 + sizes.length * 3.75}rem` }}
          className="w-full table-fixed border-separate border-spacing-0.75 text-label tabular-nums"
        >
          <caption className="sr-only">
            Peças vendidas por {colorOption.toLowerCase()} e {sizeName}, com o estoque atual
          </caption>
          <thead>
            <tr className="text-caption text-ink-2">
              <th scope="col" className="w-28 py-1.5 text-left font-medium sm:w-40">
                {colorOption}
              </th>
              {sizes.map((size) => (
                <th key={size} scope="col" className="py-1.5 font-medium">
                  {size}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {colors.map((color) => (
              <tr key={color}>
                <th scope="row" className="sticky left-0 z-1 bg-surface text-left font-medium">
                  <span className="flex items-center gap-2">
                    <ColorDot value={color} />
                    <span className="min-w-0 wrap-anywhere">{color}</span>
                  </span>
                </th>
                {sizes.map((size) => (
                  <Cell
                    key={size}
                    cell={cells.find((cell) => cell.color === color && cell.size === size)}
                    highest={highest}
                  />
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      <p
        aria-hidden="true"
        className="flex flex-wrap items-center gap-x-5 gap-y-1 px-4 pt-3 pb-4 text-caption text-ink-3 sm:px-5"
      >
        <span className="flex items-center gap-1">
          Menos vendas
          {heatScaleColors.map((color) => (
            <span key={color} className="size-3.5 rounded-sm" style={{ background: color }} />
          ))}
          Mais vendas
        </span>
        <span className="flex items-center gap-1.5">
          <SoldOutDot /> vendeu e está esgotado
        </span>
      </p>
    </Card>
  );
}

interface CellProps {
  /** Undefined: no variant has this colour and size. */
  cell: SizeGridCrossTable['cells'][number] | undefined;
  highest: number;
}

function Cell({ cell, highest }: CellProps) {
  if (!cell) return <td className="rounded-sm" style={{ background: chartEmptyColor }} />;
  const { color, size, soldQty, stock } = cell;
  const step = soldQty > 0 ? heatStep(soldQty, highest) : undefined;
  const isSoldOut = soldQty > 0 && stock !== null && stock <= 0;
  const left = stock === null ? '' : `, ${formatQuantity(stock)} em estoque`;
  return (
    <td
      title={`${color} ${size}: ${countLabel(soldQty, 'vendida', 'vendidas')}${left}`}
      className={cx(
        'relative h-12 rounded-sm p-1 text-center',
        step !== undefined && step >= 3 && 'text-surface',
      )}
      style={{ background: step === undefined ? chartEmptyColor : heatScaleColors[step] }}
    >
      {soldQty > 0 && <b className="block font-semibold">{formatQuantity(soldQty)}</b>}
      {stock !== null && (
        <span className="block text-micro font-normal">
          {isSoldOut ? 'esgotado' : `${formatQuantity(stock)} est.`}
        </span>
      )}
      {isSoldOut && <SoldOutDot className="absolute top-1 right-1" />}
    </td>
  );
}

const SoldOutDot = ({ className }: { className?: string }) => (
  <span
    className={cx('size-2 rounded-full bg-danger ring-1 ring-surface', className)}
    aria-hidden="true"
  />
);
