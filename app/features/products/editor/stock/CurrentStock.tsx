/*
 * Shows a product's balance with its status, and buttons for manual movements. The status is
 * worked out once and sets both the badge and the colour of the figure, so the two agree. A button
 * only passes its kind of movement to `onMove`; the card itself changes no stock.
 */
import { formatQuantity, stockStatusOf } from '@torvi/contracts';
import { Button, Card, cx } from '@torvi/ui';
import {
  type ManualMovementKind,
  manualMovementKinds,
} from '../../shared/movements/manualMovements.ts';
import { StockBadge } from '../../shared/StockBadge.tsx';
import { stockStatusTones } from '../../shared/stockStatus.ts';
import type { ProductFormContext } from '../ProductFormContext.ts';

interface CurrentStockProps {
  manageStock: boolean;
  /**
   * For a product with variants, this is the sum of their balances, as the caption says.
   */
  stock: number;
  minStock: number | null;
  unit: string;
  hasVariants: boolean;
  /** Opens the sheet for a stock movement. Undefined: the user may not move stock. */
  onMove: ProductFormContext['openMovement'] | undefined;
}

/**
 * Sets which movements get a button, and in which order. The button grid has three columns to
 * match, so a fourth kind would wrap into a second row.
 */
const kinds: readonly ManualMovementKind[] = ['entry', 'exit', 'adjustment'];

/**
 * `balance` collects the props that aren't taken out by name: `manageStock`, `stock` and
 * `minStock`. `stockStatusOf` gets them as one object, so a prop added later ends up in it too
 * unless it is taken out here.
 */
export function CurrentStock({ unit, hasVariants, onMove, ...balance }: CurrentStockProps) {
  const status = stockStatusOf(balance);
  return (
    <Card className="p-4 sm:p-5">
      <div className="flex items-center justify-between gap-3">
        <h2 className="font-semibold">Estoque atual</h2>
        <StockBadge status={status} />
      </div>
      <p
        className={cx(
          'mt-1 font-figures font-semibold text-figure-hero tabular-nums',
          stockStatusTones[status],
        )}
      >
        {formatQuantity(balance.stock)}
      </p>
      <p className="text-caption text-ink-3">
        {unitText(balance.stock, unit)}
        {hasVariants && ' · soma das variações'}
      </p>
      {onMove && (
        <div className="mt-4 grid grid-cols-3 gap-2">
          {kinds.map((kind) => {
            const { icon: Icon, shortLabel } = manualMovementKinds[kind];
            return (
              <Button
                key={kind}
                variant={kind === 'entry' ? 'soft' : 'outline'}
                leftIcon={<Icon aria-hidden="true" />}
                onClick={() => onMove(kind)}
                className="px-2 narrow:[&_svg]:hidden"
              >
                {shortLabel}
              </Button>
            );
          })}
        </div>
      )}
    </Card>
  );
}

function unitText(balance: number, unit: string): string {
  // Only `un` is written out: a balance of 1 gives `unidade`, while 0 and 5 give `unidades`. Other
  // units are shown as they are, whatever the balance.
  if (unit !== 'un') return unit;
  return balance === 1 ? 'unidade' : 'unidades';
}
