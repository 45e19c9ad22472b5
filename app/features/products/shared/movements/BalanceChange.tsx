/*
 * Shows the stock balance and, if a movement changes it, an arrow to the new one, both in the
 * product's unit. The caller calculates the two values.
 */
import { formatStockQty } from '#core/quantity/quantities.ts';
import Warning from '~icons/ph/warning-fill';

interface BalanceChangeProps {
  before: number;
  after: number;
  unit: string;
}

export function BalanceChange({ before, after, unit }: BalanceChangeProps) {
  // Looks at the new balance alone. From -2 to -2 no arrow appears, but the warning does; a
  // balance of exactly 0 gives none.
  const isNegative = after < 0;
  return (
    <div className="rounded-lg bg-surface-2 px-3.5 py-2.5">
      <p className="flex flex-wrap items-baseline justify-between gap-x-3">
        <span className="text-label text-ink-2">Saldo atual </span>
        <span className="font-semibold tabular-nums">
          {formatStockQty(before, unit)}
          {after !== before && (
            <span className={isNegative ? 'text-danger' : 'text-primary-strong'}>
              {' → '}
              {formatStockQty(after, unit)}
            </span>
          )}
        </span>
      </p>
      {isNegative && (
        <p className="mt-1 flex items-center gap-1.5 text-caption text-danger">
          <Warning aria-hidden="true" className="size-4 shrink-0" />O saldo ficará negativo.
        </p>
      )}
    </div>
  );
}
