// @vitest-environment happy-dom

import { act, renderHook } from '@testing-library/react';
import { rolePresets, type SessionRecord } from '@torvi/contracts';
import { MemoryRouter } from 'react-router';
import { expect, test } from 'vitest';
import { deviceStorage, userPrefix } from '#core/platform/deviceStorage.ts';
import { resetPageOwner, tryClaimPage } from '#core/platform/pageOwner.ts';
import { type PaletteRecent, usePaletteRecents } from './usePaletteRecents.ts';
import { mayOpen } from './useRecentItems.tsx';

/** Simulates a new page of this user, who opens the given records there. Returns the names of the recent ones. */
function openPage(user: string, names = '', kind: PaletteRecent['kind'] = 'product') {
  resetPageOwner();
  tryClaimPage({ user: { id: user }, company: { id: 'praia' } } as SessionRecord);
  const { result, unmount } = renderHook(usePaletteRecents, { wrapper: MemoryRouter });
  for (const name of names) {
    act(() => result.current.open({ id: kind + name, kind, label: name, hint: '', to: '/' }));
  }
  unmount();
  return result.current.recents.map(({ label }) => label).join('');
}

test('each user finds the last six destinations, none of them twice, and none of a colleague', () => {
  expect(openPage('ana', 'abcdaefg')).toBe('gfeadc');
  expect(openPage('bia')).toBe('');
  expect(openPage('bia', 'z')).toBe('z');
  expect(openPage('ana')).toBe('gfeadc');
});

test('after a sign-out, the recent products are still there, but no customers and orders', () => {
  openPage('eva', 'ab');
  openPage('eva', 'R', 'customer');
  openPage('eva', 'O', 'order');
  expect(openPage('eva', 'c')).toBe('cORba');
  for (const key of deviceStorage.keys(userPrefix)) deviceStorage.set(key, null);
  expect(openPage('eva')).toBe('cba');
});

test.each([
  ['/financas/caixa', true],
  ['/produtos/0198', true],
  ['/pedidos/0198', true],
  ['/financas/dre', false],
  ['/inteligencia?aba=matriz', false],
  ['/estoque/compras', false],
])('what the owner opened at %s is offered to a seller: %s', (path, isOffered) => {
  expect(mayOpen(path, rolePresets.seller)).toBe(isOffered);
  expect(mayOpen(path, rolePresets.owner)).toBe(true);
});
