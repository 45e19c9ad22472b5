import { formatCompact } from '@torvi/contracts';

interface ChartPoint {
  x: number;
  y: number;
}

interface ChartShape {
  points: ChartPoint[];
  /** Vertical position of a balance of zero. */
  zeroY: number;
  /** Axis labels with round amounts, highest first. */
  ticks: { cents: number; label: string; y: number }[];
  /** Left edge of the chart, beside the axis labels. */
  left: number;
}

interface Frame {
  width: number;
  height: number;
  top: number;
  bottom: number;
}

/** Estimated width of a character in the axis labels, in pixels. Most are narrower. */
const characterWidth = 7;
const labelGap = 8;

/**
 * Calculates the positions of balances and axis labels. Zero is always visible, so that negative balances are
 * recognizable.
 */
export function cashflowShape(
  balances: readonly number[],
  { width, height, top, bottom }: Frame,
): ChartShape {
  const [highest, lowest] = [Math.max(...balances, 0), Math.min(...balances, 0)];
  const step = tickStep(highest - lowest);
  const low = Math.floor(lowest / step) * step;
  const high = Math.max(Math.ceil(highest / step) * step, low + step);
  const room = height - top - bottom;
  const yOf = (cents: number) => top + (room * (high - cents)) / (high - low);
  const ticks = Array.from({ length: Math.round((high - low) / step) + 1 }, (_, index) => {
    const cents = high - index * step;
    return { cents, label: tickLabel(cents), y: yOf(cents) };
  });
  const left = labelGap + characterWidth * Math.max(...ticks.map(({ label }) => label.length));
  const gap = (width - left) / Math.max(1, balances.length - 1);
  return {
    points: balances.map((cents, index) => ({ x: left + index * gap, y: yOf(cents) })),
    zeroY: yOf(0),
    ticks,
    left,
  };
}

/** Formats an amount for the axis: "−2,5 mil". */
const tickLabel = (cents: number) => (cents < 0 ? '−' : '') + formatCompact(Math.abs(cents) / 100);

/**
 * Returns the amount between two axis labels: 1, 2 or 5 reais times a power of ten, so that there are three to six
 * labels.
 */
function tickStep(range: number): number {
  const rough = Math.max(range / 4, 100);
  const size = 10 ** Math.floor(Math.log10(rough));
  return ([1, 2, 5, 10].find((factor) => factor * size >= rough) ?? 10) * size;
}
