import type { DashboardSummary } from '@torvi/contracts';
import { Card, CardHeader } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { piecesText } from '#core/quantity/quantities.ts';

/** Shows today's five best-selling products. Shows nothing before the first sale of the day. */
export function TopProductsCard({ products }: { products: DashboardSummary['topProductsToday'] }) {
  const money = useMoney();
  if (products.length === 0) return null;
  const highest = Math.max(...products.map(({ revenueCents }) => revenueCents), 1);
  return (
    <Card>
      <CardHeader title="Mais vendidos hoje" />
      <ol className="grid grid-cols-1 gap-3.5 p-4 sm:p-5">
        {products.slice(0, 5).map(({ name, revenueCents, quantity, unit }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two products may have one name, and rows keep no state
          <li key={index} className="flex items-center gap-3 text-label">
            <span aria-hidden="true" className="w-5 shrink-0 text-center text-ink-3">
              {index + 1}
            </span>
            <span className="min-w-0 grow">
              <span className="flex justify-between gap-3">
                <span className="truncate font-medium">{name}</span>
                <span className="shrink-0 font-figures font-semibold text-body tabular-nums">
                  {money(revenueCents)}
                </span>
              </span>
              <span className="flex items-center gap-3 text-caption text-ink-3">
                <span className="grow">
                  <span
                    style={{ width: `${Math.max(6, (revenueCents / highest) * 100)}%` }}
                    className={`block h-1 rounded-full ${index === 0 ? 'bg-chart-1' : 'bg-primary-soft-2'}`}
                  />
                </span>
                <span className="shrink-0">{piecesText(quantity, unit)}</span>
              </span>
            </span>
          </li>
        ))}
      </ol>
    </Card>
  );
}
