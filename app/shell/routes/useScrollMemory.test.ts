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

test('the next screen is drawn also where scrolling answers with a promise', () => {
  const scrolled = vi.fn(() => Promise.resolve());
  vi.stubGlobal('scrollTo', scrolled);
  document.body.innerHTML = '<h2 id="atalhos">Atalhos</h2>';
  Element.prototype.scrollIntoView = scrolled;
  const history = { last: () => to('/ajuda'), subscribe: () => () => {} } as unknown as AppHistory;

  const { rerender, unmount } = renderHook(({ move }) => useScrollMemory(history, move), {
    initialProps: { move: to('/ajuda', '#atalhos') },
  });
  rerender({ move: to('/clientes') });
  rerender({ move: to('/ajuda', '#atalhos') });
  unmount();
  // To the section, to the top of the other screen, and to the section again.
  expect(scrolled).toHaveBeenCalledTimes(3);
});
