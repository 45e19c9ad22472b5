/*
 * Turns a trend and its percentage into a badge: new, stable, up or down. The checks run in that
 * order, so a new product needs no percentage. For a change, sighted users see an arrow and a
 * sign, while screen readers get a full sentence instead.
 */
import { type ProductTrend, percentText } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import ArrowDownRight from '~icons/ph/arrow-down-right-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import Minus from '~icons/ph/minus-bold';
import Sparkle from '~icons/ph/sparkle-fill';

interface TrendBadgeProps {
  trend: ProductTrend;
  /**
   * Null if there is no figure for the change. Unless the product is new, the badge then says
   * stable.
   */
  percent: number | null;
}

/** Shows how the number of pieces sold has changed since the previous period. */
export function TrendBadge({ trend, percent }: TrendBadgeProps) {
  if (trend === 'new') {
    return (
      <Badge>
        <Sparkle aria-hidden="true" /> Novo
      </Badge>
    );
  }
  if (trend === 'stable' || percent === null) {
    return (
      <Badge>
        <Minus aria-hidden="true" /> Estável
      </Badge>
    );
  }
  // Whatever is left and not "up" is shown as a fall.
  const isUp = trend === 'up';
  // The sign is dropped because the direction adds its own: -12 becomes 12 and is shown with a
  // minus sign in front, or read as "Caiu" without one.
  const change = percentText(Math.abs(percent), 0);
  return (
    <Badge tone={isUp ? 'success' : 'danger'} className="tabular-nums">
      {isUp ? <ArrowUpRight aria-hidden="true" /> : <ArrowDownRight aria-hidden="true" />}
      <span aria-hidden="true">{isUp ? `+${change}` : `−${change}`}</span>
      <span className="sr-only">
        {isUp ? 'Subiu' : 'Caiu'} {change} contra o período anterior
      </span>
    </Badge>
  );
}
