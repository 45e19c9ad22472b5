import { parseDeliverySettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { distanceLadder } from './distanceLadder.ts';

const usual = parseDeliverySettings({}).localDelivery.distance;

test.each([
  [2, 15, [2, 5, 10, 15]],
  [0, 100, [5, 10, 30, 100]],
  [3, 300, [3, 5, 30, 300]],
  [20, 10, [10]],
])('from %i km included to %i km at most', (includedKm, maxKm, ladder) => {
  expect(distanceLadder({ ...usual, includedKm, maxKm })).toEqual(ladder);
});
