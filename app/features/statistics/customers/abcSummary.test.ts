/*
 * Checks the class counts and sales shares that abcSummary works out, above all when the report
 * lists only part of the customers. The table covers a full list, lists that end within class A or
 * class B, a single buyer and an empty shop. Expected values stand in the order A, B, C.
 */
import type { AbcClass, CustomersAbcReport } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { abcSummary } from './abcSummary.ts';

/** Returns `count` customers of one class, each with the same share of the sales. */
function customers(count: number, abcClass: AbcClass, sharePercent: number) {
  // The index keeps the ids apart within a class. The cumulative percentage can stay 0 because
  // abcSummary reads only the class and the share of an item.
  return Array.from({ length: count }, (_, index): CustomersAbcReport['items'][number] => ({
    customerId: `${abcClass}${index}`,
    name: 'Ana',
    phone: null,
    abcClass,
    revenueCents: 10_00,
    ordersCount: 1,
    sharePercent,
    cumulativePercent: 0,
  }));
}

/**
 * Sums of decimal shares can miss the exact value by a tiny fraction, so shares are compared with
 * one decimal place.
 */
const round = (number: number) => Math.round(number * 10) / 10;

test.each([
  {
    shop: 'everybody is listed',
    items: [...customers(1, 'A', 82), ...customers(2, 'B', 7), ...customers(1, 'C', 4)],
    summary: { A: 1, B: 2, C: 1 },
    counts: [1, 2, 1],
    shares: [82, 14, 4],
  },
  {
    shop: '1,000 customers who bought the same, 200 of them listed',
    items: customers(200, 'A', 0.1),
    summary: { A: 800, B: 150, C: 50 },
    counts: [800, 150, 50],
    shares: [80, 15, 5],
  },
  {
    shop: 'the list ends within class B',
    items: [...customers(150, 'A', 0.54), ...customers(50, 'B', 0.1)],
    summary: { A: 150, B: 200, C: 150 },
    counts: [150, 200, 150],
    shares: [81, 14, 5],
  },
  {
    shop: 'one customer who bought it all',
    items: customers(1, 'A', 100),
    summary: { A: 1, B: 0, C: 0 },
    counts: [1, 0, 0],
    shares: [100, 0, 0],
  },
  {
    shop: 'nobody',
    items: [],
    summary: { A: 0, B: 0, C: 0 },
    counts: [0, 0, 0],
    shares: [0, 0, 0],
  },
])('$shop', ({ items, summary, counts, shares }) => {
  // When the list ends within B, A is complete and sums to 150 × 0.54 = 81. B has 50 of 200
  // listed, so it gets the limit 95 − 81 = 14, and C gets 100 − 81 − 14 = 5.
  const classes = abcSummary({ items, summary });
  expect(classes.map((share) => share.customers)).toEqual(counts);
  expect(classes.map((share) => round(share.sharePercent))).toEqual(shares);
});
