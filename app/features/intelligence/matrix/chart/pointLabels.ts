import { truncate } from '@torvi/contracts';
import type { MatrixPoint } from './matrixPoints.ts';
import { centerOf, clamp, type Plot } from './plot.ts';

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

interface PointLabel {
  id: string;
  text: string;
  x: number;
  y: number;
  textAnchor: 'start' | 'middle' | 'end';
}

/** Maximum number of names, and their maximum length in characters. */
interface LabelRoom {
  count: number;
  length: number;
}

/**
 * Returns the names to show beside bubbles, for the products with the highest revenue. A name is left out if it would
 * cover another name or the middle of a bubble. `points` must have the highest revenue first.
 */
export function placeLabels(
  points: readonly MatrixPoint[],
  plot: Plot,
  { count, length }: LabelRoom,
): PointLabel[] {
  const cores = points
    .filter(({ r }) => r >= 6)
    .map((point) => ({ point, box: coreOf(point, plot) }));
  const taken: Box[] = [];
  return points.slice(0, count).flatMap((point) => {
    const text = truncateLabel(point.item.name, length);
    const place = placesAround(point, plot, text.length * 6.5 + 4).find(
      ({ box }) =>
        isInside(box, plot) &&
        !taken.some((other) => boxesOverlap(box, other)) &&
        !cores.some((core) => core.point !== point && boxesOverlap(box, core.box)),
    );
    if (!place) return [];
    const { box, ...label } = place;
    taken.push(box);
    return { id: point.item.productId, text, ...label };
  });
}

/**
 * Returns the possible places for a name, best first: right, left, above, below. Above and below the bubble, the name
 * is shifted sideways if it would cross the edge of the chart.
 */
function placesAround(point: MatrixPoint, plot: Plot, width: number) {
  const { x, y } = centerOf(point, plot);
  const { r } = point;
  const beside = { top: y - 7.5, bottom: y + 7.5 };
  const middleX = clamp(plot.left + 2 + width / 2, x, plot.left + plot.width - 2 - width / 2);
  const middle = { left: middleX - width / 2, right: middleX + width / 2 };
  return [
    {
      x: x + r + 5,
      y: y + 4,
      textAnchor: 'start',
      box: { left: x + r + 3, right: x + r + 5 + width, ...beside },
    },
    {
      x: x - r - 5,
      y: y + 4,
      textAnchor: 'end',
      box: { left: x - r - 5 - width, right: x - r - 3, ...beside },
    },
    {
      x: middleX,
      y: y - r - 6,
      textAnchor: 'middle',
      box: { top: y - r - 18, bottom: y - r - 3, ...middle },
    },
    {
      x: middleX,
      y: y + r + 14,
      textAnchor: 'middle',
      box: { top: y + r + 2, bottom: y + r + 17, ...middle },
    },
  ] as const;
}

function coreOf(point: MatrixPoint, plot: Plot): Box {
  const { x, y } = centerOf(point, plot);
  const half = point.r * 0.6;
  return { left: x - half, right: x + half, top: y - half, bottom: y + half };
}

/** Tells whether a name fits into the chart without covering the names of the classes. */
const isInside = (box: Box, { left, top, width, height }: Plot) =>
  box.left >= left + 2 &&
  box.right <= left + width - 2 &&
  box.top >= top + 22 &&
  box.bottom <= top + height - 18;

const boxesOverlap = (a: Box, b: Box) =>
  a.left < b.right && a.right > b.left && a.top < b.bottom && a.bottom > b.top;

export const truncateLabel = (name: string, length: number) =>
  truncate(name, length).replace(/\s+…$/, '…');
