// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { StockCoverageItem } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { useBuyList } from './useBuyList.ts';

function item(productId: string, suggestedQty: number): StockCoverageItem {
  return {
    productId,
    variantId: null,
    name: productId,
    variantName: null,
    label: productId,
    imageUrl: null,
    sku: null,
    unit: 'par',
    status: 'critico',
    coverageDays: 3,
    stockoutDate: null,
    soldQty: 10,
    dailyAvg: 1,
    stock: 3,
    onOrderQty: 0,
    suggestedQty,
    unitCostCents: 1000,
  };
}

test('the purchase gets the quantities that the rows show', () => {
  const [tenis, bota, meia] = [item('tenis', 25), item('bota', 0), item('meia', 8)];
  const { result, rerender } = renderHook(useBuyList, { initialProps: [tenis, bota, meia] });
  const quantities = () =>
    result.current.lines().map(({ productId, quantity, unit }) => [productId, quantity, unit]);
  const press = (pressed: StockCoverageItem) => act(() => result.current.toggle(pressed));

  press(meia);
  press(tenis);
  press(bota);
  act(() => result.current.setQuantity(item('meia', 8), 12));
  expect(quantities()).toEqual([
    ['meia', 12, 'par'],
    ['tenis', 25, 'par'],
    ['bota', 1, 'par'],
  ]);

  // A new forecast suggests more of "tenis", and no longer contains "bota".
  rerender([item('tenis', 40), item('meia', 9)]);
  expect(quantities()).toEqual([
    ['meia', 12, 'par'],
    ['tenis', 40, 'par'],
    ['bota', 1, 'par'],
  ]);

  // Another user has ordered "tenis" and "meia" meanwhile. "meia" stays in the list, because its quantity was typed.
  const ordered = [item('tenis', 0), item('meia', 0)];
  expect(result.current.lines(ordered).map(({ productId }) => productId)).toEqual(['meia', 'bota']);

  // The typed quantity is kept when an item is removed and picked again.
  press(meia);
  press(meia);
  expect(quantities().at(-1)).toEqual(['meia', 12, 'par']);
});

test('what is picked stays so under other filters, and ends when there is enough of it', () => {
  const [meia, bota, tenis] = [item('meia', 8), item('bota', 2), item('tenis', 25)];
  const { result, rerender } = renderHook(useBuyList, { initialProps: [meia, bota, tenis] });
  const toggle = (...rows: StockCoverageItem[]) => act(() => result.current.toggle(...rows));
  const chosen = () => result.current.chosen.map(({ productId }) => productId);

  toggle(tenis);
  toggle(meia, bota);
  expect(chosen()).toEqual(['tenis', 'meia', 'bota']);
  // "meia" and "bota" are both picked, so both are removed. "tenis" stays picked.
  toggle(meia, bota);
  expect(chosen()).toEqual(['tenis']);
  // "bota" isn't picked yet, so both are picked now.
  toggle(tenis, bota);
  expect(chosen()).toEqual(['tenis', 'bota']);

  // The user filters the list by another status. Picked items that the list no longer shows must stay picked.
  rerender([meia]);
  expect(chosen()).toEqual(['tenis', 'bota']);

  rerender([meia, item('bota', 0), item('tenis', 40)]);
  expect(result.current.chosen).toEqual([item('tenis', 40)]);
});
