/*
 * Checks `rankingRows` with one small list: the sequence for each order, how ties are settled, and
 * when rows get a place or open the part without a score.
 */
import type { ProfitRankingItem, RankingOrder } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { rankingRows } from './rankingRows.ts';

function product(name: string, figures: Partial<ProfitRankingItem>): ProfitRankingItem {
  return {
    productId: name,
    name,
    imageUrl: null,
    categoryName: null,
    class: null,
    score: null,
    reason: null,
    orders: 5,
    quantity: 10,
    unit: 'un',
    revenueCents: 100_00,
    marginPercent: null,
    profitCents: null,
    ...figures,
  };
}

/**
 * Listed by falling score with the unscored last, as `rankingRows` expects for `score`, an order
 * in which it doesn't sort.
 */
const items = [
  product('Legging', { score: 100, marginPercent: 40, quantity: 30, revenueCents: 3000_00 }),
  product('Top', { score: 60, marginPercent: -5, revenueCents: 500_00 }),
  product('Meia', { score: 0, marginPercent: 40, quantity: 30, revenueCents: 3000_00 }),
  product('Bolsa', { revenueCents: 200_00 }),
  product('Luva', { revenueCents: 800_00, quantity: 0 }),
];
const namesOf = (order: RankingOrder) =>
  rankingRows(items, order).map(({ product }) => product.name);

test('equal figures go by revenue, and what has none comes last', () => {
  expect(namesOf('score')).toEqual(['Legging', 'Top', 'Meia', 'Bolsa', 'Luva']);
  // Legging and Meia tie on margin and revenue, so they keep their input order. A margin of -5
  // still comes before none, and among those without one, 800 beats 200.
  expect(namesOf('margem')).toEqual(['Legging', 'Meia', 'Top', 'Luva', 'Bolsa']);
  expect(namesOf('pecas')).toEqual(['Legging', 'Meia', 'Top', 'Bolsa', 'Luva']);
  expect(namesOf('receita')).toEqual(['Legging', 'Meia', 'Luva', 'Top', 'Bolsa']);
});

test('only the order by score has places, and parts those without one', () => {
  // A row that opens the rest is shown as 'rest' in place of its null.
  const placesOf = (...asked: Parameters<typeof rankingRows>) =>
    rankingRows(...asked).map(({ place, opensRest }) => (opensRest ? 'rest' : place));

  expect(placesOf(items, 'score')).toEqual([1, 2, 3, 'rest', null]);
  // With no scored product before it, the first row opens nothing, so no heading would appear.
  expect(placesOf(items.slice(3), 'score')).toEqual([null, null]);
  expect(placesOf(items.slice(0, 2), 'score')).toEqual([1, 2]);
  expect(placesOf(items, 'pecas')).toEqual([null, null, null, null, null]);
});
