// @vitest-environment happy-dom
import { rolePresets, type SessionRecord } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { resetPageOwner, tryClaimPage } from '#core/session/pageOwner.ts';
import { ownRecents, type PaletteRecent, usePaletteRecents } from './paletteRecents.ts';
import { mayOpen } from './useRecentItems.tsx';

function product(id: string): PaletteRecent {
  return {
    id: `product:${id}`,
    kind: 'product',
    label: id,
    hint: 'Produto',
    to: `/produtos/${id}`,
  };
}

/** Simulates a new page of this user. */
function openPage(user: string) {
  resetPageOwner();
  tryClaimPage({ user: { id: user }, company: { id: 'praia' } } as SessionRecord);
}

test('each user finds the last six destinations, none of them twice, and none of a colleague', () => {
  const { push } = usePaletteRecents.getState();
  const labels = () => ownRecents(usePaletteRecents.getState()).map(({ label }) => label);
  openPage('ana');
  for (const id of ['a', 'b', 'c', 'd', 'a', 'e', 'f', 'g']) push(product(id));
  openPage('bia');
  expect(labels()).toEqual([]);
  push(product('z'));
  expect(labels()).toEqual(['z']);
  openPage('ana');
  expect(labels().join('')).toBe('gfeadc');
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
