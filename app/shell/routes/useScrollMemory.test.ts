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
