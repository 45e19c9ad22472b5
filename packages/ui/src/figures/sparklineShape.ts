interface Point {
  x: number;
  y: number;
}

interface Frame {
  width: number;
  height: number;
  /** Room for the stroke and the end dot, on every side. */
  inset: number;
}

/** Spreads the values over the frame, the highest at the top. */
export function sparklinePoints(data: readonly number[], { width, height, inset }: Frame): Point[] {
  const values = data.filter(Number.isFinite);
  const low = Math.min(...values);
  const range = Math.max(...values) - low;
  const innerWidth = Math.max(1, width - 2 * inset);
  const innerHeight = Math.max(1, height - 2 * inset);
  const step = values.length > 1 ? innerWidth / (values.length - 1) : 0;

  return values.map((value, index) => ({
    x: inset + index * step,
    y: range === 0 ? height / 2 : inset + innerHeight * (1 - (value - low) / range),
  }));
}

/**
 * A smooth line that never swings past the values it joins (monotone cubic, after Fritsch and
 * Carlson): a day without sales must not dip below zero.
 */
export function smoothPath(points: readonly Point[]): string {
  const [first] = points;
  if (!first) return '';

  const segments = points.slice(1).map((to, index) => {
    const from = points[index] ?? to;
    const run = to.x - from.x;
    return { from, to, run, slope: run === 0 ? 0 : (to.y - from.y) / run };
  });
  const tangents = smoothTangents(segments.map(({ slope }) => slope));
  const curves = segments.map(({ from, to, run }, index) => {
    const third = run / 3;
    const leaving = pair(from.x + third, from.y + (tangents[index] ?? 0) * third);
    const arriving = pair(to.x - third, to.y - (tangents[index + 1] ?? 0) * third);
    return `C${leaving} ${arriving} ${pair(to.x, to.y)}`;
  });
  return `M${pair(first.x, first.y)}${curves.join('')}`;
}

/** The steepness of the line at each point, from the slopes between them. */
function smoothTangents(slopes: readonly number[]): number[] {
  const tangents = [...slopes, 0].map((slope, index) => {
    const before = slopes[index - 1] ?? slope;
    const after = slopes[index] ?? before;
    return before * after <= 0 ? 0 : (before + after) / 2;
  });

  slopes.forEach((slope, index) => {
    if (slope === 0) return;
    const start = tangents[index] ?? 0;
    const end = tangents[index + 1] ?? 0;
    const excess = Math.hypot(start, end) / (3 * Math.abs(slope));
    if (excess > 1) {
      tangents[index] = start / excess;
      tangents[index + 1] = end / excess;
    }
  });
  return tangents;
}

const pair = (x: number, y: number) => `${x.toFixed(2)},${y.toFixed(2)}`;
