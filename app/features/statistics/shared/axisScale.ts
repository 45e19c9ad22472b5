import { formatMoneyCompact, roundHalfUp, withNonBreakingSpaces } from '@torvi/contracts';

/** Type of the values on an axis. "money" has values in cents, and labels at round amounts in reais. */
export type AxisKind = 'money' | 'count';

interface AxisScale {
  low: number;
  high: number;
  /** Values at which the axis has a label. */
  ticks: number[];
}

/** Returns an axis that includes zero and all values, with labels at round numbers. */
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

/** Rounds up to 1, 2, 2.5 or 5 times a power of ten. */
function niceStep(atLeast: number): number {
  const magnitude = 10 ** Math.floor(Math.log10(atLeast));
  const size = atLeast / magnitude;
  return magnitude * ([1, 2, 2.5, 5].find((step) => size <= step) ?? 10);
}

/** Formats an amount for an axis: "R$ 1,5 mil". Non-breaking spaces keep the text on one line. */
export function formatAxisMoney(cents: number): string {
  const text = withNonBreakingSpaces(formatMoneyCompact(Math.abs(cents)));
  return cents < 0 ? `−${text}` : text;
}
