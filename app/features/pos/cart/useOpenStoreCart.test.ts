// @vitest-environment happy-dom
import { cleanup, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type OfflineSale, useOutboxStore } from '../outbox/useOutboxStore.ts';
import { legging } from '../testing/counter.ts';
import { useCartStore } from './useCartStore.ts';
import { useOpenStoreCart } from './useOpenStoreCart.ts';

const store = vi.hoisted(() => ({ id: 'a', settings: { sales: { defaultPosView: 'list' } } }));
vi.mock('#core/session/AuthProvider.tsx', () => ({ useMe: () => ({ company: store }) }));

function openCounter(storeId: string) {
  store.id = storeId;
  cleanup();
  const seen: number[] = [];
  renderHook(() => {
    const lines = useCartStore((cart) => cart.lines);
    if (useOpenStoreCart()) seen.push(lines.length);
  });
  return seen;
}

test('a store never sees the cart of another', () => {
  expect(openCounter('a')).toEqual([0]);
  useCartStore.getState().addProduct(legging);
  expect(openCounter('a')).toEqual([1]);
  expect(openCounter('b')).toEqual([0]);
});

test('a cart that a power cut brings back after it was sold is empty', () => {
  openCounter('a');
  const cart = useCartStore.getState();
  cart.addProduct(legging);
  const { id, lines } = useCartStore.getState();
  const sold = { clientRequestId: id, lines } as object as OfflineSale;
  // Another tab may still be charging this sale, so the cart stays.
  useOutboxStore.setState({ items: [{ ...sold, state: 'charging' }] });
  expect(openCounter('a')).toEqual([1]);
  // A power cut may bring back an older cart, with an item that was removed before the sale.
  cart.addProduct(legging);
  useOutboxStore.setState({ items: [{ ...sold, state: 'waiting' }] });
  expect(openCounter('a')).toEqual([0]);
});

test('products are laid out as the cashier likes, until the store wants them otherwise', () => {
  useCartStore.setState(useCartStore.getInitialState());
  const viewIn = (storeId: string, wanted: string) => {
    store.settings.sales.defaultPosView = wanted;
    openCounter(storeId);
    return useCartStore.getState().view;
  };
  expect(viewIn('a', 'list')).toBe('list');
  useCartStore.getState().setView('grid');
  expect(viewIn('a', 'list')).toBe('grid');
  // The user's choice of layout also applies in a store with another default.
  expect(viewIn('b', 'list')).toBe('grid');
  expect(viewIn('b', 'grid')).toBe('grid');
  expect(viewIn('b', 'list')).toBe('list');
});
