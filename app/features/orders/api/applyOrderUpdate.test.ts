import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import { anOrder } from '../shared/testing.ts';
import { applyOrderUpdate } from './applyOrderUpdate.ts';
import { orderKeys } from './keys.ts';

test('the answer takes the place of the order, and everything else is read anew', async () => {
  const cache = new QueryClient();
  const others = [
    orderKeys.detail('other'),
    orderKeys.receipt('order'),
    orderKeys.counts,
    ['stock'],
  ];
  for (const key of [orderKeys.detail('order'), ...others, ['team']]) cache.setQueryData(key, {});
  const isStale = (key: readonly unknown[]) => cache.getQueryState(key)?.isInvalidated;

  const order = anOrder({ status: 'canceled' });
  await applyOrderUpdate(cache, order);
  expect(cache.getQueryData(orderKeys.detail('order'))).toEqual(order);
  expect(isStale(orderKeys.detail('order'))).toBe(false);
  expect(others.map(isStale)).toEqual([true, true, true, true]);
  expect(isStale(['team'])).toBe(false);
});
