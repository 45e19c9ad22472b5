interface Point {
  x: number;
  y: number;
}

interface Frame {
  width: number;
  height: number;
  /** Space in pixels on every side, for the stroke and the dot at the end. */
  inset: number;
}

/** Returns a point for each value, evenly spaced from left to right, with the highest value at the top. */
export function sparklinePoints(data: readonly number[], { width, height, inset }: Frame): Point[] {
  const values = data.filter(Number.isFinite);
  const lowest = Math.min(...values);
  const range = Math.max(...values) - lowest;
  const innerWidth = Math.max(1, width - 2 * inset);
  const innerHeight = Math.max(1, height - 2 * inset);
  const gapWidth = values.length > 1 ? innerWidth / (values.length - 1) : 0;

  return values.map((value, index) => {
    const distanceFromTop = 1 - (value - lowest) / range;
    return {
      x: inset + index * gapWidth,
      y: range === 0 ? height / 2 : inset + innerHeight * distanceFromTop,
    };
  });
}

/**
 * Returns an SVG path that joins the points in a smooth line. The line never goes beyond the values that it joins, so
 * that a day without sales doesn't dip below zero (monotone cubic interpolation after Fritsch and Carlson).
 */
export function smoothPath(points: readonly Point[]): string {
  const [firstPoint] = points;
  if (!firstPoint) return '';

  const segments = segmentsBetween(points);
  const segmentSlopes = segments.map(({ slope }) => slope);
  const pointSlopes = limitSlopes(averageSlopes(segmentSlopes), segmentSlopes);
  const curves = segments.map(({ start, end, width }, index) => {
    const startSlope = pointSlopes[index] ?? 0;
    const endSlope = pointSlopes[index + 1] ?? 0;
    const third = width / 3;
    const startControl = { x: start.x + third, y: start.y + startSlope * third };
    const endControl = { x: end.x - third, y: end.y - endSlope * third };
    return `C${coordinates(startControl)} ${coordinates(endControl)} ${coordinates(end)}`;
  });
  return `M${coordinates(firstPoint)}${curves.join('')}`;
}

function segmentsBetween(points: readonly Point[]) {
  return points.slice(1).map((end, index) => {
    const start = points[index] ?? end;
    const width = end.x - start.x;
    const slope = width === 0 ? 0 : (end.y - start.y) / width;
    return { start, end, width, slope };
  });
}

/** Returns the slope of the line at each point: the average of the segments beside it, or 0 at peaks and valleys. */
function averageSlopes(segmentSlopes: readonly number[]): number[] {
  const pointCount = segmentSlopes.length + 1;
  return Array.from({ length: pointCount }, (_, index) => {
    const slopeBefore = segmentSlopes[index - 1] ?? segmentSlopes[index] ?? 0;
    const slopeAfter = segmentSlopes[index] ?? slopeBefore;
    const changesDirection = slopeBefore * slopeAfter <= 0;
    return changesDirection ? 0 : (slopeBefore + slopeAfter) / 2;
  });
}

/** Reduces slopes that are so steep that the line would go beyond the values at the ends of a segment. */
function limitSlopes(pointSlopes: readonly number[], segmentSlopes: readonly number[]): number[] {
  const limitedSlopes = [...pointSlopes];
  segmentSlopes.forEach((segmentSlope, index) => {
    if (segmentSlope === 0) return;
    const startSlope = limitedSlopes[index] ?? 0;
    const endSlope = limitedSlopes[index + 1] ?? 0;
    const steepestAllowed = 3 * Math.abs(segmentSlope);
    const excessFactor = Math.hypot(startSlope, endSlope) / steepestAllowed;
    if (excessFactor <= 1) return;
    limitedSlopes[index] = startSlope / excessFactor;
    limitedSlopes[index + 1] = endSlope / excessFactor;
  });
  return limitedSlopes;
}

const coordinates = ({ x, y }: Point) => `${x.toFixed(2)},${y.toFixed(2)}`;
