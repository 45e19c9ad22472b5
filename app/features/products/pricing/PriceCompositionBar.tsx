/*
 * Splits a price into cost, charges and profit, drawn as a bar and listed below with amounts and
 * percentages. Both views come from the same `parts`, but the bar leaves out parts that are zero
 * or negative, while the list keeps all three. The bar is hidden from screen readers because the
 * list says the same in text.
 */
import { formatMoney, percentText, roundToDecimals } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import { fitAmount } from '#core/money/fitAmount.ts';

interface PriceCompositionBarProps {
  /** All amounts are in cents. */
  cost: number;
  charges: number;
  profit: number;
  price: number;
}

export function PriceCompositionBar({ cost, charges, profit, price }: PriceCompositionBarProps) {
  // Each share is divided by the price, so zero must not get past this line.
  if (price <= 0) return null;
  const isLoss = profit < 0;
  // For a price of 10,000 with cost 6,000, charges 1,500 and profit 2,500, the widths are 60%, 15%
  // and 25%. With a cost of 12,000 and a profit of -3,500, the cost is capped at 100% and the loss
  // appears just in the list, as -35% in red.
  const parts = [
    { label: 'Custo', cents: cost, color: 'bg-chart-1' },
    { label: 'Encargos', cents: charges, color: 'bg-chart-3' },
    { label: 'Lucro', cents: profit, color: isLoss ? 'bg-danger-solid' : 'bg-chart-2' },
  ];

  return (
    <div>
      <div aria-hidden="true" className="flex h-2 gap-0.5 overflow-hidden rounded-full">
        {parts
          .filter(({ cents }) => cents > 0)
          .map(({ label, cents, color }) => (
            <span
              key={label}
              className={cx('transition-[width] duration-base', color)}
              style={{ width: `${Math.min(cents / price, 1) * 100}%` }}
            />
          ))}
      </div>
      <dl className="mt-3 grid grid-cols-3 gap-2">
        {parts.map(({ label, cents, color }) => (
          <div key={label}>
            <dt className="flex items-center gap-1.5 text-caption text-ink-2">
              <span aria-hidden="true" className={cx('size-2 rounded-full', color)} />
              {label}
            </dt>
            <dd
              className={cx(
                '@container font-figures font-semibold text-figure-md tabular-nums',
                cents < 0 && 'text-danger',
              )}
            >
              <span style={fitAmount(formatMoney(cents))}>{formatMoney(cents)}</span>
            </dd>
            <dd className="text-caption text-ink-3 tabular-nums">
              {percentText(roundToDecimals((cents / price) * 100, 1))}
            </dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
