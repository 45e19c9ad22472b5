/*
 * Checks how sellers are split between slices of their own and a shared one, and that the slices
 * come in order of name.
 */
import { expect, test } from 'vitest';
import { type SellerShare, splitSellerSlices } from './splitSellerSlices.ts';

/**
 * The name doubles as the id, which keeps the keys unique as long as the names differ.
 */
const seller = (name: string, revenueCents: number): SellerShare => ({
  sellerId: name,
  name,
  revenueCents,
  salesCount: 1,
  avgTicketCents: revenueCents,
  commissionCents: 0,
  sharePercent: 0,
});

test.each([
  {
    team: 'five sellers, coloured by name',
    sellers: [
      seller('Érica', 9),
      seller('bia', 7),
      seller('Zeca', 5),
      seller('Ana', 3),
      seller('Davi', 1),
    ],
    names: ['Ana', 'bia', 'Davi', 'Érica', 'Zeca'],
    others: [0, 0],
  },
  {
    team: 'six sellers, of whom two share a slice',
    sellers: [3, 1, 6, 2, 5, 4].map((cents) => seller(`V${cents}`, cents)),
    names: ['V3', 'V4', 'V5', 'V6'],
    others: [2, 3],
  },
])('$team', ({ sellers, names, others }) => {
  // In the second case V3 to V6 keep their slices, and V2 and V1 add up to 3 cents.
  const { slices, othersCount, othersCents } = splitSellerSlices(sellers);
  expect(slices.map((slice) => slice.seller.name)).toEqual(names);
  expect([othersCount, othersCents]).toEqual(others);
});
