// @vitest-environment happy-dom
import { cleanup, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { legging } from '../testing/counter.ts';
import { useCartOfStore } from './useCartOfStore.ts';
import { useCartStore } from './useCartStore.ts';

const store = vi.hoisted(() => ({ id: 'a', settings: { sales: { defaultPosView: 'list' } } }));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useMe: () => ({ company: store }) }));

function openCounter(storeId: string) {
  store.id = storeId;
  cleanup();
  const seen: number[] = [];
  renderHook(() => {
    const lines = useCartStore((cart) => cart.lines);
    if (useCartOfStore()) seen.push(lines.length);
  });
  return seen;
}

test('a store never sees the cart of another, and is laid out as the cashier likes it', () => {
  expect(openCounter('a')).toEqual([0]);
  expect(useCartStore.getState().view).toBe('list');
  useCartStore.getState().setView('grid');
  useCartStore.getState().addProduct(legging);

  expect(openCounter('a')).toEqual([1]);
  expect(openCounter('b')).toEqual([0]);
  expect(useCartStore.getState().view).toBe('grid');
});
