import { expect, test } from 'vitest';
import { type Arrival, costAt, costHistory, costIn, typedCost } from './costs.ts';

const variant = (id: string, priceCents: number | null = null) => ({ id, priceCents });
const came = (variantId: string | null, held: number, quantity: number, cents: number): Arrival => {
  clock += 1;
  return { variantId, held, quantity, unitCostCents: cents, receivedAt: `day ${clock}` };
};
const typed = (variantId: string | null, cents: number | null) => {
  clock += 1;
  return typedCost(variantId, cents, `day ${clock}`);
};
let clock = 10;

const small = variant('P');
const large = variant('G');
const dear = variant('GG', 99_00);

test.each<[string, ReturnType<typeof variant>[], Arrival[], (number | null)[]]>([
  [
    'pieces in stock keep their share',
    [],
    [came(null, 0, 4, 10_00), came(null, 4, 4, 20_00)],
    [15_00],
  ],
  [
    'what was sold before it came has none',
    [],
    [came(null, 0, 4, 10_00), came(null, -2, 4, 20_00)],
    [20_00],
  ],
  ['what came for free is not known to cost nothing', [], [came(null, 0, 3, 0)], [null]],
  [
    'what came for free costs what the others do, whichever came first',
    [],
    [came(null, 0, 45, 0), came(null, 45, 10, 14_00), came(null, 55, 1, 0)],
    [14_00],
  ],
  [
    'what comes for free with paid pieces makes each of them cheaper',
    [],
    [
      { ...came(null, 0, 10, 12_00), receivedAt: 'day 1' },
      { ...came(null, 0, 2, 0), receivedAt: 'day 1' },
    ],
    [10_00],
  ],
  ['a cost of 0 that is typed is none', [], [came(null, 0, 3, 8_00), typed(null, 0)], [null]],
  ['a cost that is taken away is gone', [], [came(null, 0, 3, 8_00), typed(null, null)], [null]],
  [
    'near costs are shared',
    [small, large],
    [came('P', 0, 5, 10_00), came('G', 0, 5, 10_50)],
    [10_00, 10_00, 10_00],
  ],
  [
    'others are their own',
    [small, large],
    [came('P', 0, 5, 10_00), came('G', 0, 5, 10_51)],
    [10_00, 10_00, 10_51],
  ],
  [
    'the first that sells at the price of the product sets its cost',
    [dear, small, large],
    [came('GG', 0, 5, 30_00), came('P', 0, 5, 10_00), came('G', 0, 5, 10_20)],
    [10_00, 30_00, 10_00, 10_00],
  ],
  [
    'one size that came for free makes no other free',
    [small, large],
    [came('P', 0, 1, 0), came('G', 0, 5, 12_00)],
    [12_00, 12_00, 12_00],
  ],
  [
    'sizes that did not come keep their cost',
    [small, large],
    [typed(null, 40_00), came('G', 0, 0, 0), came('P', 10, 10, 80_00)],
    [60_00, 60_00, 40_00],
  ],
  [
    'a size that is added later begins at what the others cost by then',
    [small, large],
    [typed(null, 10_00), came('P', 0, 5, 30_00), came('G', 0, 0, 0), came('P', 0, 5, 60_00)],
    [60_00, 60_00, 30_00],
  ],
  [
    'a cost that is typed for all reaches those that share it',
    [small, large, dear],
    [came('P', 0, 5, 10_00), came('GG', 0, 5, 30_00), typed(null, 11_00)],
    [11_00, 11_00, 11_00, 30_00],
  ],
  [
    'what lay there of a size with its own price had cost what it first came at',
    [small, dear],
    [came('GG', 2, 1, 312_00), came('P', 4, 6, 24_00)],
    [24_00, 24_00, 312_00],
  ],
  [
    'what a size is taken to cost by nobody is not that of a dearer one',
    [small, dear],
    [typed(null, 24_00), came('GG', 0, 1, 312_00), typed(null, null)],
    [null, null, 312_00],
  ],
  [
    'a cost that is typed for one size is that of no other',
    [small, large],
    [typed(null, 10_00), typed('P', 40_00)],
    [10_00, 40_00, 10_00],
  ],
  [
    'nor where each size has its own price',
    [variant('30 ml', 99_00), dear],
    [typed('30 ml', 40_00)],
    [null, 40_00, null],
  ],
  [
    'nor does it take away what the others cost, where only that size ever came',
    [small, large],
    [came('G', 0, 5, 30_00), typed('G', 32_00)],
    [30_00, 30_00, 32_00],
  ],
  [
    'the others go on with what they cost, also where somebody speaks of the first size',
    [small, large],
    [came('P', 0, 10, 30_00), came('G', 0, 10, 30_00), typed('P', 32_00), came('G', 10, 10, 40_00)],
    [35_00, 32_00, 35_00],
  ],
  [
    'a size whose own cost is taken away shares that of the others again',
    [small, large],
    [typed(null, 10_00), typed('G', 50_00), typed('G', null), typed(null, 12_00)],
    [12_00, 12_00, 12_00],
  ],
  [
    'a cost that is typed for one size stays, however near, also when all get another',
    [small, large],
    [typed(null, 2500_00), typed('G', 2600_00), came('G', 1, 1, 2600_00), typed(null, 2550_00)],
    [2550_00, 2550_00, 2600_00],
  ],
  [
    'a wrong digit that is corrected brings a size back to the others',
    [small, large],
    [came('P', 0, 5, 10_00), came('G', 0, 5, 100_00), typed('G', 10_00), typed(null, 12_00)],
    [12_00, 12_00, 12_00],
  ],
  [
    'a size that set the cost and was given up leaves it to the next',
    [large, dear],
    [came('P', 0, 5, 10_00), came('G', 0, 5, 10_20), came('G', 0, 5, 14_00)],
    [14_00, 14_00, 14_00],
  ],
])('%s', (_, variants, all, expected) => {
  const last = costHistory({ variants }, all).at(-1);
  const ids = [null, ...variants.map(({ id }) => id)];
  expect(ids.map((id) => (last ? costIn(last, id) : null))).toEqual(expected);
});

test('a size with its own price was never sold at the cost of another', () => {
  const history = costHistory({ variants: [small, dear] }, [
    { ...came('P', 0, 5, 24_00), receivedAt: '2026-01-01' },
    { ...came('GG', 0, 5, 312_00), receivedAt: '2026-02-01' },
  ]);
  expect(costAt(history, 'GG', '2026-01-15')?.unitCostCents).toBe(312_00);
});

test('goods cost what was known first before anybody knew it', () => {
  const history = costHistory({ variants: [] }, [
    typedCost(null, null, '2026-01-01'),
    typedCost(null, 5_00, '2026-01-10'),
    typedCost(null, 6_00, '2026-01-20'),
  ]);
  const cost = (at: string) => costAt(history, null, at)?.unitCostCents;
  expect(['2025-12-01', '2026-01-05', '2026-01-15', '2026-01-25'].map(cost)).toEqual([
    5_00, 5_00, 5_00, 6_00,
  ]);
});
