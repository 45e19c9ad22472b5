/*
 * Simulates a connection that is lost during the second batch, and checks that the next attempt
 * begins with that batch and doesn't repeat the first.
 */
import { expect, test } from 'vitest';
import { importInBatches } from './importInBatches.ts';

test('a failed batch is left to be sent again, and the earlier ones are not', async () => {
  const contacts = Array.from({ length: 12_000 }, (_, at) => ({
    name: `Contato ${at}`,
    phone: null,
    email: null,
  }));
  const sizes: number[] = [];
  let isOnline = true;
  const send = async (batch: unknown[]) => {
    sizes.push(batch.length);
    if (!isOnline) throw new Error('Sem conexão');
    // Goes offline after the first call only. The size is recorded before the error is thrown, so
    // sizes includes the failed batch.
    isOnline = sizes.length !== 1;
    return { created: batch.length - 1, skipped: 1 };
  };

  const first = await importInBatches(contacts, send);
  expect(first).toMatchObject({ created: 4_999, skipped: 1, failure: new Error('Sem conexão') });
  isOnline = true;
  const second = await importInBatches(first.left, send);
  expect(second).toEqual({ created: 6_998, skipped: 2, left: [] });
  // Of 12,000 contacts, 5,000 succeed and 5,000 fail. The 7,000 left are then sent as 5,000 and
  // 2,000, which creates 4,999 + 1,999 = 6,998.
  expect(sizes).toEqual([5_000, 5_000, 5_000, 2_000]);
});
