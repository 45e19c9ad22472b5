/*
 * Signs in to the test shop and reads its analysis reports, to check that the data behind them
 * leaves no group empty.
 */
import type {
  ProductMatrix,
  ProductPairs,
  StockCoverageReport,
  StockInsightsReport,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { testShop } from '../testing/testShop.ts';

const shop = testShop();

test('whoever opens the demo shop finds something in every analysis', async () => {
  const call = await shop.signedIn();
  const read = async <Report>(address: string) => (await call<Report>(`GET ${address}`)).body;

  const { counts, waiting } = await read<ProductMatrix>('/intelligence/matrix');
  // The smallest count is above zero only if every group has a product.
  expect(Math.min(...Object.values(counts))).toBeGreaterThan(0);
  expect(waiting.map(({ reason }) => reason)).toContain('sem_custo');

  const [pair] = (await read<ProductPairs>('/intelligence/affinities')).items;
  // A lift above 1 means that two products sell together more often than by chance. An empty list
  // fails here too.
  expect(pair?.lift).toBeGreaterThan(1.5);

  const stock = await read<StockCoverageReport>('/intelligence/stock');
  expect(Math.min(...Object.values(stock.counts))).toBeGreaterThan(0);
  const { stalled } = await read<StockInsightsReport>('/reports/stock-insights?days=60');
  // Both reports must list the same unsold product.
  for (const idle of [stock.idle.items, stalled]) {
    expect(idle.map(({ name }) => name)).toContain('Casaco forrado de inverno');
  }
});
