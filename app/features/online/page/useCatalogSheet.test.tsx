// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { MemoryRouter, useLocation, useNavigate } from 'react-router';
import { expect, test } from 'vitest';
import { useCatalogSheet } from './useCatalogSheet.ts';

/** Renders the hook with these paths as browser history. The last one is the current page. */
function pageAt(...visited: string[]) {
  const { result } = renderHook(
    () => ({ ...useCatalogSheet(), go: useNavigate(), at: useLocation().pathname }),
    {
      wrapper: ({ children }) => <MemoryRouter initialEntries={visited}>{children}</MemoryRouter>,
    },
  );
  return result;
}

// After `open` the history is '/inicio', '/catalogo', '/catalogo/pedidos'. One step back reaches
// '/catalogo', while two would land on '/inicio', which is how the path tells the number of steps.
test('a sheet that asks twice to be closed takes one step back, each time it is opened', () => {
  const page = pageAt('/inicio', '/catalogo');
  act(() => page.current.open('pedidos'));
  expect(page.current.sheet('pedidos').open).toBe(true);
  expect(page.current.sheet('versao').open).toBe(false);

  function closeTwice() {
    // The handler is read once, so both calls see the same location object and the second one
    // stops at the check in `close`.
    const { onOpenChange } = page.current.sheet('pedidos');
    act(() => {
      onOpenChange(false);
      onOpenChange(false);
    });
  }
  closeTwice();
  expect(page.current.at).toBe('/catalogo');
  // Going forward restores the entry with its `fromList` state. It must count as a new opening, or
  // the sheet could not be closed again.
  act(() => page.current.go(1));
  expect(page.current.at).toBe('/catalogo/pedidos');
  closeTwice();
  expect(page.current.at).toBe('/catalogo');
});

test('a sheet opened by its address closes onto the page, and does not come back', () => {
  const page = pageAt('/inicio', '/catalogo/pedidos');
  // This entry has no `fromList` state, so `close` replaces it instead of going back. A push would
  // leave the sheet's address in the history, and the step back below would reopen it.
  act(() => page.current.sheet('pedidos').onOpenChange(false));
  expect(page.current.at).toBe('/catalogo');
  act(() => page.current.go(-1));
  expect(page.current.at).toBe('/inicio');
});
