import {
  type ProductMatrix,
  type ProductMatrixClass,
  type ProductMatrixItem,
  sumOf,
} from '@torvi/contracts';

/** Place of each class in the chart. Products that sell well are on the right, those with a high margin at the top. */
export const quadrants: Record<ProductMatrixClass, { isRight: boolean; isTop: boolean }> = {
  estrela: { isRight: true, isTop: true },
  carro_chefe: { isRight: true, isTop: false },
  joia_escondida: { isRight: false, isTop: true },
  encalhe: { isRight: false, isTop: false },
};

export interface MatrixPoint {
  item: ProductMatrixItem;
  value: ProductMatrixClass;
  /** Horizontal position in percent, from the left edge. `ny` is the vertical position, from the bottom edge. */
  nx: number;
  ny: number;
  /** Radius in pixels. It grows with the product's revenue. */
  r: number;
}

/**
 * Calculates where each product is drawn. The lines that divide the classes are always in the middle. Values near them
 * are spread out, so that similar products can be told apart.
 */
export function layoutMatrixPoints(
  items: readonly ProductMatrixItem[],
  cutoffs: ProductMatrix['cutoffs'],
  [smallest, largest]: readonly [number, number],
) {
  const judged = items.flatMap((item) => {
    const { class: value, sharePercent: share, marginPercent: margin } = item;
    return value && share !== null && margin !== null ? { item, value, share, margin } : [];
  });
  const shares = judged.map(({ share }) => share);
  const margins = judged.map(({ margin }) => margin);
  const xCut = cutoffs.popularityPercent ?? meanOf(shares) ?? 1;
  const yCut = cutoffs.marginPercent ?? meanOf(margins) ?? 0;

  const right = Math.max(xCut * 1.6, ...shares.map((share) => share * 1.08));
  const low = Math.min(yCut - 2, ...margins);
  const high = Math.max(yCut + 2, ...margins);
  const room = Math.max(1.5, (high - low) * 0.12);
  const xOf = quadrantScale(0, xCut, right, 5, 95);
  const yOf = quadrantScale(low - room, yCut, high + room, 13, 87);
  const mostRevenue = Math.max(1, ...judged.map(({ item }) => item.revenueCents));

  const points = judged
    .map(({ item, value, share, margin }): MatrixPoint => {
      const { isRight, isTop } = quadrants[value];
      const size = Math.sqrt(Math.max(0, item.revenueCents) / mostRevenue);
      return {
        item,
        value,
        nx: xOf(share, isRight),
        ny: yOf(margin, isTop),
        r: smallest + (largest - smallest) * size,
      };
    })
    // Small bubbles are drawn last, so that large ones don't cover them.
    .sort((a, b) => b.r - a.r);
  return { xCut, yCut, points };
}

/**
 * Returns a function that converts a value to a position from 0 to 100, with `cut` at 50. Its parameter `isUpper` says
 * on which side of the cut the value belongs, because a rounded value could end up on the wrong side.
 */
export function quadrantScale(
  low: number,
  cut: number,
  high: number,
  outLow: number,
  outHigh: number,
) {
  return (value: number, isUpper: boolean) => {
    const span = isUpper ? high - cut : cut - low;
    const way = (isUpper ? value - cut : cut - value) / Math.max(1e-9, span);
    const room = isUpper ? outHigh - 50 : 50 - outLow;
    const distance = Math.max(2, Math.sqrt(Math.min(1, Math.max(0, way))) * room);
    return isUpper ? 50 + distance : 50 - distance;
  };
}

function meanOf(numbers: readonly number[]): number | undefined {
  if (numbers.length === 0) return undefined;
  return sumOf(numbers, Number) / numbers.length;
}
