// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { StockCoverageItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { useTicks } from './useTicks.ts';

const item = (productId: string, suggestedQty: number) =>
  ({ productId, variantId: null, suggestedQty }) as StockCoverageItem;

test('what is ticked stays so under other filters, and ends when there is enough of it', () => {
  const [meia, bota, tenis] = [item('meia', 8), item('bota', 2), item('tenis', 25)];
  const { result, rerender } = renderHook(useTicks, { initialProps: [meia, bota, tenis] });
  const toggle = (...rows: StockCoverageItem[]) => act(() => result.current.toggle(rows));
  const chosen = () => result.current.chosen.map(({ productId }) => productId);

  toggle(tenis);
  toggle(meia, bota);
  expect(chosen()).toEqual(['tenis', 'meia', 'bota']);
  // All at once, under a filter that hides the tennis shoes.
  toggle(meia, bota);
  expect(chosen()).toEqual(['tenis']);
  // One is missing, so all are ticked.
  toggle(tenis, bota);
  expect(chosen()).toEqual(['tenis', 'bota']);

  // The list holds another status alone.
  rerender([meia]);
  expect(chosen()).toEqual(['tenis', 'bota']);

  rerender([meia, item('bota', 0), item('tenis', 40)]);
  expect(result.current.chosen).toEqual([item('tenis', 40)]);
});
