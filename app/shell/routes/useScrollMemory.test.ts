// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { NavigationType } from 'react-router';
import { expect, test, vi } from 'vitest';
import type { AppHistory, Move } from '#core/navigation/appHistory.ts';
import { useScrollMemory } from './useScrollMemory.ts';

const to = (pathname: string, hash = ''): Move => ({
  location: { pathname, hash, search: '', state: null, key: pathname + hash },
  type: NavigationType.Push,
});

test('a section of the page on screen is left to the page, and another page begins at its top', () => {
  const scrolled = vi.fn();
  vi.stubGlobal('scrollTo', scrolled);
  document.body.innerHTML = '<h2 id="atalhos">Atalhos</h2>';
  Element.prototype.scrollIntoView = scrolled;
  const history = { last: () => to('/ajuda'), subscribe: () => () => {} } as unknown as AppHistory;

  const { rerender } = renderHook(({ move }) => useScrollMemory(history, move), {
    initialProps: { move: to('/ajuda') },
  });
  rerender({ move: to('/ajuda', '#atalhos') });
  expect(scrolled).not.toHaveBeenCalled();
  rerender({ move: to('/clientes') });
  expect(scrolled).toHaveBeenCalledExactlyOnceWith(0, 0);
});

test('a place is found again, while every new form begins at its top', () => {
  const scrolled = vi.fn();
  vi.stubGlobal('scrollTo', scrolled);
  const kept = ['/clientes', '/clientes/novo', '/estoque/compras/nova'].map((at) => [at, 900]);
  sessionStorage.setItem('tv.places', JSON.stringify(kept));
  const history = { last: () => to('/'), subscribe: () => () => {} } as unknown as AppHistory;
  const { rerender } = renderHook(({ move }) => useScrollMemory(history, move), {
    initialProps: { move: to('/inicio') },
  });
  for (const [at] of kept) rerender({ move: to(String(at)) });
  expect(scrolled.mock.calls.map(([, top]) => top)).toEqual([900, 0, 0]);
});
