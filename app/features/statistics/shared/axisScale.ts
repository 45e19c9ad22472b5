import { formatMoneyCompact, roundHalfUp, withNonBreakingSpaces } from '@torvi/contracts';

/** Money comes in cents, but its axis is divided in round reais. */
export type AxisKind = 'money' | 'count';

interface AxisScale {
  low: number;
  high: number;
  /** Where the axis is labelled. */
  ticks: number[];
}

/** An axis that holds all values and zero, divided at round numbers. */
export function axisScale(min: number, max: number, kind: AxisKind): AxisScale {
  const unit = kind === 'money' ? 100 : 1;
  const low = Math.min(0, min) / unit;
  const high = Math.max(0, max) / unit;
  if (high - low <= 0) return { low: 0, high: unit, ticks: [0] };

  const roundStep = niceStep((high - low) / 4);
  const step = kind === 'count' ? Math.max(1, roundHalfUp(roundStep)) : roundStep;
  const first = Math.floor(low / step);
  const last = Math.ceil(high / step);
  const ticks = Array.from({ length: last - first + 1 }, (_, index) =>
    roundHalfUp((first + index) * step * unit),
  );
  return { low: first * step * unit, high: last * step * unit, ticks };
}

/** The next 1, 2, 2.5 or 5 with any number of zeros. */
function niceStep(atLeast: number): number {
  const magnitude = 10 ** Math.floor(Math.log10(atLeast));
  const size = atLeast / magnitude;
  return magnitude * ([1, 2, 2.5, 5].find((step) => size <= step) ?? 10);
}

/** "R$ 1,5 mil", with spaces at which no line ends. */
export function formatAxisMoney(cents: number): string {
  const text = withNonBreakingSpaces(formatMoneyCompact(Math.abs(cents)));
  return cents < 0 ? `−${text}` : text;
}
