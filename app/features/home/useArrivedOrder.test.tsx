// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { emitOrderActivity } from '#core/live/orderActivity.ts';
import type { CatalogOrder } from './api/catalogOrders.ts';
import { useArrivedOrder } from './useArrivedOrder.ts';

const listOf = (...numbers: number[]) =>
  numbers.map((number) => ({ id: `o${number}`, number }) as CatalogOrder);

test('only an order that comes is told, and one that a toast has told of is not', () => {
  const { result, rerender } = renderHook(useArrivedOrder, {
    initialProps: undefined as CatalogOrder[] | undefined,
  });
  const toldAfter = (...numbers: number[]) => {
    rerender(listOf(...numbers));
    return result.current?.number;
  };
  expect(toldAfter(7, 6)).toBeUndefined();
  expect(toldAfter(8, 7, 6)).toBe(8);

  act(() => emitOrderActivity('o9', 'created'));
  expect(toldAfter(9, 8, 7)).toBe(8);
  // Orders 8 and 9 have left the list. Order 7 is now the newest one in it, but must not be announced as new.
  expect(toldAfter(7, 6, 5)).toBe(8);
  expect(toldAfter(10, 7, 6)).toBe(10);
});
