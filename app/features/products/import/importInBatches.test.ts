// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { importInBatches } from './importInBatches.ts';
import type { ReadyRow } from './mapProductImportRows.ts';

const rows = Array.from(
  { length: 2_500 },
  (_, at): ReadyRow => ({
    line: at + 2,
    name: `Produto ${at}`,
    priceCents: 10_00,
    costCents: null,
    code: null,
    barcode: null,
    category: null,
    stock: null,
    description: null,
    errors: [],
  }),
);

afterEach(() => vi.unstubAllGlobals());

/**
 * Fakes a server that skips the first row of each batch. The connection fails for the batch with the number
 * `failingBatch`.
 */
function playServer(failingBatch?: number) {
  const sizes: number[] = [];
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: string }) => {
    const { length } = JSON.parse(body).rows;
    sizes.push(length);
    if (sizes.length === failingBatch) throw new TypeError('Failed to fetch');
    return Response.json({ created: length - 1, skipped: [{ row: 0, reason: 'Já existe' }] });
  });
  return sizes;
}

test('a long sheet goes in batches, and every row left out is named', async () => {
  const sizes = playServer();
  const progress: number[] = [];
  const outcome = await importInBatches(rows, (done) => progress.push(done));
  expect(sizes).toEqual([1_000, 1_000, 500]);
  expect(progress).toEqual([1_000, 2_000, 2_500]);
  expect(outcome).toEqual({
    created: 2_497,
    refused: [2, 1_002, 2_002].map((line) => ({
      line,
      name: `Produto ${line - 2}`,
      reason: 'Já existe',
    })),
    left: [],
    error: null,
  });
});

test('a failed batch ends the import and leaves the rest', async () => {
  const sizes = playServer(2);
  const { created, left, error } = await importInBatches(rows, () => {});
  expect(sizes).toHaveLength(2);
  expect(created).toBe(999);
  expect(left).toEqual(rows.slice(1_000));
  expect(error?.message).toMatch(/^Sem conexão/);
});
