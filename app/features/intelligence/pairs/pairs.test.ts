/*
 * Checks the rules that the pairs tab relies on: which way a pair reads, how pairs are ranked by
 * strength, and where the wording for a lift changes. The first two come from the contracts
 * package, the last from `liftText`.
 */
import { type ProductPair, pairDirection, sortByConfidence } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { liftText } from './liftText.ts';

const product = (name: string) => ({ productId: name, name, imageUrl: null });

function pair(confidenceAB: number, confidenceBA: number, lift = 1, orders = 2): ProductPair {
  return { a: product('Top'), b: product('Legging'), confidenceAB, confidenceBA, lift, orders };
}

test.each([
  { ab: 40, ba: 12, reads: ['Top', 'Legging', 40, 12] },
  { ab: 12, ba: 40, reads: ['Legging', 'Top', 40, 12] },
  { ab: 25, ba: 25, reads: ['Top', 'Legging', 25, 25] },
])('$ab% one way and $ba% the other read from $reads.0', ({ ab, ba, reads }) => {
  const { from, to, confidence, otherConfidence } = pairDirection(pair(ab, ba));
  expect([from.name, to.name, confidence, otherConfidence]).toEqual(reads);
});

test('the strongest pairs come first, whichever way they read', () => {
  // The highest confidence of each pair is 20, 30, 30, 30 and 31. Lift 3 puts `lifted` ahead of
  // the other two with 30, and 5 orders put `often` before `rare` with 4. `weak` has the best lift
  // and the most orders, yet stays last because confidence counts first.
  const [weak, often, rare, lifted, strong] = [
    pair(20, 19, 9, 9),
    pair(30, 10, 2, 5),
    pair(10, 30, 2, 4),
    pair(30, 30, 3, 2),
    pair(5, 31),
  ];
  const asSent = [weak, rare, often, lifted, strong];
  expect(sortByConfidence(asSent)).toEqual([strong, lifted, often, rare, weak]);
});

test.each([
  [1.5, 'Saem juntas 1,5 vezes mais do que o acaso explicaria'],
  [1.49, 'Saem juntas um pouco mais do que o acaso explicaria'],
  [1, 'Saem juntas um pouco mais do que o acaso explicaria'],
  [0.9, 'Saem juntas menos do que o acaso explicaria'],
])('a lift of %d reads "%s"', (lift, text) => {
  expect(liftText(lift)).toBe(text);
});
