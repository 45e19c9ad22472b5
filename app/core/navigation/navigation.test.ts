// @vitest-environment happy-dom
import { rolePresets } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { findActiveNavItem, isTopLevelPath } from './activeNavItem.ts';
import { visibleSections } from './visibleSections.ts';

test.each([
  ['/pedidos/cobrancas', 'cobrancas'],
  ['/pedidos/0198', 'pedidos'],
  ['/estoque/compras/nova', 'compras'],
  ['/estoque/', 'estoque'],
  ['/vender/pagamento', 'vender'],
  ['/vendedores', undefined],
  ['/', undefined],
])('at %s the item "%s" is active', (path, key) => {
  expect(findActiveNavItem(path)?.key).toBe(key);
});

test.each([
  ['/inicio', true],
  ['/pedidos/cobrancas/', true],
  ['/notificacoes', true],
  ['/vender/', false],
  ['/produtos/novo', false],
  ['/financas/caixa', false],
])('%s is a top-level page: %s', (path, isTopLevel) => {
  expect(isTopLevelPath(path)).toBe(isTopLevel);
});

test('sections without a visible item are left out', () => {
  expect(visibleSections(rolePresets.seller).map((section) => section.key)).toEqual([
    'principal',
    'produtos',
    'gestao',
    'conta',
  ]);
  const nobody = visibleSections([]).flatMap((section) => section.items.map((item) => item.key));
  expect(nobody).toEqual(['inicio', 'clientes', 'produtos', 'configuracoes', 'ajuda']);
});
