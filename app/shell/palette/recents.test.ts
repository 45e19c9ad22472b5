// @vitest-environment happy-dom
import { rolePresets } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type PaletteRecent, usePaletteRecents } from './paletteRecents.ts';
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

test('each store keeps its last six destinations, none of them twice', () => {
  const { push } = usePaletteRecents.getState();
  for (const id of ['a', 'b', 'c', 'd', 'a', 'e', 'f', 'g']) push('fitness', product(id));
  push('praia', product('z'));

  const { byCompany } = usePaletteRecents.getState();
  expect(byCompany['fitness']?.map(({ label }) => label).join('')).toBe('gfeadc');
  expect(byCompany['praia']).toEqual([product('z')]);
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
