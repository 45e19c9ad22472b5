/*
 * Checks the geometry of the chart without rendering anything: the scale, the layout of the
 * bubbles, their names, what a position hits and where the card goes. The expected numbers are
 * worked out from the pixel constants in `plot.ts` and `pointLabels.ts`, so changing a margin or a
 * card size there means recalculating them here. Most tests share one plot of 1000 by 400 and
 * build their points with small helpers.
 */
import type { ProductMatrixClass, ProductMatrixItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { layoutMatrixPoints, type MatrixPoint, quadrantScale } from './matrixPoints.ts';
import { cardPlace, classTitleAt, pointAt } from './plot.ts';
import { placeLabels, truncateLabel } from './pointLabels.ts';

/**
 * The name doubles as the id. The layout reads only class, share, margin and revenue; the other
 * figures are filler.
 */
const product = (
  name: string,
  value: ProductMatrixClass,
  sharePercent: number | null,
  marginPercent: number | null,
  revenueCents = 100_00,
): ProductMatrixItem => ({
  productId: name,
  name,
  imageUrl: null,
  categoryName: null,
  class: value,
  quantity: 10,
  unit: 'un',
  sharePercent,
  orders: 8,
  revenueCents,
  avgPriceCents: 10_00,
  marginPercent,
  profitCents: null,
  trend: 'stable',
  trendPercent: 0,
});

// For 20, the way from the cut is (20 - 10) / (50 - 10) = 0.25. Its root, 0.5, takes half of the
// 45 units between 50 and 95, which gives 72.5. A value on the wrong side of the cut counts as 0
// and gets the minimum distance of 2.
test.each([
  { value: 10, isUpper: true, place: 52, why: 'the cut itself, two units off the line' },
  { value: 20, isUpper: true, place: 72.5, why: 'a quarter of the way is half of the room' },
  { value: 50, isUpper: true, place: 95, why: 'the end' },
  { value: 99, isUpper: true, place: 95, why: 'beyond the end' },
  { value: 9, isUpper: true, place: 52, why: 'below the cut, in a class above it' },
  { value: 7.5, isUpper: false, place: 27.5, why: 'the same way down' },
  { value: -5, isUpper: false, place: 5, why: 'below the start' },
])('$value stands at $place: $why', ({ value, isUpper, place }) => {
  expect(quadrantScale(0, 10, 50, 5, 95)(value, isUpper)).toBeCloseTo(place);
});

/**
 * Without cutoffs, the layout uses the mean share and the mean margin of the items as cuts.
 */
const unknownCuts = { eligibleCount: 0, popularityPercent: null, marginPercent: null };
const placesOf = (items: ProductMatrixItem[], cutoffs = unknownCuts) =>
  layoutMatrixPoints(items, cutoffs, [5, 21]).points.map(({ item, nx, ny, r }) => [
    item.name,
    Math.round(nx),
    Math.round(ny),
    Math.round(r),
  ]);

// In the shop with losses, the mean margin is 10 and the scale runs from -39.6 to 59.6. "Top" is
// 40 above the cut: the root of 40 / 49.6, times 37, is about 33, hence 83. The negative revenue
// of "Meia" counts as 0, which gives the smallest radius, 5. The largest bubble comes first in the
// result.
test.each([
  { shop: 'no product', items: [], places: [] },
  {
    shop: 'a single one, which is the average',
    items: [product('Boné', 'estrela', 100, 40)],
    places: [['Boné', 52, 52, 21]],
  },
  {
    shop: 'losses and returns',
    items: [
      product('Meia', 'encalhe', 5, -30, -10_00),
      product('Top', 'joia_escondida', 5, 50, 400_00),
    ],
    places: [
      ['Top', 48, 83, 21],
      ['Meia', 48, 17, 5],
    ],
  },
  {
    shop: 'what has no figures',
    items: [product('Sem margem', 'estrela', 10, null), product('Sem peças', 'estrela', null, 30)],
    places: [],
  },
])('$shop has its place', ({ items, places }) => {
  expect(placesOf(items)).toEqual(places);
});

/**
 * One percent is 10 pixels across and 4 pixels down, which makes the expected positions easy to
 * check.
 */
const plot = { left: 0, top: 0, width: 1000, height: 400 };
const point = (name: string, nx: number, ny: number, r = 10): MatrixPoint => ({
  item: product(name, 'estrela', 1, 1),
  value: 'estrela',
  nx,
  ny,
  r,
});
const labelsOf = (points: MatrixPoint[], room = { count: 7, length: 22 }) =>
  placeLabels(points, plot, room).map(({ text, textAnchor, x }) => [text, textAnchor, x]);

// The name of "Boné" would reach 495 on the right, into the middle of "Top", which starts at 494,
// so it goes to the left. "Legging" has no room on the right and meets "Meia" on the left. It goes
// above, shifted to 973.25 so that its 49.5 pixels end 2 before the edge.
test('names stand where they cover neither a bubble nor the edge', () => {
  expect(
    labelsOf([
      point('Top', 50, 50),
      point('Boné', 45, 50),
      point('Legging', 98.5, 50),
      point('Meia', 95, 50),
    ]),
  ).toEqual([
    ['Top', 'start', 515],
    ['Boné', 'end', 435],
    ['Legging', 'middle', 973.25],
    ['Meia', 'end', 935],
  ]);
});

// The ellipsis counts towards the length, and a space before it is dropped. That is why
// "Camiseta…" has 9 characters and not 10.
test('only the first points are named, and long names are cut', () => {
  const points = [point('Camiseta manga longa', 20, 50), point('Top', 60, 50)];
  expect(labelsOf(points, { count: 1, length: 10 })).toEqual([['Camiseta…', 'start', 215]]);
  expect(truncateLabel('Dez letras', 10)).toBe('Dez letras');
  expect(truncateLabel('Onze letras', 10)).toBe('Onze letr…');
});

// The small bubble stands at 500 and reaches 12 pixels despite its radius of 4; the neighbour
// stands at 520. At 508 both are in reach, 8 and 12 pixels away, so the small one wins. At 487 it
// is 13 pixels away, too far.
test('a small bubble can be hit beside it, and the nearest one answers', () => {
  const [small, neighbour] = [point('Top', 50, 50, 4), point('Boné', 52, 50, 15)];
  const hit = (x: number, y: number) => pointAt([neighbour, small], plot, x, y);
  expect(hit(491, 200)).toBe(small);
  expect(hit(508, 200)).toBe(small);
  expect(hit(512, 200)).toBe(neighbour);
  expect(hit(487, 200)).toBeUndefined();
});

test('the names of the classes can be pressed', () => {
  expect(classTitleAt(plot, 900, 10)).toBe('estrela');
  expect(classTitleAt(plot, 100, 390)).toBe('encalhe');
  expect(classTitleAt(plot, 100, 200)).toBeUndefined();
});

// On a width of 300 the card can't start further right than 56, so it no longer fits beside the
// bubble and goes above or below. In the last case it starts at 212 and ends at 420, past the
// plot's foot, because staying inside would cover the bubble.
test.each([
  { where: 'at the left', nx: 20, ny: 50, width: 1000, place: { left: 220, top: 130 } },
  { where: 'at the right', nx: 80, ny: 50, width: 1000, place: { left: 540, top: 130 } },
  { where: 'near the foot', nx: 20, ny: 13, width: 1000, place: { left: 220, top: 188 } },
  { where: 'high up on a phone', nx: 48, ny: 80, width: 300, place: { left: 56, top: 188 } },
  { where: 'low down on a phone', nx: 48, ny: 20, width: 300, place: { left: 56, top: 4 } },
  { where: 'amid a phone', nx: 48, ny: 52, width: 300, place: { left: 56, top: 212 } },
])('the card of a bubble $where leaves it in sight', ({ nx, ny, width, place }) => {
  expect(cardPlace(point('Top', nx, ny), { ...plot, width })).toEqual(place);
});

// The plot's own offset counts in the limits: the lowest top is 6 + 368 - 208 - 4 = 162, and the
// card starts at least 4 pixels right of 26.
test('the card of a bubble covers none of the scales beside the plot', () => {
  const framed = { left: 26, top: 6, width: 1000, height: 368 };
  expect(cardPlace(point('Top', 80, 5), framed)).toEqual({ left: 566, top: 162 });
  expect(cardPlace(point('Top', 60, 20), { ...framed, width: 262 }).left).toBe(30);
});
