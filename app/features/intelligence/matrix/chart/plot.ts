import { matrixClassOrder } from '@torvi/contracts';
import { type MatrixPoint, quadrants } from './matrixPoints.ts';

/** Area of the chart in which products are drawn, in pixels. */
export interface Plot {
  left: number;
  top: number;
  width: number;
  height: number;
}

export const centerOf = ({ nx, ny }: Pick<MatrixPoint, 'nx' | 'ny'>, plot: Plot) => ({
  x: plot.left + (nx / 100) * plot.width,
  y: plot.top + (1 - ny / 100) * plot.height,
});

/** Returns the product at this position. Small bubbles can be hit up to 12 pixels from their centre. */
export function pointAt(
  points: readonly MatrixPoint[],
  plot: Plot,
  x: number,
  y: number,
): MatrixPoint | undefined {
  let nearest: MatrixPoint | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const point of points) {
    const center = centerOf(point, plot);
    const distance = Math.hypot(center.x - x, center.y - y);
    if (distance <= Math.max(12, point.r) && distance < least) {
      nearest = point;
      least = distance;
    }
  }
  return nearest;
}

/**
 * Height in pixels of the strips at the top and bottom that show the names of the classes. No product is drawn there.
 */
export const titleHeight = 28;

/** Returns the class whose name is at this position. Undefined: there is none. */
export function classTitleAt({ left, top, width, height }: Plot, x: number, y: number) {
  const isTop = y < top + titleHeight;
  if (!isTop && y < top + height - titleHeight) return undefined;
  const isRight = x > left + width / 2;
  return matrixClassOrder.find(
    (value) => quadrants[value].isRight === isRight && quadrants[value].isTop === isTop,
  );
}

export const cardWidth = 240;
/** Height of a card on which the product's name takes two lines. */
const cardHeight = 208;

/**
 * Returns where to show a product's card: beside its bubble, on the side with more room. If the chart is too narrow for
 * that, above or below the bubble, so that the card doesn't cover it.
 */
export function cardPlace(point: MatrixPoint, plot: Plot) {
  const { x, y } = centerOf(point, plot);
  const distance = point.r + 10;
  const beside = point.nx > 50 ? x - distance - cardWidth : x + distance;
  const rightmost = plot.left + plot.width - cardWidth - 4;
  const left = clamp(Math.min(plot.left + 4, rightmost), beside, rightmost);
  const highest = plot.top + 4;
  const lowest = plot.top + plot.height - cardHeight - 4;
  if (left === beside) return { left, top: clamp(highest, y - 70, lowest) };
  const top =
    point.ny < 50 ? Math.min(highest, y - distance - cardHeight) : Math.max(lowest, y + distance);
  return { left, top };
}

export const clamp = (low: number, value: number, high: number) =>
  Math.max(low, Math.min(value, high));
